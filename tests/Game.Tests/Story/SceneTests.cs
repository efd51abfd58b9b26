using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>She closes the window in the middle of a talk, a cut-scene or a film, and goes on.</summary>
public sealed class SceneTests
{
    private const double FirstClosing = 0.4, BetweenClosings = 1.3;

    /// <summary>So long nothing is said only when she has to do something for it.</summary>
    private const double Silence = 20;

    /// <summary>What is said, thought or shown in words now.</summary>
    private static string? Words
    {
        get
        {
            if (Shown<FilmScreen>().FirstOrDefault() is { LineGroup.Alpha: > 0 } film)
                return film.Line.Object.Need<Text>().Content;
            if (Shown<HintView>().FirstOrDefault() is { } thought)
                return $"({thought.Row.ID})";
            return Talk is { CurrentDialog: { } line } ? LocalizationManager.Instance.GetCurLocal(line.Text) : null;
        }
    }

    /// <summary>Each line is heard in its order, and none twice but the one that was cut short.</summary>
    [Theory]
    [InlineData(1, 11040000)]
    [InlineData(11040000, 11080000)]
    [InlineData(11080000, 11130000)]
    [InlineData(11130000, int.MaxValue)]
    public void WhoeverClosesAnywhereInTheStoryGoesOnAtThatSentence(int from, int before)
    {
        // Where nobody waits for her.
        using var e = Start().In(FairStore);
        SavesAtRest.SaveNow();
        var (start, wrong) = (ArchiveManager.Instance.GetArchiveData(0)!, new List<string>());
        var scenes = DataConfigContainer.Tables.EventEx.Where(row => row.ID >= from && row.ID < before && (row.ViewDialog != 0 || row.ChangeAniScene != 0 || row.VideoName != "")).ToList();
        Assert.NotEmpty(scenes);
        foreach (var scene in scenes)
        {
            Begin(scene);
            var whole = new List<string>();
            Listen(whole);
            Assert.NotEmpty(whole);
            for (var seconds = FirstClosing; ; seconds += BetweenClosings)
            {
                Begin(scene);
                var (heard, rest) = (new List<string>(), new List<string>());
                if (Listen(heard, Clock.Now + seconds))
                    break;
                Load(null);
                Listen(rest);
                var isRepeated = heard is [.., var last] && rest is [var first, ..] && last == first;
                if (!heard.Concat(rest.Skip(isRepeated ? 1 : 0)).SequenceEqual(whole))
                    wrong.Add($"{scene.ID} after {seconds:0.0}: {string.Join(" / ", heard)} | {string.Join(" / ", rest)}");
            }
        }
        Assert.True(wrong is [], string.Join('\n', wrong));

        // It looks for things that are in other levels.
        Assert.All(e.Errors(), static error => Assert.Contains("CameraMoveTarget", error));

        void Begin(EventExDefine scene)
        {
            Load(start);
            e.UntilLevelIsSeen();
            foreach (var (id, state) in scene.IF_Event.Zip(scene.IF_EventExecuteEnum).Where(static need => need.First != 0))
                EventModel.Instance.SetEventState(id, state);
            foreach (var item in scene.IF_Item)
                ItemModel.Instance.GainItem(item, 1);
            NewEventListener.Push(scene.ID);
        }

        void Load(ArchiveData? state)
        {
            e.UntilSaved();
            Main.Instance!.LoadLastArchive(state);
            e.Run(10);
        }

        // Until nothing more comes, or until the game is saved: as soon after that time as it can be.
        bool Listen(List<string> heard, double until = double.MaxValue)
        {
            var lastHeard = Clock.Now;
            for (var (frame, calm) = (0, 0); calm < 30 && Clock.Now - lastHeard < Silence && ProductionStaffViewAuto.Instance is not { IsRolling: true }; frame++, e.Step())
            {
                Assert.True(frame < 9000, $"It does not end after \"{heard.LastOrDefault()}\".");
                calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0;
                if (Words is { } words)
                {
                    lastHeard = Clock.Now;
                    if (words != heard.LastOrDefault())
                        heard.Add(words);

                    // The last answer asks nothing more.
                    if (frame % 20 == 0 && Choice is { } choice)
                        choice.OnToggleClickCallBack(choice.Object.AllBelow<OptionToggle>().Count - 1);
                    else if (frame % 20 == 0 && Shown<FilmScreen>().FirstOrDefault() is null)
                        e.Keys.Press("e");
                }
                if (Clock.Now < until)
                    continue;
                SavesAtRest.SaveNow();
                if (ArchiveManager.Instance.LastSaveFrame == Clock.FrameCount)
                    return false;
            }
            return true;
        }
    }

    /// <summary>The end has been told, so what is left is its morning.</summary>
    [Fact]
    public void WhoClosesInTheCreditsDoesNotSeeTheLastFilmAgain()
    {
        const int TheBoatLeaves = 11014034;
        using var data = new TempFolder();
        using (var e = Start(data).In(MailQuay))
        {
            PlayerSys.Instance.Archive!.CurrentChapterID = 5001;
            e.Push(TheBoatLeaves).UntilShown("Films/Player/Stage/Screen").RunSeconds(1);
            e.Press("escape", "escape");
            e.RunUntil(static () => ProductionStaffViewAuto.Instance!.IsRolling);
            e.RunSeconds(2);
            Closing.Close(e);
        }
        using var again = Start(data).ToLevel();
        again.RunSeconds(3);
        Assert.Equal((true, false), (IsFree, IsShown("Films/Player/Stage")));
    }
}
