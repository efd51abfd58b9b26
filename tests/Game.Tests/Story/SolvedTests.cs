using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>What she has solved stays solved, wherever its prompt stands.</summary>
public sealed class SolvedTests : RoadTests
{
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
        using var e = Start(data).In(level).Push(Shortcuts.EveryDoorIsOpen);
        var solved = Opened(e);
        foreach (var game in solved)
        {
            game.SuccTriggerEvent.ForEach(NewEventListener.Push);
            e.Settle();
        }
        Assert.Empty(Opened(e).Intersect(solved));

        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Assert.Empty(Opened(e.UntilSaved().LoseLevel(isReload: true)).Intersect(solved));

        while (DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive!.CurrentChapterID)!.NextChapterID is not 0 and var next)
        {
            ChapterManager.Instance.LoadChapterInfoInArchive(next);
            ChapterManager.Instance.UnNewChapter();
            PlayerSys.Instance.Archive!.Player!.CurrentLevelID = level;
            PlayerSys.Instance.SaveArchieve(savePosition: false);
            e.UntilSaved().LoseLevel(isReload: true).Push(Shortcuts.EveryDoorIsOpen);
            Assert.Empty(Opened(e).Intersect(solved));
        }
    }

    // By all prompts of the level, but for those that are there to be played again.
    private static List<LittleGameDefine> Opened(HeadlessSession e)
    {
        var before = Openings.ToDictionary(static row => row.ID, static row => Triggers(row.ID));
        TryEveryFloor(e);
        return [.. Openings.Where(row => Triggers(row.ID) > before[row.ID]).Select(static row => DataConfigContainer.Tables.GetLittleGameByID(row.StartSmallGame)!)
            .Where(static game => game is { OpensAgain: false, SuccTriggerEvent: [_, ..] }).Distinct()];
    }
}
