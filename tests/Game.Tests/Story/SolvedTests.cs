using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>What she has solved stays solved, wherever its prompt stands.</summary>
public sealed class SolvedTests : RoadTests
{
    private const int BesideTheRoad = 11008011;

    private static IEnumerable<EventExDefine> Openings => DataConfigContainer.Tables.EventEx.Where(static row => row.StartSmallGame != 0);

    public static TheoryData<int> Levels
    {
        get
        {
            using var world = Bare();
            return [.. DataConfigContainer.Tables.Level.Select(static row => row.ID)];
        }
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void NoPromptOpensAPuzzleThatHasBeenSolved(int level)
    {
        using var data = new TempFolder();
        using var e = Start(data).In(level).Push(Shortcuts.EveryDoorIsOpen).Push(BesideTheRoad);
        var solved = Opened(e);
        foreach (var game in solved)
        {
            game.SuccTriggerEvent.ForEach(NewEventListener.Push);

            // The end of one leads on to another.
            e.RunSeconds(1);
            PuzzleTests.Leave(e);
            e.Settle();
        }

        // Some of what she tries leads back to the last save.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Assert.Empty(Opened(e.UntilSaved()).Intersect(solved));
        Assert.Empty(Opened(e.LoseLevel(isReload: true)).Intersect(solved));

        // The last chapter is one morning on the quay.
        while (ChapterAfter(PlayerSys.Instance.Archive!.CurrentChapterID) is var next && ChapterAfter(next) != 0)
        {
            ChapterManager.Instance.LoadChapterInfoInArchive(next);
            ChapterManager.Instance.UnNewChapter();
            PlayerSys.Instance.Archive!.Player!.CurrentLevelID = level;
            PlayerSys.Instance.SaveArchieve(savePosition: false);
            e.UntilSaved().LoseLevel(isReload: true).Push(Shortcuts.EveryDoorIsOpen).Push(BesideTheRoad);
            Assert.Empty(Opened(e).Intersect(solved));
        }
    }

    private static int ChapterAfter(int chapter) => DataConfigContainer.Tables.GetChapterByID(chapter)!.NextChapterID;

    // By all prompts of the level, but for those that are there to be played again.
    private static List<LittleGameDefine> Opened(HeadlessSession e)
    {
        var before = Openings.ToDictionary(static row => row.ID, static row => Triggers(row.ID));
        TryEveryFloor(e);
        return [.. Openings.Where(row => Triggers(row.ID) > before[row.ID]).Select(static row => DataConfigContainer.Tables.GetLittleGameByID(row.StartSmallGame)!)
            .Where(static game => game is { OpensAgain: false, SuccTriggerEvent: [_, ..] }).Distinct()];
    }
}
