/*
 * Checks that closing the window, a crash, a reload or a failure costs her nothing that she should
 * keep. The centre is Closing.AssertLikeLeaving: it opens the same thing in two fresh folders,
 * leaves it before closing in one and closes right over it in the other, then compares what the
 * two archives know. The puzzle and card classes and the prompt test supply the things to open, as
 * delegates that start a session on the folder they are given. The remaining tests set up one
 * moment each, and many reload it or start a second session on its folder. A crash is imitated by
 * copying the save file while the session is still running.
 */
using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;
using Duskwharf.LittleGame.Memotip;
using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;
using MoveDirection = Duskwharf.LevelEdit.MoveDirection;

namespace Duskwharf.Tests.Story;

/// <summary>She closes the window over something. Whatever leaving it first would have kept is there when she goes on.</summary>
public sealed class ClosedPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ClosingOverAPuzzleKeepsWhatLeavingItWouldHave(int puzzle) => Closing.AssertLikeLeaving(data =>
    {
        // The delegate may run twice, on two folders, so it has to reach the same position both
        // times and keep nothing between runs.
        var e = Open(puzzle, out var solution, data: data);

        // Pages that are only read are noted with the line that she says as she puts them away, which the fourth move does.
        if (solution.IsReached is null)
            PlayHalfway(e, solution, moves: 4);
        return Closing.Read(e);
    });
}

/// <summary>The same for what a puzzle shows her: a card, a note, the last screen.</summary>
public sealed class ClosedCardTests : PuzzleTests
{
    /// <summary>Each whose board has something of that kind.</summary>
    public static TheoryData<int> Boards
    {
        get
        {
            using var e = Start().In(MailQuay);
            // Looks for any of three kinds of component on the board's template and takes the
            // first that is there. The cast to object gives the chain one type to end in.
            return [.. DataConfigContainer.Tables.LittleGame.Where(static row => Resources.Load<Template>(LittleGameConfig.TemplateOf(row)) is { } board
                && (board.Peek<PropSynTips>() ?? board.Peek<TipDetailView>() ?? (object?)board.Peek<HackerRoot>()) is not null).Select(static row => row.ID)];
        }
    }

    /// <summary>
    /// The success screen of the hacker game is not a page to the input control, so it is asked for
    /// separately.
    /// </summary>
    private static bool IsReading =>
        InputControl.IsAtAPage || Shown<HackerLevel>().Any(static screen => screen.MyLevelType == HackerLevel.HackerLevelType.Success);

    [Theory]
    [MemberData(nameof(Boards))]
    public void ClosingOverACardKeepsWhatPuttingItAwayWouldHave(int puzzle)
    {
        // Pages are tried from 0 until one is not there. A puzzle with two pages gets three
        // rounds: 0, 1, and a last one that finds no page 2 and so compares the game after the
        // whole solution has been played.
        for (var (page, isThere) = (0, true); isThere; page++)
        {
            Closing.AssertLikeLeaving(data =>
            {
                var e = Open(puzzle, out var solution, data: data);
                isThere = PlayToPage(e, solution, page);
                return e;
            }, $"Page {page}", isSavedBefore: true);
        }
    }

    /// <summary>Else nothing that waits for the story would ever come.</summary>
    [Fact]
    public void ARackThatIsTakenAwayWhileItMovesOwesNothingAnyMore()
    {
        const int Rack = 12004700, Bottles = 4;
        // Runs through 3, 2, 1 and 0, so the rack is interrupted at a different move in each
        // round, the last one included.
        for (var left = Bottles - 1; left >= 0; left--)
        {
            using var e = Open(Rack, out var solution);
            var hand = new Hand(e, hasMouse: true) { MovesLeft = Bottles, OnMove = now => StopAt(left, now) };
            // The exception thrown from OnMove is the only way out of Play halfway; if it did not
            // come, the rack would not have been stopped where this round wants it.
            Assert.Throws<StoppedHalfway>(() => solution.Play(hand));
            // Short enough to take the puzzle away while what the last move set going is still
            // under way.
            e.RunSeconds(0.6);
            LittleGameViewEx.ClosePuzzle();
            e.Settle();
        }

        static void StopAt(int left, int now)
        {
            if (now == left)
                throw new StoppedHalfway();
        }
    }

    /// <summary>Until she would put away the page of that number. False if there are fewer.</summary>
    private static bool PlayToPage(HeadlessSession e, Solution solution, int page)
    {
        // Stopping is done by exception: BeforeMove throws through Play, and the catch turns that
        // into true. A solution that runs out first returns false.
        try
        {
            solution.Play(new Hand(e, hasMouse: true)
            {
                BeforeMove = () =>
                {
                    // Waits until the board is no longer busy with a move, or there is no board
                    // any more. A page that the last move brings up might otherwise be missed.
                    e.RunUntil(static () => LittleGameViewEx.Instance is not { IsAtAMove: true }, maxFrames: 300);
                    // The count goes down only while something is being read, because && skips the
                    // right side otherwise. For page 1, the first reading move compares 1 with 0
                    // and leaves 0, and the second one throws.
                    if (IsReading && page-- == 0)
                        throw new StoppedHalfway();
                },
            });
            return false;
        }
        catch (StoppedHalfway)
        {
            return true;
        }
    }
}

public sealed class ClosingTests
{
    /// <summary>Each machine, picture, box or table that a level's prompts open.</summary>
    [Theory]
    [MemberData(nameof(SolvedTests.Levels), MemberType = typeof(SolvedTests))]
    public void ClosingOverWhateverAPromptOpensKeepsWhatLeavingItWouldHave(int level)
    {
        // Keyed by what opened and from where, so that shapes which lead to the same thing are
        // compared once, from the first place that reached it.
        var things = new Dictionary<string, Vector2>();
        using (var e = Start().In(level).Push(Shortcuts.EveryDoorIsOpen).Settle())
        {
            // This save is the state that each place is tried from, so what one place sets off
            // cannot influence the next.
            SavesAtRest.SaveNow();
            var start = ArchiveManager.Instance.GetArchiveData(0)!;
            // A place is the middle of an area shape, 0.05 above its lower edge. The list is
            // completed before the loop, because the loop reloads the level that the shapes belong
            // to.
            foreach (var place in LevelManager.Instance.GetNowLevel()!.AllBelow<Shape>().Where(static shape => shape.Area).Select(static shape => new Vector2(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f)).Distinct().ToList())
            {
                Work(e, place);
                // Counts only what opened on this level: a door that led elsewhere or a failure
                // screen is no thing to close over. The last request with a plan is the one on
                // top.
                if (LevelManager.Instance.LevelId == level && InputControl.Requests.LastOrDefault(static one => one.Plan is not null) is { Owner: not FailureView } top)
                    things.TryAdd($"{top.Owner}, from {top.Place}", place);
                // A failure has to be answered before anything else can be tried, and the start
                // state is put into the archives first for it to go back to.
                if (IsShown("Views/Failure"))
                {
                    ArchiveManager.Instance.AddArchiveData(start);
                    e.Press("return").RunSeconds(2);
                }
                Main.Instance!.LoadLastArchive(start);
                e.RunSeconds(0.5);
                e.UntilLevelIsSeen().Settle();
            }
            e.Errors();
        }
        // Runs after the searching session has been disposed, since AssertLikeLeaving starts
        // sessions of its own.
        foreach (var (thing, place) in things)
            Closing.AssertLikeLeaving(data => Work(Start(data).In(level).Push(Shortcuts.EveryDoorIsOpen).Settle(), place), thing);
    }

    /// <summary>Else there would soon be no other moment to go back to.</summary>
    [Fact]
    public void ClosingMakesAQuickSaveOnlyIfSomethingHasHappened()
    {
        const int Stub = 11067001;
        using var data = new TempFolder();
        // A first visit creates the save, so that the sessions below are all continued games.
        using (var e = Start(data).In(MailQuay))
            Closing.Close(e);
        List<int> counts = [];
        for (var times = 0; times < 4; times++)
        {
            using var e = Start(data).ToLevel().Settle();
            // The third session is the only one in which something happens; the fourth shows that
            // the item does not count as news a second time.
            if (times == 2)
                ItemModel.Instance.GainItem(Stub, 1);
            // Puts her at 0, 1, 2 and 3 in turn, so a changed position alone is shown not to be
            // worth a quick save.
            e.At(times);
            Closing.Close(e);
            counts.Add(ArchiveManager.Instance.GetFastArchiveDataList().Count);
        }
        // Counted from the first session on, as there may be quick saves already. The item in the
        // third adds one and the fourth adds none, hence 0, 0, 1, 1.
        Assert.Equal([0, 0, 1, 1], counts.ConvertAll(count => count - counts[0]));
    }

    /// <summary>Some of these take longer than anybody waits, and some end only when she wants it.</summary>
    [Theory]
    [InlineData(MailQuay, 8.9f, 0, "Push")]
    [InlineData(OutsideTheLight, 10.2f, 0, "Climb up")]
    [InlineData(KnuckleLight, 8.65f, 0, "Examine")]
    [InlineData(PowerHouse, 10.3f, 4.2f, "Turn", 11070021)]
    public void WhateverSheIsAtWhatIsHersIsSaved(int level, float x, float floor, string verb, int needed = 0)
    {
        const int Stub = 11067001;
        const float LongestLadder = 4.2f;
        foreach (var seconds in (double[])[0.2, 1, 3])
        {
            using var data = new TempFolder();
            using (var e = Start(data).In(level))
            {
                EventModel.SetIfAny(needed, EventState.state1);
                e.RunSeconds(0.5);
                e.At(x, floor).RunSeconds(1);
                // Gained just before the action begins, so only a save made while she is busy, or
                // on closing, can hold it.
                ItemModel.Instance.GainItem(Stub, 1);
                e.Do(verb).RunSeconds(seconds);
                // If she were free already, the row would test an ordinary close and prove
                // nothing.
                Assert.False(IsFree);
                Closing.Close(e);
            }
            using var again = Start(data).ToLevel();
            Closing.Leave(again);
            again.Settle();
            Assert.Equal((true, level), (Has(Stub), LevelManager.Instance.LevelId));
            // She need not come back at the very spot, as closing on a ladder may put her at one
            // of its ends. The allowance is the length of the longest one.
            Assert.InRange(Vector2.Distance(Ida.GetPosition().XY, new(x, floor)), 0, LongestLadder);
        }
    }

    [Fact]
    public void NoCrashCostsMoreThanThePuzzleSheWasAt()
    {
        const int Toaster = 12000850;
        using var e = Start().In(Museum).Settle();
        LittleGameManager.Instance.OpenGame(Toaster);
        var solution = Solution.Of(Toaster);
        // Counted after the puzzle has opened, so that only saves made by solving it would show.
        var quickSaves = ArchiveManager.Instance.GetFastArchiveDataList().Count;
        e.ReadLines().Solve(solution).RunSeconds(1);
        var reward = DataConfigContainer.Tables.GetLittleGameByID(Toaster)!.SuccTriggerEvent[0];
        // The test calls for no save itself, so the reward found in archive 0 was written by the
        // game. The number of quick saves must stay as it was. A reward that is missing from the
        // archive gives null and fails as well.
        Assert.Equal((1, quickSaves), (ArchiveManager.Instance.GetArchiveData(0)!.GameEvent!.DataList.Find(one => one.EventId == reward)?.TriggerCount, ArchiveManager.Instance.GetFastArchiveDataList().Count));
    }

    [Fact]
    public void ACrashLeadsBackToWhereSheRestedAndAFailureToWhereSheWasSafe()
    {
        const int Stub = 11067001, Taken = 900000, Caught = 900001;
        // The first row hands her the Stub and the second leads to a failure; neither needs
        // anything from the real story.
        EventExDefine[] rows = [new() { ID = Taken, LinkItem = { Stub }, LinkItemCount = { 1 } }, new() { ID = Caught, FailureID = 11085122 }];
        using var data = new TempFolder();
        using var disk = new TempFolder();
        float entrance;
        using (var e = Start(data).In(PowerHouse))
        {
            AddRows(rows);
            e.RunSeconds(1);
            entrance = Ida.GetPosition().X;
            e.At(12).Push(Taken).Settle().RunSeconds(1);
            // Copied before the session is disposed, so nothing that an orderly end might write
            // gets into it.
            File.Copy(data.SaveFile, disk.SaveFile);
        }
        using (var again = Start(disk).ToLevel().Settle())
        {
            AddRows(rows);
            // After the crash she is where she rested, at 12, and still has the Stub.
            Assert.Equal((12, true), (Ida.GetPosition().X, Has(Stub)));

            // That she rests here again makes it no safer.
            again.Push(Taken).Settle().RunSeconds(1);
            again.Push(Caught).RunSeconds(2);
            // Taken while the failure is showing and before she answers it. The last session
            // starts from this copy.
            File.Copy(disk.SaveFile, data.SaveFile, overwrite: true);
            again.Press("return").RunSeconds(2);
            again.UntilLevelIsSeen().Settle();
            // The failure goes back further than the crash did: to the entrance, before the Stub
            // was taken.
            Assert.Equal((entrance, false), (Ida.GetPosition().X, Has(Stub)));
        }

        // Nor does a crash before she has tried again.
        using var last = Start(data).ToLevel().Settle();
        Assert.Equal((entrance, false), (Ida.GetPosition().X, Has(Stub)));
    }

    [Fact]
    public void ACrashCostsNoLongWayEither()
    {
        using var data = new TempFolder();
        using var disk = new TempFolder();
        using (var e = Start(data).In(PowerHouse))
        {
            e.RunSeconds(7);
            // No event is pushed here, unlike in the test above; only the time she spends at 12
            // can have made the game note the place.
            e.At(12).RunSeconds(7);
            File.Copy(data.SaveFile, disk.SaveFile);
        }
        using var again = Start(disk).ToLevel().Settle();
        Assert.Equal(12, Ida.GetPosition().X, 0.1);
    }

    /// <summary>Her coming there asks for them once more.</summary>
    [Fact]
    public void FilmBarsThatALoadBringsBackGoWithTheTalk()
    {
        const int Begins = 900000, Ends = 900001;
        using var data = new TempFolder();
        using var e = Start(data).In(MailQuay);
        // One row asks for the bars with 1 and the other gives them back with -1.
        AddRows(new EventExDefine { ID = Begins, ShowSceneAniMask = 1 }, new EventExDefine { ID = Ends, ShowSceneAniMask = -1 });
        e.Push(Begins).RunSeconds(1);
        SavesAtRest.SaveNow();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        // The bars were saved as asked for once, and this asks again. If both counted, the single
        // -1 below would leave one request open and the bars would stay.
        e.UntilLevelIsSeen().Push(Begins).RunSeconds(1);
        Assert.True(ScreenMaskManager.IsFilming);
        e.Push(Ends).RunSeconds(1);
        Assert.False(ScreenMaskManager.IsFilming);
    }

    [Fact]
    public void AFilmThatIsCutShortIsShownAgainAndThenLeadsOn()
    {
        const int Film = 900000, After = 900001;
        using var data = new TempFolder();
        using var e = Start(data).In(MailQuay);
        AddRows(new EventExDefine { ID = Film, VideoName = "MusicNight", VideoOverEvent = After }, new EventExDefine { ID = After });
        e.Push(Film).RunSeconds(2);
        Assert.NotNull(Shown<FilmScreen>().FirstOrDefault());
        SavesAtRest.SaveNow();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.NotNull(Shown<FilmScreen>().FirstOrDefault());
        // The film has begun anew, but what follows it must not have come from the showing that
        // was cut short.
        Assert.Equal(0, Triggers(After));
        e.Press("escape", "escape").Settle();
        // Film stays at one trigger although it was shown twice: the reload resumes the event and
        // does not push it again.
        Assert.Equal((1, 1), (Triggers(Film), Triggers(After)));
    }

    /// <summary>She comes back into a talk, and her coming there would begin it, too.</summary>
    [Theory]
    [MemberData(nameof(SolvedTests.Levels), MemberType = typeof(SolvedTests))]
    public void NoTalkThatIsCutShortIsToldTwice(int level)
    {
        using var e = Start().In(level).Settle();
        SavesAtRest.SaveNow();
        var start = ArchiveManager.Instance.GetArchiveData(0)!;
        // Each way is a chain of event rows that starts with the level's own events and ends with
        // one that opens a talk.
        foreach (var way in WaysToTalks(DataConfigContainer.Tables.GetLevelByID(level)!.TriggerEvents, []))
        {
            Load(start);
            // Gives the rows along the way the states they ask for, so that the chain can run when
            // she comes in. An id of 0 is no condition.
            foreach (var (id, state) in way.SelectMany(static row => row.IF_Event.Zip(row.IF_EventExecuteEnum)).Where(static need => need.First != 0))
                EventModel.Instance.SetEventState(id, state);
            foreach (var item in way.SelectMany(static row => row.IF_Item))
                ItemModel.Instance.GainItem(item, 1);
            // The prepared state is saved and then loaded, because it is her coming into the level
            // that must start the talk.
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            Load(null);
            for (var waits = 0; waits < 30 && Talk?.CurrentDialog?.ID != way[^1].ViewDialog; waits++)
                e.RunSeconds(0.1);
            // Setting up the conditions does not make each chain run. One whose talk has not come
            // within about three seconds is passed over.
            if (Talk?.CurrentDialog?.ID != way[^1].ViewDialog)
                continue;
            SavesAtRest.SaveNow();
            Load(null);
            var said = new List<string>();
            e.Settle(said);
            // The first line is the measure: it is heard once if the talk is only resumed, and
            // twice if her arrival begins it over again.
            Assert.True(said.Count > 0 && said.Count(line => line == said[0]) == 1, $"{way[^1].ID}: {string.Join('\n', said)}");
        }

        // With null the last archive is loaded, otherwise the state that is given.
        void Load(ArchiveData? state)
        {
            Main.Instance!.LoadLastArchive(state);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen();
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void WhoComesBackIntoATalkStandsFaceToFace(int side)
    {
        using var e = Start().In(MailQuay).Settle();
        // Puts her one unit to the left or right of him, so that both directions of turning are
        // covered.
        e.At(Someone().Object.Position.X + side).RunSeconds(0.5);
        Someone().SendOperationType(OperationType.Research);
        e.RunUntil(static () => Talk?.CurrentDialog is not null, maxFrames: 600);
        SavesAtRest.SaveNow();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen();
        Assert.NotNull(Talk?.CurrentDialog);
        // Measured after the reload instead of being taken from side, since the talk may have
        // moved her to another spot.
        var isOnHerRight = Someone().Object.Position.X > Ida.GetPosition().X;
        Assert.Equal((isOnHerRight, isOnHerRight ? MoveDirection.Left : MoveDirection.Right), (Ida.StateMachine.Facing.X > 0, Someone().MyPathAnimator.Direction));

        // Searched anew at each call, so that after a reload it finds the person in the level that
        // was just loaded.
        static NPCBase Someone() => Shown<NPCBase>().First(static npc => npc.MyNPCModel.TalkEventID != 0 || npc.NpcId != 0);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.4)]
    [InlineData(1.2)]
    [InlineData(3)]
    public void WhoClosesOnHerWayToAFailureDoesNotBeginWithIt(double seconds)
    {
        const int DownTheHatch = 11070031;
        using var data = new TempFolder();
        using (var e = Start(data).In(PowerHouse).Settle())
        {
            // Gives the game a moment before the fall that it can go back to.
            SavesAtRest.SaveNow();
            NewEventListener.Push(DownTheHatch);
            e.RunSeconds(seconds);
            Closing.Close(e);
        }
        using var again = Start(data).ToLevel();
        // Leaves time for a failure that was saved along with her to show itself before the check.
        again.RunSeconds(4);
        again.Settle();
        Assert.False(IsShown("Views/Failure"));
    }

    [Fact]
    public void WhoClosesBetweenTwoChaptersGoesOnWithTheNext()
    {
        const int Second = 2104;
        using var data = new TempFolder();
        using (var e = Start(data).In(MailQuay))
        {
            Messenger.Broadcast(Messenger.NextChapter, Second);
            // Half a second after the call for the next chapter, the change is meant to be still
            // under way when the window closes.
            e.RunSeconds(0.5);
            Closing.Close(e);
        }
        using var again = Start(data).ToLevel();
        Assert.Equal((Second, HarbourOffice), (PlayerSys.Instance.Archive!.CurrentChapterID, LevelManager.Instance.LevelId));
    }

    /// <summary>
    /// Walks the event rows depth first and yields the path to each row with a dialog. Rows already
    /// on the path are left out, which ends the recursion where events trigger each other: if A
    /// triggers B and B triggers A, the way stops at A, B.
    /// </summary>
    private static IEnumerable<EventExDefine[]> WaysToTalks(List<int> events, EventExDefine[] before)
    {
        foreach (var row in events.Select(EventModel.GetNormalEventEx).OfType<EventExDefine>().Except(before))
        {
            EventExDefine[] way = [.. before, row];
            // A row with a talk does not end the search, as what it triggers may lead to further
            // talks.
            if (row.ViewDialog != 0)
                yield return way;
            foreach (var next in WaysToTalks(row.TriggerEventList, way))
                yield return next;
        }
    }

    private static HeadlessSession Work(HeadlessSession e, Vector2 place)
    {
        e.At(place.X, place.Y);
        // Where there is no prompt nothing is pressed, and the session comes back with nothing
        // opened by her.
        if (Prompt is not null)
            e.Press("e").RunSeconds(1.5);
        return Closing.Read(e);
    }
}

internal static class Closing
{
    /// <summary>
    /// Keeps Leave from going on for ever with a thing that cannot be put away; it then gives
    /// false.
    /// </summary>
    private const int MostTries = 60;

    // Where she stands, and which piece is chosen on a board.
    private static readonly string[] unimportant = ["PlayerPosX", "PlayerPosY", "Statu"];

    /// <summary>Closes the window over what is opened, and compares with a game that has left it first. Some things end only when they are played.</summary>
    /// <param name="isSavedBefore">By the story, while it lies open. Going on from there leads to the same.</param>
    public static void AssertLikeLeaving(Func<TempFolder, HeadlessSession> open, string what = "", bool isSavedBefore = false)
    {
        // Here state is the archive after leaving and closing, and before is the one saved while
        // the thing lay open.
        ArchiveData state, before;
        using (var data = new TempFolder())
        using (var e = open(data))
        {
            // What cannot be left has nothing to be compared with, so the check ends here. Where
            // the caller says that the story saved it, that counts as an error instead.
            if (!Leave(e))
            {
                Assert.False(isSavedBefore, $"{what}\nNobody can leave it: {string.Join("; ", InputControl.Requests)}");
                return;
            }
            Close(e);
            state = ArchiveManager.Instance.GetArchiveData(0)!;
        }
        // A second folder, so that the save of the session that left it cannot help the one that
        // closes over it.
        using var closedData = new TempFolder();
        using (var e = open(closedData))
        {
            // Has to come before Close, which may write an archive of its own.
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            before = ArchiveManager.Instance.GetArchiveData(0)!;
            Close(e);
        }
        using var again = Start(closedData).ToLevel();
        // Read first, from what the program itself loads at its start. The calls of After below
        // load other states into this same session.
        var closed = Facts(again);
        var left = After(state);
        AssertSame("Closed", closed);
        if (isSavedBefore)
            AssertSame("Saved", After(before));

        // Sends a saved state through the same loading and leaving as the closed one, so that
        // differences come from the save and not from the way it was read.
        HashSet<string> After(ArchiveData saved)
        {
            Main.Instance!.LoadLastArchive(saved);
            again.RunSeconds(0.5);
            return Facts(again.UntilLevelIsSeen());
        }

        void AssertSame(string how, HashSet<string> facts) =>
            Assert.True(facts.SetEquals(left), $"{what}\n{how}: {string.Join("; ", facts.Except(left))}\nLeft: {string.Join("; ", left.Except(facts))}");
    }

    /// <summary>By the button of the window.</summary>
    public static void Close(HeadlessSession e)
    {
        App.Quit();
        // Quitting is not over at once: frames have to run until the game reports it, and reading
        // the archive earlier could miss the last save.
        e.RunUntil(static () => App.IsQuitting, maxFrames: 600);
    }

    /// <summary>Who leaves has to read the lines that lie over a thing, and the game notes that.</summary>
    public static HeadlessSession Read(HeadlessSession e)
    {
        e.RunSeconds(1);
        return ReadWhatIsShown(e);
    }

    /// <summary>Puts away whatever lies open, as a player would. Gives whether she is free then.</summary>
    /// <param name="answer">The place of the one that she gives to each question. With none, the second in a talk, and no menu is answered.</param>
    public static bool Leave(HeadlessSession e, int? answer = null)
    {
        for (var tries = 0; !IsFree && tries < MostTries; tries++)
        {
            // A choice outside a talk is a menu, and without a given answer it is not picked from
            // but put away below.
            if (Choice is { } choice && (answer is not null || Talk is not null))
                e.Answer(choice, answer ?? 1);
            else if (Talk is not null || LittleGameViewEx.Instance is { IsEnding: true } || InquiryGameManager.Instance is { IsEnding: true })
                e.Press("e").RunSeconds(0.5);
            else
                PutAway(e);
        }
        return IsFree;
    }

    private static HeadlessSession ReadWhatIsShown(HeadlessSession e)
    {
        while (IsShown("Lines/Box"))
            e.Press("e").RunSeconds(0.3);
        return e;
    }

    // Some pages have only one way out, and that is the way on.
    private static void PutAway(HeadlessSession e)
    {
        var top = InputControl.Requests.LastOrDefault(static one => one.Plan is not null);
        ReadWhatIsShown(e).LeaveForGood();
        // If the same request is still on top after leaving was tried, the page offers no way back
        // and is left by the key that goes on.
        if (InputControl.IsAtAPage && InputControl.Requests.LastOrDefault(static one => one.Plan is not null) == top)
            e.Press("e").RunSeconds(0.5);
    }

    /// <summary>What the game knows once she is free.</summary>
    public static HashSet<string> Facts(HeadlessSession e)
    {
        // The game is first brought to rest, or a talk that is still running would make two equal
        // saves look different.
        Leave(e);
        e.Settle();
        var facts = new HashSet<string>();
        Note("", PlayerSys.Instance.Archive, facts);
        return facts;
    }

    /// <summary>
    /// Flattens a value into lines such as "path = value", going down through lists and properties.
    /// Null adds nothing. List places are part of the path, so the order of a list counts.
    /// </summary>
    internal static void Note(string path, object? value, HashSet<string> facts)
    {
        // Events are told apart by id and not by place. One that was never triggered and is in its
        // first state becomes an empty string, so that merely having looked at it makes no
        // difference.
        if (value is EventStruct one)
            facts.Add(one.TriggerCount == 0 && one.State == FirstStateOf(one.EventId) ? "" : $"event {one.EventId}: {(EventState)one.State} {one.TriggerCount}");
        else if (value is string or ValueType)
            facts.Add($"{path} = {value}");
        else if (value is System.Collections.IEnumerable many)
            many.Cast<object>().Select((item, place) => (item, place)).ToList().ForEach(next => Note($"{path}[{next.place}]", next.item, facts));
        else
            value?.GetType().GetProperties().Where(static field => !unimportant.Contains(field.Name)).ToList().ForEach(field => Note($"{path}.{field.Name}", field.GetValue(value), facts));
    }

    // An event that has only been looked at is recorded, too.
    private static int FirstStateOf(int id) => (int)(EventModel.GetNormalEventEx(id) is { InitState: not EventState.Unknown and var first } ? first : EventState.InActivity);
}
