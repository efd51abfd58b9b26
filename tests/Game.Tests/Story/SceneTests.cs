using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>She closes the window in the middle of a cut-scene or a film. Going on, she hears each line in its order, and none twice but the one that was cut short.</summary>
public sealed class SceneTests
{
    private const double Between = 1.3;

    public static TheoryData<int> Scenes
    {
        get
        {
            using var world = Bare();
            return [.. DataConfigContainer.Tables.EventEx.Where(static row => row.ChangeAniScene != 0 || row.VideoName != "").Select(static row => row.ID)];
        }
    }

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

    [Theory]
    [MemberData(nameof(Scenes))]
    public void WhoeverClosesInASceneGoesOnAtItsSentence(int scene)
    {
        // Where nobody waits for her.
        using var e = Start().In(FairStore);
        SavesAtRest.SaveIfAtRest();
        var (start, whole, told) = (ArchiveManager.Instance.GetArchiveData(0)!, new List<string>(), new List<string>());
        Begin();
        Listen(whole);
        Assert.NotEmpty(whole);
        for (var (isOver, seconds) = (false, 0.4); !isOver; seconds += Between)
        {
            Load(start);
            Begin();
            var (heard, rest) = (new List<string>(), new List<string>());
            isOver = Listen(heard, Clock.Now + seconds);
            if (isOver)
                break;
            Load(null);
            Listen(rest);
            var isRepeated = heard is [.., var last] && rest is [var first, ..] && last == first;
            if (!heard.Concat(rest.Skip(isRepeated ? 1 : 0)).SequenceEqual(whole))
                told.Add($"{seconds:0.0}: {string.Join(" / ", heard)} | {string.Join(" / ", rest)}");
        }
        Assert.True(told is [], $"{string.Join(" / ", whole)}\n\n{string.Join('\n', told)}");

        void Begin()
        {
            var row = EventModel.GetNormalEventEx(scene)!;
            foreach (var (id, state) in row.IF_Event.Zip(row.IF_EventExecuteEnum).Where(static need => need.First != 0))
                EventModel.Instance.SetEventState(id, state);
            foreach (var item in row.IF_Item)
                ItemModel.Instance.GainItem(item, 1);
            NewEventListener.Push(scene);
        }

        void Load(ArchiveData? state)
        {
            e.UntilSaved();
            Main.Instance!.LoadLastArchive(state);
            e.Run(10);
        }

        // Until nothing more comes, or until the game could be saved after that time, which is done.
        bool Listen(List<string> heard, double until = double.MaxValue)
        {
            for (var (frame, calm) = (0, 0); calm < 30 && ProductionStaffViewAuto.Instance is not { IsRolling: true }; frame++, e.Step())
            {
                Assert.True(frame < 9000, $"It does not end after \"{heard.LastOrDefault()}\".");
                if (Words is { } words && words != heard.LastOrDefault())
                    heard.Add(words);
                calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0;
                if (frame % 20 == 0 && Shown<FilmScreen>().FirstOrDefault() is null)
                    e.Keys.Press("e");
                if (Clock.Now < until)
                    continue;
                SavesAtRest.SaveIfAtRest();
                if (PlayerSys.Instance.LastSaveFrame == Clock.FrameCount)
                    return false;
            }
            return true;
        }
    }
}
