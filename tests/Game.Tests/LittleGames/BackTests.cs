/*
 * Tests that going back closes one thing at a time and leads out of a puzzle in the end. A Way is
 * a named press, by key, pad or mouse, that lasts several frames; WaysBack and ClicksBeside supply
 * them, and the tests compare TopPage and the question before and after. VisitEach runs one
 * session through the puzzles whose template holds a given component, for tests that concern a
 * kind of puzzle.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Back is back everywhere: Esc, a pad's B and the mouse's right button all close what lies on top, and then ask about the puzzle.</summary>
public sealed class BackPuzzleTests : PuzzleTests
{
    /// <summary>
    /// The first number keeps a way that closes nothing from looping for ever.
    /// </summary>
    private const int MostPages = 6, FramesOfAPress = 9;

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void EachWayBackClosesWhatLiesOnTop(int puzzle)
    {
        using var e = Open(puzzle, out var solution);
        PlayHalfway(e, solution);
        foreach (var way in WaysBack(e))
        {
            // The way before this one may have led out of the puzzle, so it is begun again.
            if (!IsOpen)
                Begin(e.Settle(), solution);
            // Goes on until the puzzle is closed or the question is up. No exit view at all counts
            // as no question.
            for (var pages = 0; IsOpen && CommonlyUseExitView.Instance is not { IsOpening: true }; pages++)
            {
                Assert.True(pages < MostPages, $"The {way.Name} does not lead out.");
                StripPuzzleTests.Settle(e);
                // The puzzle may be closed by the time it has settled, and then there is nothing
                // to press at.
                if (!IsOpen)
                    break;
                way.Press();
            }
            if (!IsOpen)
                continue;
            // The same way that brought up the question must also put it away.
            way.Press();
            Assert.False(CommonlyUseExitView.Instance!.IsOpening, $"The {way.Name} does not answer the question.");
        }
    }

    /// <summary>All that a click opens, on the board or on a page. What goes once it has been read is put away by one of them, and the next by the next.</summary>
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void EachOfThemAndAClickBesideItPutAwayJustThatPage(int puzzle)
    {
        using var e = Open(puzzle, out _, controls: Controls.Mouse);
        // The ways are counted on across all things, so what opens a page only once still meets a
        // different way from the thing before it.
        var (ways, next, tried, failed) = ((List<Way>)[.. WaysBack(e), .. ClicksBeside(e)], 0, new HashSet<string>(), new List<string>());
        TryAll(null);
        // Failures are gathered first, so that one run names them all.
        Assert.True(failed is [], string.Join('\n', failed.Distinct()));

        // Null stands for the board itself. A page that opens is searched in the same manner, by a
        // call within the call.
        void TryAll(SceneObject? page)
        {
            while (IsThere(page) && FindUntried() is { } thing)
            {
                // Stops early when the click opens nothing more, as with things that can be read
                // just once.
                for (var count = 0; count < ways.Count && IsThere(page) && Click(thing, page) is { } opened; count++)
                {
                    var way = ways[next++ % ways.Count];
                    way.Press();
                    // It fails if the opened page is still there, and also if another page than
                    // the one it was opened from is now on top, which means that too much or too
                    // little was closed.
                    if (opened is { Exists: true, ActiveInScene: true } || (IsOpen && TopPage is { } top && top != page))
                        failed.Add($"{thing.Path}: the {way.Name} leaves {InputControl.Top}");
                }
                // Opened once more, this time to try what lies on the page, and closed with Esc if
                // it is still on top afterwards.
                if (IsThere(page) && Click(thing, page) is { } last)
                {
                    TryAll(last);
                    if (TopPage == last)
                        ways[0].Press();
                }
            }
        }

        bool IsThere(SceneObject? page)
        {
            // Only the board is given time to settle; a page is looked at as it is.
            if (page is null)
                StripPuzzleTests.Settle(e);
            return IsOpen && TopPage == page;
        }

        // Adding the path is part of the search: it marks the thing as tried, and a path met
        // before is passed over, on whatever page it shows up.
        SceneObject? FindUntried() => VirtualPointer.FindTargets(new Hand(e, hasMouse: true).Top).Select(static target => target.Thing).FirstOrDefault(thing => thing.Name != "Leave" && tried.Add(thing.Path));

        SceneObject? Click(SceneObject thing, SceneObject? page)
        {
            // A list may have to be written anew.
            for (var waits = 0; waits < 8 && thing.Exists && VirtualPointer.FindTargets(thing) is []; waits++)
                e.RunSeconds(0.5);
            // What has gone or cannot be pointed at opens nothing.
            if (!thing.Exists || VirtualPointer.FindTargets(thing) is not [var target, ..])
                return null;
            e.Mouse.MoveTo(target.Place.X, target.Place.Y);
            e.Run(2);
            e.Mouse.Click();
            e.RunSeconds(0.8);
            e.ReadLines();
            // Null means that the same page is on top as before, or none.
            return TopPage == page ? null : TopPage;
        }
    }

    [Fact]
    public void APuzzleThatBeginsAnewWhileSheIsAskedCanStillBeLeft()
    {
        var asked = 0;
        VisitEach<RebuiltGame>((e, _) =>
        {
            e.Touch();
            LittleGameViewEx.AskToLeave();
            e.RunSeconds(0.4);
            // A puzzle that is over, or has not asked, cannot show the case and is not counted.
            if (LittleGameViewEx.Instance!.Playing is not { } row || CommonlyUseExitView.Instance is not { IsOpening: true })
                return;
            asked++;

            // A line that it begins with would take the question's place.
            row.DialogTextList.Clear();
            // Begins the puzzle anew beneath the open question. VisitEach then has to leave it,
            // and that is the actual test.
            EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnResetLittleGame, row, row.UseTemplateId);
            e.ReadLines();
        });
        // Guards against a test that passes because hardly any puzzle got as far as the question.
        Assert.True(asked > 4, $"Asked in {asked}.");
    }

    [Fact]
    public void WhoPullsAtTheWayOutPressesNothing()
    {
        var boards = new HashSet<Type>();
        VisitEach<IPointerDrop>((e, board) =>
        {
            boards.Add(board.GetBelow<IPointerDrop>()!.GetType());
            StripPuzzleTests.Settle(e);
            var hand = new Hand(e, hasMouse: true);
            var things = VirtualPointer.FindTargets(board).ConvertAll(static target => target.Thing);
            var ways = things.FindAll(static thing => thing.Parent!.Name == "Ways" && thing.Get<Button>() is not null);
            // What belongs to the mouse view is no piece of the puzzle.
            var pieces = things.FindAll(static thing => thing.GetAbove<LittleGameMouseOperView>() is null);
            Assert.NotEmpty(ways);
            foreach (var way in ways)
            {
                // Three pieces are enough for each way out, along with the other ways.
                foreach (var thing in pieces.Take(3).Concat(ways).Where(thing => thing != way))
                {
                    // Pulled both from the way and onto it, since neither a press that ends
                    // elsewhere nor one that began elsewhere may count as a click.
                    hand.Drag(way, thing);
                    hand.Drag(thing, way);
                    Assert.False(HelpPanel.IsShown || CommonlyUseExitView.Instance!.IsOpening, $"{way.Name} and {thing.Path}");
                }
            }
        });
        Assert.True(boards.Count >= 7, string.Join(", ", boards));
    }

    [Fact]
    public void BackFromThePrintsOnlyLeadsToTheFrames()
    {
        using var e = Open(12003200, out _);
        StripPuzzleTests.Settle(e);
        e.Press("e").RunSeconds(0.6);
        var game = Scene.FindComponent<FingerprintInvestigationGame>()!;
        // Makes sure that the prints are open, or the step back would prove nothing.
        Assert.Equal(FingerprintInvestigationGame.InputType.OnPrintViewSelect, game.CurInputType);

        e.Press("escape").RunSeconds(0.6);

        Assert.Equal(FingerprintInvestigationGame.InputType.OnVerifyViewSelect, game.CurInputType);
        Assert.False(CommonlyUseExitView.Instance is { IsOpening: true });
    }

    /// <summary>
    /// A page that wants an answer, like anything on top that is not a page, gives null.
    /// </summary>
    private static SceneObject? TopPage => InputControl.Top?.Owner is Page { WantsAnswer: false, Object: var page } ? page : null;

    private static IEnumerable<Way> WaysBack(HeadlessSession e)
    {
        // One pad serves for as long as the ways are in use, as the press holds on to it.
        var pad = e.Pad();
        yield return new("Esc", () => Press(e, () => e.Keys.Hold("escape"), () => e.Keys.Release("escape"), Screen.Size / 2));
        yield return new("B", () => Press(e, () => pad.Hold("B"), () => pad.Release("B"), Screen.Size / 2));
        yield return new("right button", () => Press(e, () => e.Mouse.Down(1), () => e.Mouse.Up(1), Screen.Size / 2));
    }

    // In a corner, and on what leads out of the board.
    private static IEnumerable<Way> ClicksBeside(HeadlessSession e)
    {
        const float Edge = 12;
        // The press starts 21 from the right and lower edges and drifts 8 to the right, so it ends
        // 13 from the edge and stays on the screen.
        yield return new("click in the corner", () => Press(e, () => e.Mouse.Down(), () => e.Mouse.Up(), Screen.Size - new Vector2(Edge + FramesOfAPress)));
        // The key is looked up when the press happens, not when the way is made, as the board may
        // be another one by then.
        yield return new("click on the strip", () => Press(e, () => e.Mouse.Down(), () => e.Mouse.Up(), Hand.PlaceOf(new Hand(e, hasMouse: true).Board.AllBelow<StripKey>()[^1].Object)));
    }

    // As hands do: it lasts, and the mouse moves meanwhile.
    private static void Press(HeadlessSession e, Action down, Action up, Vector2 place)
    {
        e.Mouse.MoveTo(place.X, place.Y);
        // The pointer rests for two frames first, so that the press meets what lies under its new
        // place.
        e.Run(2);
        down();
        for (var frame = 0; frame < FramesOfAPress; frame++)
        {
            e.Mouse.MoveTo(place.X + frame, place.Y);
            e.Run(1);
        }
        up();
        e.RunSeconds(0.6);
    }

    /// <summary>Opens all puzzles of that kind, one after the other, and leaves them again.</summary>
    internal static void VisitEach<T>(Action<HeadlessSession, SceneObject> visit)
        where T : class
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        // Looks into the template without opening the puzzle. The list is made up front, so that
        // playing cannot disturb the search.
        foreach (var row in DataConfigContainer.Tables.LittleGame.Where(static row => Resources.Load<Template>(LittleGameConfig.TemplateOf(row))!.Peek<T>() is not null).ToList())
        {
            var solution = Solution.Of(row.ID);
            // The solution is prepared before the puzzle begins.
            solution.Prepare();
            Begin(e, solution);
            visit(e, new Hand(e, hasMouse: true).Board);
            Leave(e);
            e.Settle();
        }
    }

    private sealed record Way(string Name, Action Press);
}
