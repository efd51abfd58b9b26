/*
 * Checks that a solved puzzle stays solved when she leaves it, reloads the level or moves on to a
 * later chapter. Opened finds puzzles by their effect: it works the prompts of the level and keeps
 * those whose opening events were triggered meanwhile. Begin moves the running game to another
 * chapter by way of the archive, and so saves, waits for the save and only then reloads. Other
 * tests start from a later chapter through Road and look at what is left to do there.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.LittleGames;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>What she has solved stays solved, wherever its prompt stands.</summary>
public sealed class SolvedTests : RoadTests
{
    private const int BesideTheRoad = 11008011;

    /// <summary>
    /// The query runs anew each time it is used. A row with 0 in StartSmallGame starts no puzzle
    /// and is left out.
    /// </summary>
    private static IEnumerable<EventExDefine> Openings => DataConfigContainer.Tables.EventEx.Where(static row => row.StartSmallGame != 0);

    public static TheoryData<int> Levels => AllLevels;

    [Theory]
    [MemberData(nameof(Levels))]
    public void NoPromptOpensAPuzzleThatHasBeenSolved(int level)
    {
        // Declared before the session, so it is disposed after it and the folder outlives the game
        // that saves there.
        using var data = new TempFolder();
        using var e = Start(data).In(level).Push(Shortcuts.EveryDoorIsOpen).Push(BesideTheRoad);
        var solved = Opened(e);
        foreach (var game in solved)
        {
            // Pushing the success events takes the place of playing the puzzle, so the test needs
            // no solution for it.
            game.SuccTriggerEvent.ForEach(NewEventListener.Push);

            // The end of one leads on to another.
            e.RunSeconds(1);
            PuzzleTests.Leave(e);
            e.Settle();
        }

        // Some of what she tries leads back to the last save.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        // Only the overlap counts: a puzzle that opens now for the first time is no error. It is
        // looked for twice, in the level as she left it and after a reload from the save.
        Assert.Empty(Opened(e.UntilSaved()).Intersect(solved));
        Assert.Empty(Opened(e.LoseLevel(isReload: true)).Intersect(solved));

        // The last chapter is one morning on the quay.
        while (ChapterAfter(PlayerSys.Instance.Archive!.CurrentChapterID) is var next && ChapterAfter(next) != 0)
        {
            // Begin has to move CurrentChapterID on, or the loop would not end. With chapters A, B
            // and C in a row, it begins B, and then stops because nothing comes after C.
            Begin(e, next, level).Push(Shortcuts.EveryDoorIsOpen).Push(BesideTheRoad);

            // The story waits for what is on its road from here on.
            Assert.DoesNotContain(Opened(e), game => game.Chapter < next && solved.Contains(game));
        }
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void WhoeverBeginsWithALaterChapterIsHandedNothingForASolvedPuzzle(int place)
    {
        using var e = Road.To(place).Open();
        var (solved, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            e.GoInto(level);
            foreach (var prompt in LevelManager.Instance.GetNowLevel()!.AllBelow<PromptTrigger>())
            {
                var rows = EventModel.Ahead(prompt.Events).ToList();
                // Ahead gives the rows that the prompt's events lead to. Prompts without a solved
                // puzzle among them may hand out what they like.
                if (!rows.Exists(static row => SolvedPuzzles.Has(row.StartSmallGame)))
                    continue;
                // Counted so that the test cannot pass merely because no solved puzzle was met.
                solved++;
                // One positive count in a row is enough to report it, with the path of the prompt.
                wrong.AddRange(rows.Where(static row => row.LinkItemCount.Exists(static count => count > 0)).Select(row => $"{prompt.Object.Path}: {row.Name}"));
            }
        }
        Assert.True(wrong is [] && solved > 0, $"{solved} solved.\n{string.Join('\n', wrong)}");
    }

    [Fact]
    public void ThePowerHouseStaysAsSheHasLeftItAndWhatWasOnlyBegunIsNot()
    {
        const int ValveGoesIn = 11075032, ValveIsIn = 11075031, TailIsFound = 12000135, TailLiesThere = 12000131;
        using var data = new TempFolder();
        using var e = Start(data).In(PowerHouse).Push(ValveGoesIn).Push(TailIsFound).Settle();
        var boxes = ElectricSystemArchiveModule.ArchiveData.LevelList.Single().WiringBoxList;
        boxes[0].CurLevel = 3;

        // Her things stay behind, and so this must lie there once more.
        Begin(e, ChapterAfter(PlayerSys.Instance.Archive!.CurrentChapterID), PowerHouse);
        Assert.Equal((EventState.Activity, EventState.Activity), (StateOf(ValveIsIn), StateOf(TailLiesThere)));
        // Read from the module again and not from boxes, which may still be the list from before
        // the reload and would show 3 whatever was loaded.
        Assert.Equal(3, ElectricSystemArchiveModule.ArchiveData.LevelList.Single().WiringBoxList[0].CurLevel);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void WhoeverHasSolvedEverythingBeforeStillFindsARoad(int place)
    {
        var road = Road.To(place);
        using var e = road.Open(atTheTitle: () =>
        {
            // The archive has to be bound before its state can be changed below.
            PlayerSys.Instance.BindArchieve(0);
            var state = PlayerSys.Instance.Archive!;
            // Place 2 takes the first row of the chapter table, place 4 the third.
            state.CurrentChapterID = DataConfigContainer.Tables.Chapter[place - 2].ID;
            // OfType drops the events for which no row is found.
            var ends = DataConfigContainer.Tables.LittleGame.SelectMany(static game => game.SuccTriggerEvent).Select(EventModel.GetNormalEventEx).OfType<EventExDefine>();
            // Each end is entered together with the events whose state it changes. Distinct keeps
            // an ID that several ends share from being entered twice.
            state.GameEvent!.DataList.AddRange(ends.SelectMany(static row => row.ChangeStateEvtId.Prepend(row.ID)).Distinct()
                .Select(static id => new EventStruct { EventId = id, TriggerCount = 1, State = (int)EventState.Activity }));
        });
        for (var steps = 0; road.Next is { } errand; steps++)
        {
            // Errands may come up again, but with ten of them the test fails if one is still open
            // after twenty steps.
            Assert.True(steps < 2 * road.Errands.Count, $"She goes in circles before {errand.Name}.");
            road.Do(e, errand);
        }
    }

    [Fact]
    public void TheSecretDoorStaysOpen()
    {
        const int LampsAreRight = 12005020, DoorIsOpen = 11120022;
        using var data = new TempFolder();
        using var e = Start(data).In(Museum).Push(LampsAreRight).Settle();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved().LoseLevel(isReload: true);
        Assert.Equal(EventState.Activity, StateOf(DoorIsOpen));
        // The state alone does not show that the door can be used, so she goes through it too.
        e.At(Need("SecretDoor").Position.X).Do("Enter").RunUntil(static () => LevelManager.Instance.LevelId == FairStore, maxFrames: 600);
    }

    [Fact]
    public void TheBrassHandGivesItsPhotographOnce()
    {
        const int Hand = 12005700, Prompt = 12005721, HasRead = 12005722, Photograph = 12001542;
        using var e = Start().In(Museum);

        // As after a load between the reading and her leaving.
        EventModel.Instance.SetEventState(HasRead, EventState.Activity);
        e.Push(Prompt).UntilPuzzle().LeavePuzzle().Settle();
        Assert.True(Has(Photograph));
        e.Push(Prompt).RunSeconds(1);
        // Passes also when nothing is playing, as null differs from Hand.
        Assert.NotEqual(Hand, LittleGameViewEx.Instance!.Playing?.ID);
        e.Settle();
    }

    /// <summary>
    /// Chapter and level are written before the save, and the save is awaited before the level is
    /// lost, so that the reload finds them.
    /// </summary>
    private static HeadlessSession Begin(HeadlessSession e, int chapter, int level)
    {
        ChapterManager.Instance.LoadChapterInfoInArchive(chapter);
        ChapterManager.Instance.UnNewChapter();
        PlayerSys.Instance.Archive!.Player!.CurrentLevelID = level;
        PlayerSys.Instance.SaveArchieve(savePosition: false);
        return e.UntilSaved().LoseLevel(isReload: true);
    }

    /// <summary>
    /// Gives 0 for the last chapter.
    /// </summary>
    private static int ChapterAfter(int chapter) => DataConfigContainer.Tables.GetChapterByID(chapter)!.NextChapterID;

    // By all prompts of the level, but for those that are there to be played again.
    private static List<LittleGameDefine> Opened(HeadlessSession e)
    {
        // Counts are compared and not just read, because they carry over from earlier passes: a
        // row that goes from 2 to 3 was opened now, one that stays at 2 was not.
        var before = Openings.ToDictionary(static row => row.ID, static row => Triggers(row.ID));
        TryEveryFloor(e);
        // A puzzle without a success event is left out, since there is nothing to push that would
        // solve it. Several rows may start the same one, hence Distinct.
        return [.. Openings.Where(row => Triggers(row.ID) > before[row.ID]).Select(static row => DataConfigContainer.Tables.GetLittleGameByID(row.StartSmallGame)!)
            .Where(static game => game is { OpensAgain: false, SuccTriggerEvent: [_, ..] }).Distinct()];
    }
}
