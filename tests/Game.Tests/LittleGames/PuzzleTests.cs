/*
 * Opens the puzzles one by one in headless sessions and plays them with several devices, halfway,
 * at random, in other languages and while she is leaving. PuzzleTests has the list of ids and the
 * shared steps: Open finds the Solution, enters its level, prepares what it needs and calls Begin;
 * PlayHalfway and Leave break the play off. The derived classes add the theories. PuzzlePlaying
 * gives the session the steps that play, wait and read on. Lines have to be read between the
 * steps, as a puzzle may speak when it opens, during play and when it ends.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Plays every puzzle of the game, so that none is forgotten. Each way of playing has a class, and so a core, of its own.</summary>
public abstract class PuzzleTests
{
    private const int MovesHalfway = 3;

    public static TheoryData<int> Puzzles
    {
        // The tables are there while a session lives, so the list is filled before this one is
        // disposed. It is sorted because Halves derives moves and device from the place in it.
        get
        {
            using var world = Bare();
            return [.. DataConfigContainer.Tables.LittleGame.Select(row => row.ID).Concat(Solution.All.Where(one => one.IsInLevel).Select(one => one.GameId)).Order()];
        }
    }

    protected static bool IsOpen => PuzzlePlaying.IsOpen;

    protected static void Solve(int puzzle, Controls controls, bool isSecondVisit = false)
    {
        using var e = Open(puzzle, out var solution, controls: controls);
        // Open has begun it already. The same solution then has to work on a board that has been
        // opened and left before.
        if (isSecondVisit)
        {
            Leave(e);
            Begin(e.Settle(), solution);
        }
        // A puzzle that lies in a level is not looked up in the table; its empty list makes the
        // comparison below trivial.
        var rewards = solution.IsInLevel ? [] : DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent;
        var before = rewards.ConvertAll(Triggers);
        e.Solve(solution);
        // Each reward must come exactly once more: counts of 0 and 2 become 1 and 3. A solution
        // with a goal of its own is checked in Solve of the session instead.
        if (solution.IsReached is null)
            Assert.Equal(before.ConvertAll(static count => count + 1), rewards.ConvertAll(Triggers));
    }

    /// <param name="hasWhatItNeeds">False for somebody who has come too early. She may be sent away.</param>
    private protected static HeadlessSession Open(int puzzle, out Solution solution, bool hasWhatItNeeds = true, Controls controls = Controls.Keys, TempFolder? data = null)
    {
        solution = Solution.Of(puzzle);
        var e = Start(controls, data).In(solution.Level);
        if (hasWhatItNeeds)
            solution.Prepare();
        Begin(e, solution, mayRefuse: !hasWhatItNeeds);
        return e;
    }

    private protected static void Begin(HeadlessSession e, Solution solution, bool mayRefuse = false)
    {
        // A puzzle in a level is begun by pushing its id, the others through the manager.
        if (solution.IsInLevel)
            e.Push(solution.GameId);
        else
            LittleGameManager.Instance.OpenGame(solution.GameId);
        e.ReadLines();
        Assert.True(IsOpen || mayRefuse, $"{solution.GameId} does not open.\n{string.Join('\n', e.Log.Failures)}");
    }

    /// <summary>False if it has been solved with fewer moves.</summary>
    private protected static bool PlayHalfway(HeadlessSession e, Solution solution, int moves = MovesHalfway)
    {
        // The hand breaks off by an exception out of the middle of Play. If none comes, the
        // solution was shorter than the moves allowed.
        var isStopped = false;
        try
        {
            solution.Play(new Hand(e, hasMouse: true) { MovesLeft = moves });
        }
        catch (StoppedHalfway)
        {
            isStopped = true;
        }
        // The exception may have come in the middle of a drag, with the button still down.
        e.Mouse.Up();
        e.Run(10);
        return isStopped;
    }

    internal static void Leave(HeadlessSession e)
    {
        // One request may not be enough, and reading the lines may already close the board, so
        // both are tried up to twelve times.
        for (var tries = 0; tries < 12 && IsOpen; tries++)
        {
            e.ReadLines();
            if (!IsOpen)
                return;
            e.LeaveForGood();
        }
        Assert.False(IsOpen, $"It cannot be left: {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}");
    }
}

public sealed class MousePuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItIsSolvedWithTheMouse(int puzzle) => Solve(puzzle, Controls.Mouse);
}

public sealed class FingerPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItIsSolvedWithAFinger(int puzzle) => Solve(puzzle, Controls.Gestures);
}

public sealed class ButtonsPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItIsSolvedWithAFinger(int puzzle) => Solve(puzzle, Controls.Buttons);
}

public sealed class KeyPuzzleTests : PuzzleTests
{
    /// <summary>
    /// The second visit is played here as well as the keys, so a failure may come from either.
    /// </summary>
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItIsSolvedWithKeysWhenSheComesBack(int puzzle) => Solve(puzzle, Controls.Keys, isSecondVisit: true);
}

public sealed class PadPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItIsSolvedWithAPad(int puzzle) => Solve(puzzle, Controls.Pad);
}

public sealed class HalfwayPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItCanBeLeftAndReloadedHalfway(int puzzle)
    {
        using var e = Open(puzzle, out var solution);

        // Until what she has brought is in its place.
        e.RunSeconds(2);
        e.ReadLines();
        var fresh = Look(e);
        PlayHalfway(e, solution);
        // The board is looked at before the question opens over it. If the moves have already
        // closed it, the fresh look stands in, and nothing counts as changed.
        var (left, promise) = (IsOpen ? Look(e) : fresh, AskToLeave(e));
        if (IsOpen)
            Leave(e);
        e.Settle();

        Begin(e, solution);
        if (promise is { } stays)
            AssertItWasTrue(stays, fresh, left, Look(e));
        // Breaks off once more and loads the archive with the board as it then is. Loading has to
        // take an open puzzle away.
        PlayHalfway(e, solution);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.False(IsOpen);
    }

    /// <summary>What the question says of her moves: whether they stay. None if nobody is asked.</summary>
    internal static bool? AskToLeave(HeadlessSession e)
    {
        // Somebody whose puzzle is ending, or who plays none, has nothing to be asked.
        if (LittleGameViewEx.Instance is not { Playing: not null, IsEnding: false })
            return null;
        LittleGameViewEx.AskToLeave();
        e.Run(2);
        // The question has one text for moves that stay; any other text counts as a promise that
        // they are lost.
        return CommonlyUseExitView.Instance is { IsOpening: true } question ? question.Question.LocalizerID == question.StaysText : null;
    }

    // Of what her moves have changed, most is again as it was before them, or as she has left it.
    private static void AssertItWasTrue(bool stays, HashSet<string> fresh, HashSet<string> left, HashSet<string> again)
    {
        // A thing that has moved or changed its look is in both lists: as it was in gone, and as
        // it became in made.
        var (gone, made) = (fresh.Except(left).ToList(), left.Except(fresh).ToList());
        var (asFresh, asLeft) = (Share(gone), Share(made));
        // Say four things changed, three are as before and one as she left it: 0.75 against 0.25.
        // Both promises pass. If all four were as before, a promise that they stay would fail.
        // With nothing gone, that promise cannot be disproved.
        Assert.True(stays ? asFresh < 1 || gone is [] : asLeft <= asFresh, $"The question says that what is done {(stays ? "stays" : "is lost")}, and it is not so.\n{string.Join('\n', made.Where(again.Contains))}");

        // An empty list counts as no share, since dividing zero by zero would give no number to
        // compare.
        double Share(List<string> things) => things is [] ? 0 : things.Count(again.Contains) / (double)things.Count;
    }

    /// <summary>
    /// Describes each object by path, sprite, text and place to a tenth, so that two looks can be
    /// compared as sets. It waits a second for what still moves. Reading may close the board, which
    /// then gives an empty set.
    /// </summary>
    private static HashSet<string> Look(HeadlessSession e)
    {
        e.RunSeconds(1);
        e.ReadLines();
        return IsOpen ? [.. new Hand(e, hasMouse: true).Board.AllBelow<Component>().Select(static part => part.Object).Where(static thing => !thing.Path.Contains("Strip")).Select(static thing =>
            $"{thing.Path} {thing.Get<Image>()?.Sprite?.Name}{thing.Get<SpriteRenderer>()?.Sprite?.Name} {thing.Get<Text>()?.Content} {thing.LocalPosition.X:0.0} {thing.LocalPosition.Y:0.0}")] : [];
    }
}

public sealed class ResumedPuzzleTests : PuzzleTests
{
    /// <summary>Each after another number of moves, and with another device.</summary>
    public static TheoryData<int, int, Controls> Halves
    {
        get
        {
            // The device changes with each puzzle and the number of moves after five, so 25
            // puzzles in a row meet each pairing once. Place 7 has two moves and device 2. The
            // count goes up in the last argument, after the moves have been worked out.
            var (all, count) = (new TheoryData<int, int, Controls>(), 0);
            foreach (var puzzle in Puzzles)
                all.Add(puzzle, 1 + count / 5 % 5, (Controls)(count++ % 5));
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Halves))]
    public void WhatWasLeftHalfwayCanStillBeSolved(int puzzle, int moves, Controls controls)
    {
        using var e = Open(puzzle, out var solution);
        // The half is played with the mouse whatever the device is; the device comes into play
        // when Solve finishes it below.
        var isHalf = PlayHalfway(e.By(controls), solution, moves);
        if (IsOpen)
            Leave(e);
        e.Settle();

        // The last page may only have had to be put away.
        if (!isHalf || (!solution.IsInLevel && DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent.Exists(static reward => Triggers(reward) > 0)))
            return;
        // Takes a new solution, since the one before has already been played in part.
        Begin(e, solution = Solution.Of(puzzle));
        e.Solve(solution);
    }
}

public sealed class SolvedPuzzleTests : PuzzleTests
{
    private const int All = 100000;

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void WhoAsksToLeaveWithTheLastMoveHasTheReward(int puzzle)
    {
        int left;
        // A first session plays to the end to find how many moves are left over. After 21 moves
        // that is 99979, and the hand in the second session knows its last move by this number.
        using (var scout = Open(puzzle, out var first))
        {
            if (first is { IsInLevel: true } or { IsReached: not null } or { GoesOnByItself: true })
                return;
            var counting = new Hand(scout, hasMouse: true) { MovesLeft = All };
            first.Play(counting);
            left = counting.MovesLeft;
        }
        using var e = Open(puzzle, out var solution);
        var rewards = DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent;
        var before = rewards.ConvertAll(Triggers);
        var hand = new Hand(e, hasMouse: true);
        solution.Play(new Hand(e, hasMouse: true)
        {
            MovesLeft = All,
            OnMove = now =>
            {
                if (now != left)
                    return;

                // The press arrives a few frames later if the move before it has only just ended.
                e.Run(4);
                // If the board has closed or something lies over it, she cannot ask from here, and
                // the solution goes on without the question.
                if (!IsOpen || !InputControl.IsOnTop(hand.Board))
                    return;
                LittleGameViewEx.AskToLeave();
                e.Run(2);
                if (CommonlyUseExitView.Instance is { IsOpening: true } question)
                    e.Click(question.PositiveButton.Object);
            },
        });
        // Gives the ending up to 60 rounds of at least half a second to close the board.
        for (var waits = 0; waits < 60 && IsOpen; waits++)
            e.ReadLines().RunSeconds(0.5);
        e.Settle();
        Assert.Equal(before.ConvertAll(static count => count + 1), rewards.ConvertAll(Triggers));
    }

    [Theory]
    [InlineData(12000200)]
    [InlineData(12000300)]
    [InlineData(12000500)]
    [InlineData(12000700)]
    [InlineData(12000850)]
    [InlineData(12000900)]
    [InlineData(12000950)]
    [InlineData(12001000)]
    [InlineData(12001050)]
    [InlineData(12001100)]
    [InlineData(12001125)]
    [InlineData(12002000)]
    [InlineData(12003000)]
    [InlineData(12004800)]
    public void WhoWantsToLeaveWhileTheEndingRunsHasItsReward(int puzzle)
    {
        using var e = Open(puzzle, out var solution);
        solution.Play(new Hand(e, hasMouse: true));
        // No wait after Play, so that she leaves while the ending is still running.
        Leave(e);
        e.Settle();
        Assert.Equal(1, Triggers(DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent[0]));
    }

    [Fact]
    public void WhoIsStillAskedWhenTheLastMoveEndsHasItsReward()
    {
        const int Hoist = 12002800, IsUp = 12002820, Moves = 21;
        using var e = Open(Hoist, out var solution);
        // Stops one move before the end, so that the last can be made by hand and the question
        // follows in the same frame.
        var hand = new Hand(e, hasMouse: true) { MovesLeft = Moves - 1 };
        Assert.Throws<StoppedHalfway>(() => solution.Play(hand));
        hand.MovesLeft = 1;
        hand.Click("Canvas/Strip/Keys/Commit");
        LittleGameViewEx.AskToLeave();
        // The last move comes to its end under the open question, and then she says yes. The
        // reward must be neither lost nor given twice.
        e.RunSeconds(4);
        e.Click(CommonlyUseExitView.Instance!.PositiveButton.Object);
        e.RunSeconds(3);
        e.ReadLines().Settle();
        Assert.Equal(1, Triggers(IsUp));
    }

    [Fact]
    public void AFailedTryDoesNotBeginAnewWhileSheIsAskedWhetherSheWantsToLeave()
    {
        const int Spark = 12000200;
        using var e = Open(Spark, out _);
        var first = Scene.FindComponent<CircuitMyPointer>()!;
        // Without having done anything she would not be asked, and the question below would not
        // open.
        e.Touch();
        // Calls what the board has set for the end of a failed try, with no need to play one. The
        // pointer kept in first tells the old try from a new one.
        first.JoinEndBoxCallback!();
        LittleGameViewEx.AskToLeave();
        e.RunSeconds(3);
        Assert.True(InputControl.IsOnTop(CommonlyUseExitView.Instance!.ViewObject));
        Assert.True(first.Exists);

        // Staying lets the held-back restart happen: the old pointer goes and the board remains
        // open.
        e.Click(CommonlyUseExitView.Instance.NegativeButton.Object);
        e.RunSeconds(1);
        Assert.False(first.Exists);
        Assert.True(IsOpen);
    }

    [Fact]
    public void NoLinkStaysFadedAfterAHoldToTakeItBack()
    {
        const int Nodes = 12003000;
        using var e = Open(Nodes, out var solution);
        PlayHalfway(e, solution);
        // Another key is pressed while this one is held, and it is let go before the links are
        // looked at. By then each must have its full opacity again.
        e.Keys.Hold("e");
        e.RunSeconds(0.5);
        e.Press("right").RunSeconds(0.2);
        e.Keys.Release("e");
        e.RunSeconds(1);
        Assert.All(Scene.Find("LineParent")!.AllBelow<OrderedNodeLine>(), static link => Assert.Equal(1, link.Object.Need<Image>().Color.A));
    }
}

public sealed class OpeningPuzzleTests : PuzzleTests
{
    /// <summary>At once or in the course of play, also to somebody who has come too early before.</summary>
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItsFirstLineIsSaid(int puzzle)
    {
        var solution = Solution.Of(puzzle);
        using var e = Start(Controls.Mouse).In(solution.Level);
        // There is nothing to wait for if the row has no first line.
        if (solution.IsInLevel || DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.DialogTextList is not [> 0 and var first, ..])
            return;
        var (view, line, isSaid) = (LittleGameDialogManager.Instance!.GameDialogView, LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetDialogByID(first)!.Text), false);
        // Begins to listen before the puzzle opens, or a line shown at once could be missed.
        Routines.Run(Listen());
        // Nothing is prepared yet, so this is the visit of somebody who comes too early and may be
        // refused.
        Begin(e, solution, mayRefuse: true);
        for (var tries = 0; tries < 10 && !isSaid; tries++)
            e.ReadLines().RunSeconds(0.5);
        if (isSaid)
            return;
        Leave(e);
        solution.Prepare();
        Begin(e.Settle(), solution);
        // The line may belong to a later point of play, so the whole solution is played before the
        // test gives up.
        if (!isSaid)
            e.Solve(solution);
        Assert.True(isSaid, $"Nobody has said \"{line}\".");

        IEnumerator Listen()
        {
            for (; !isSaid; isSaid = view.Object.Active && view.TextDialogContent.Content == line)
                yield return null;
        }
    }
}

public sealed class EndingPuzzleTests : PuzzleTests
{
    // It only shows once more what the latches have opened.
    private const int OpenLatchLock = 12003900;

    private const double Breath = 1, LightsFadeFor = 0.8;

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void WhatIsDoneIsTickedOffAndThenSpokenOfBeforeItCloses(int puzzle)
    {
        using var e = Open(puzzle, out var solution, controls: Controls.Mouse);
        if (solution.IsInLevel || puzzle == OpenLatchLock)
            return;
        var (row, steps, stings) = (DataConfigContainer.Tables.GetLittleGameByID(puzzle)!, new List<(string What, double At)>(), 0);
        var (done, gone, covered) = (new List<SceneObject>(), new HashSet<string>(), new List<string>());
        Routines.Run(Watch(), LittleGameDialogManager.Instance!);
        e.Solve(solution);
        // The watcher notes nothing until the board is ending. That is accepted for a goal reached
        // otherwise, an extended puzzle or one without rewards.
        if (steps is [])
        {
            Assert.True(solution.IsReached is true || row is { IsExtend: true } or { SuccTriggerEvent: [] }, "It is solved, and nobody has seen it.");
            return;
        }
        // A line after the tick is expected if the row has at least two texts and the last of them
        // is set.
        string[] line = row.DialogTextList is [_, .., > 0] ? ["line"] : [];
        // Compares the order in which the states first appear, so a return from a line to the tick
        // does no harm.
        Assert.Equal(["deed", "tick", .. line, "closed"], steps.Select(static step => step.What).Distinct());
        // From the first tick to whatever follows it, line or closing, more than a second has to
        // pass.
        Assert.True(steps.SkipWhile(static step => step.What != "tick").Skip(1).First().At - steps.Find(static step => step.What == "tick").At > Breath, "There is no breath after the tick.");
        Assert.Equal(1, stings);
        Assert.True(covered is [], $"The tick lies on {string.Join(", ", covered)}.");
        Assert.True(gone.Count == 0, $"Before it closes, these are gone: {string.Join(", ", gone)}.");

        IEnumerator Watch()
        {
            // The number of sounds is taken again before each wait, so each pass counts what was
            // heard during that one frame.
            for (var heard = e.Sounds.Count; steps is not [.., ("closed", _)]; heard = e.Sounds.Count)
            {
                yield return Wait.EndOfFrame;
                if (steps is [] && !LittleGameViewEx.Instance!.IsEnding)
                    continue;
                stings += e.Sounds.Skip(heard).Count(static sound => sound.Name == "sting_solved");
                // The order of the questions matters: a line may be shown while the tick is still
                // on the board, and then counts as a line.
                var now = LittleGameViewEx.Instance!.Entry is not Component board ? "closed"
                    : LittleGameDialogManager.Instance!.GameDialogView.Object.Active ? "line"
                    : board.Object.GetBelow<PuzzleTick>() is not null ? "tick" : "deed";
                if (steps.LastOrDefault().What != now)
                    steps.Add((now, Clock.Now));
                // Looks once the lights have faded, so that what they cover or dim does not
                // falsify the comparison.
                if (now is "tick" or "line" && Clock.Now - steps.Find(static step => step.What == "tick").At > LightsFadeFor)
                    LookAt(((Component)LittleGameViewEx.Instance.Entry!).Object);
            }
        }

        // What has been done is whatever is seen with the tick, apart from the place behind it and the mark of the pointer.
        void LookAt(SceneObject board)
        {
            var (tick, seen) = (board.GetBelow<PuzzleTick>()!.Object, e.Seen().FindAll(one => one.Thing.IsBelow(board) && one.Place.Width < Screen.Width * 0.9f));
            // The first look settles what has been done and what the tick covers. Later looks add
            // to gone whatever of it is no longer seen.
            if (done is [])
            {
                done = [.. seen.Where(static one => !Marks.IsMark(one.Sprite)).Select(static one => one.Thing)];
                covered = [.. seen.Where(one => !one.Thing.IsBelow(tick.Parent!) && one.Place.Overlaps(tick.Rect.Bounds)).Select(static one => one.Thing.Path)];
            }
            gone.UnionWith(done.Except(seen.Select(static one => one.Thing)).Select(static thing => thing.Path));
        }
    }
}

public sealed class RandomPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void RandomInputBreaksNothingAndItCanStillBeLeft(int puzzle)
    {
        using var e = Open(puzzle, out _);
        // The id is the seed, so a puzzle gets the same input in every run.
        var luck = new Random(puzzle);
        // The key e stands here twice and so comes twice as often as the others.
        string[] keys = ["left", "right", "up", "down", "e", "e", "q", "r", "f", "c", "g", "z", "x", "tab", "left shift", "backspace", "h"];
        for (var i = 0; i < 1000 && IsOpen; i++)
        {
            if (luck.Next(3) == 0)
            {
                e.Mouse.MoveTo(luck.Next(Screen.Width), luck.Next(Screen.Height));
                (luck.Next(2) == 0 ? () => e.Mouse.Down() : (Action)(() => e.Mouse.Up()))();
            }
            else
            {
                e.Keys.Press(keys[luck.Next(keys.Length)]);
            }
            // One to four frames, so that inputs also fall into movements that are still under
            // way.
            e.Run(1 + luck.Next(4));
        }
        e.Mouse.Up();
        e.Run(2);
        if (IsOpen)
            Leave(e);
        e.Settle();
    }
}

public sealed class WordsPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ItsWordsFitInEveryLanguage(int puzzle)
    {
        using var e = Open(puzzle, out var solution);
        var board = new Hand(e, hasMouse: true).Board;
        var tooLong = new List<string>();
        foreach (var language in Enum.GetValues<GameLanguage>())
        {
            LocalizationManager.Instance.CurLanguage = language;
            e.Run(2);
            // Inactive words are measured too. Those with a SizeFitter are left out, as their box
            // goes by the text.
            foreach (var text in board.AllBelow<UILocalizer>(inactiveToo: true).Select(words => words.Object.Need<Text>()).Where(text => text.Object.Get<SizeFitter>() is null))
            {
                // Half the text's size is allowed over the height: with a size of 30, 15 more than
                // the box.
                if (text.PreferredHeight > text.Object.Rect.Height + text.Size / 2)
                    tooLong.Add($"{text.Object.Path}: {text.Content}");
            }
            // The strip is too full when the right edge of its last key passes the left edge of
            // its first way.
            if (board.Find("Strip/Keys")?.Children is [.., var lastKey] && board.Find("Strip/Ways")?.Children is [var firstWay, ..]
                && lastKey.Rect.Bounds.Max.X > firstWay.Rect.Bounds.Min.X)
                tooLong.Add($"The strip of {solution.GameId} in {language}.");
            tooLong.AddRange(CaseEdges.Touched(board).Select(problem => $"{language}: {problem}"));
        }
        Assert.True(tooLong is [], string.Join('\n', tooLong));
    }
}

public sealed class ReadPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void NothingThatIsDrawnRunsThroughItsWordsUntilItIsSolved(int puzzle)
    {
        using var e = Open(puzzle, out var solution, controls: Controls.Mouse);

        // By then the name of the place has gone, and what comes to her mind has been said.
        e.RunSeconds(4);
        e.ReadLines();
        var (hand, reader, marks) = (new Hand(e, hasMouse: true), new Reader(e), new Marks(e));
        reader.Read(hand.Board);
        // Reads the board before each move as well as at the start, because moves may uncover or
        // shift words. Complaints are gathered and raised after the solution has been played.
        hand.BeforeMove = () =>
        {
            reader.Read(hand.Board);
            marks.Click(hand.Top);
        };
        solution.Play(hand);
        reader.HasNoComplaint();
        marks.HasNoComplaint();
    }
}

/// <summary>
/// Drives whatever puzzle is open in a session. IsOpen tells for the tests whether one is left, and
/// the loops here are built on it and on ReadLines.
/// </summary>
internal static class PuzzlePlaying
{
    public static bool IsOpen => LittleGameViewEx.Instance is { Playing: not null } || SceneLittleGameManager.Instance is { CurPlayingGame: not null }
        || LittleGameManager.Instance.CurrentExtended is not null;

    extension(HeadlessSession e)
    {
        /// <summary>She clicks on the board. Whoever has done nothing is not asked whether she wants to leave.</summary>
        public HeadlessSession Touch()
        {
            e.RunSeconds(0.3);
            e.Mouse.MoveTo(1, 1);
            e.Run(2);
            e.Mouse.Click();
            e.Run(4);
            return e;
        }

        /// <summary>Plays the solution of the puzzle that is open, and then reads on until she is free.</summary>
        public HeadlessSession Solve(Solution solution, List<string>? transcript = null)
        {
            var marks = new Marks(e);
            // The device of the session decides between mouse and keys, and the marks are looked
            // at before each move.
            var hand = new Hand(e, Player.Of(e).HasMouse) { BeforeMove = marks.Look };
            if (hand.HasMouse)
                solution.Play(hand);
            else
                solution.PlayByKeys(hand);
            marks.HasNoComplaint();
            // Null means that the solution has no goal of its own and closing the board is the
            // proof. Otherwise the goal is asked again after the ending, when it has to be true.
            if (solution.IsReached is not null)
            {
                e.RunUntilEnded();
                Assert.True(solution.IsReached, "The solution does not reach what the puzzle gives.");
                return e;
            }
            // Reads on until the board has closed, which also lets a slow ending finish. After 60
            // rounds of at least half a second the solution counts as wrong.
            for (var frames = 0; IsOpen; frames++)
            {
                Assert.True(frames < 60, "The solution does not solve it.");
                e.ReadLines().RunSeconds(0.5);
            }
            return e.Settle(transcript);
        }

        /// <summary>Reads on to the end of a board that ends.</summary>
        public HeadlessSession RunUntilEnded()
        {
            while (LittleGameViewEx.Instance is { IsEnding: true })
                e.ReadLines().RunSeconds(0.5);
            return e;
        }

        /// <summary>Reads whatever the dialogue box, the help page and the people say.</summary>
        public HeadlessSession ReadLines()
        {
            const int MostPresses = 200;
            // A line that has just been set off needs a few frames to appear, and would otherwise
            // be missed.
            e.Run(4);
            // Several speakers may follow one another, so all three are asked again after each
            // press. The limit ends a box that does not close.
            for (var presses = 0; LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true } || HelpPanel.IsShown || Sleuth.Talk is not null; presses++)
            {
                Assert.True(presses < MostPresses, $"The {(HelpPanel.IsShown ? "help page" : "dialogue box")} stays open.");
                e.Press("e");
                e.Run(6);
            }
            e.Run(4);
            return e;
        }
    }
}
