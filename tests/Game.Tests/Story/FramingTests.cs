/*
 * Walks through the talks of a chapter and notes the lines whose speaker is out of the picture.
 * The test puts her on either side of a speaker, pushes the talk and leaves it to Listen, which
 * looks at a line, saves, loads and looks again before it goes on. Look gathers the misses in
 * unseen, and they are reported together at the end.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Who speaks is in the picture, also for whoever goes on in the middle of a talk.</summary>
public sealed class FramingTests
{
    private const float Arm = 0.7f;
    /// <summary>
    /// Bounds for a talk that goes round and for a line that no press moves on.
    /// </summary>
    private const int MostLines = 12, MostPresses = 6;

    private readonly HashSet<string> unseen = [];
    /// <summary>
    /// Counts looks and not lines, so a line that is loaded counts twice. If it stays 0 the test
    /// fails, as nothing was checked.
    /// </summary>
    private int heard;

    /// <summary>She talks to everybody in every place, from both sides, and is loaded at each line.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void WhoeverSpeaksIsSeenAfterALoadToo(int chapter)
    {
        using var e = Road.To(chapter).Open();
        SavesAtRest.SaveNow();
        e.UntilSaved();
        // Each talk starts from this state again, so that what an earlier one changed does not
        // carry over.
        var start = ArchiveManager.Instance.GetArchiveData(0)!;
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            e.GoInto(level);
            // A TalkEventID of 0 is no talk. The list is finished before the loop, which loads and
            // so changes what is shown.
            var talks = Shown<NPCBase>().SelectMany(static npc => npc.MyNPCModelList.Select(model => (npc.Object.Position, model.TalkEventID))).Where(static talk => talk.TalkEventID != 0).Distinct().ToList();
            foreach (var (at, talk) in talks)
            {
                foreach (var side in (float[])[-Arm, Arm])
                {
                    Load(e, start);
                    e.GoInto(level).At(at.X + side, at.Y);
                    NewEventListener.Push(talk);
                    e.RunSeconds(1.5);
                    Listen(e);
                }
            }
        }
        Assert.True(unseen is { Count: 0 } && heard > 0, $"Of {heard} lines nobody sees who says\n{string.Join('\n', unseen)}");
    }

    private static void Load(HeadlessSession e, ArchiveData? state)
    {
        e.UntilSaved();
        Main.Instance!.LoadLastArchive(state);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen();
    }

    private void Listen(HeadlessSession e)
    {
        for (var lines = 0; Talk is { CurrentDialog: { } line } && lines < MostLines; lines++)
        {
            Look();
            SavesAtRest.SaveNow();
            // If SaveNow made no save in this frame, there is nothing of this line to load.
            if (ArchiveManager.Instance.LastSaveFrame == Clock.FrameCount)
            {
                Load(e, null);
                e.RunSeconds(1.5);
                Look();
            }
            // One press may merely complete the text, so several are allowed until the line
            // changes. A choice gets its first answer.
            for (var presses = 0; presses < MostPresses && Talk?.CurrentDialog == line; presses++)
            {
                if (Choice is { } choice)
                    e.Answer(choice, 0);
                else
                    e.Press("e").Run(15);
            }
            e.RunSeconds(1);
        }
    }

    private void Look()
    {
        if (Talk is not { CurrentDialog: { } line })
            return;
        heard++;
        if (!Framing.ShowsWhoSays(line))
            unseen.Add($"{LevelManager.Instance.LevelId}: {LocalizationManager.Instance.GetCurLocal(line.Text)}");
    }
}
