using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Who speaks is in the picture, also for whoever goes on in the middle of a talk.</summary>
public sealed class FramingTests
{
    private const float Arm = 0.7f;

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
        SavesAtRest.SaveIfAtRest();
        var start = e.UntilSaved() is not null ? ArchiveManager.Instance.GetArchiveData(0)! : null!;
        var (heard, unseen) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            e.GoInto(level);
            var talks = Shown<NPCBase>().SelectMany(static npc => npc.MyNPCModelList.Select(model => (Who: npc.Object.Path, At: npc.Object.Position.XY, model.TalkEventID))).Where(static talk => talk.TalkEventID != 0).Distinct().ToList();
            foreach (var (who, at, talk) in talks)
            {
                foreach (var side in (float[])[-Arm, Arm])
                {
                    Load(start);
                    e.GoInto(level).At(at.X + side, at.Y);
                    NewEventListener.Push(talk);
                    e.RunSeconds(1.5);
                    for (var lines = 0; Talk is { CurrentDialog: { } line } && lines < 12; lines++)
                    {
                        Look(line, "");
                        SavesAtRest.SaveIfAtRest();
                        if (PlayerSys.Instance.LastSaveFrame == Clock.FrameCount)
                        {
                            Load(null);
                            e.RunSeconds(1.5);
                            if (Talk is { CurrentDialog: { } again })
                                Look(again, ", loaded");
                        }
                        for (var presses = 0; presses < 6 && Talk is { CurrentDialog: { } same } && same == line; presses++)
                        {
                            if (Choice is { } choice)
                                e.Answer(choice, 0);
                            else
                                e.Press("e").Run(15);
                        }
                        e.RunSeconds(1);
                    }
                    void Look(DialogDefine line, string how)
                    {
                        heard++;
                        if (!Framing.ShowsWhoSays(line))
                            unseen.Add($"{level} {who}{how}: {LocalizationManager.Instance.GetCurLocal(line.Text)}");
                    }
                }
            }
        }
        Assert.True(unseen is [] && heard > 0, $"{heard} lines. {string.Join('\n', unseen.Distinct())}");

        void Load(ArchiveData? state)
        {
            e.UntilSaved();
            Main.Instance!.LoadLastArchive(state);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen();
        }
    }
}
