/*
 * Drives puzzle boards with a simulated mouse and compares two ways of moving a thing: pulling it
 * with the button held, and clicking. Holders and Senders pick the boards by the component found
 * on their templates. FirstPull searches a session of its own for a pull that changes something
 * and hands back two thing numbers and the resulting look, which the tests then repeat by clicks
 * in a fresh session. That needs a puzzle to list its things in the same order whenever it opens.
 * Table gives the things their numbers, turns clicks and pulls into mouse moves, and sums up the
 * board as the text that is compared.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Whatever can be pulled can be put by clicks as well, also after its card has been read, and what was clicked can be put back.</summary>
public sealed class CarryPuzzleTests : PuzzleTests
{
    /// <summary>But for the thumbs, where a click on a print lays it at once, in the frame that is chosen, and for the words that have to be found first.</summary>
    public static TheoryData<int> Holders => With(static board => board.Peek<IHolder>() is not (null or FingerprintInvestigationGame or WhiteBoardFinishingClueGame));

    /// <summary>But for the brass hand, whose drawer is shut at first.</summary>
    public static TheoryData<int> Senders => With(static board => board.Peek<IPointerPull>() is not (null or HandmodelItem));

    [Theory]
    [MemberData(nameof(Holders))]
    public void TwoClicksPutWhatAPullPutsAndBackPutsItBack(int puzzle)
    {
        // The search has its own session, closed before the next one opens, so its pulls leave no
        // trace on the board below. What carries over is the two numbers and the look that the
        // pull led to.
        var (first, second, pulled) = FirstPull(puzzle);
        using var e = Open(puzzle, out _, controls: Controls.Mouse);
        var table = new Table(e);
        var before = table.Look();
        // Four ways to let go of what was clicked. Each round must end on the look it began with,
        // because before is taken once, ahead of the loop.
        foreach (var (way, putBack) in new (string, Action)[]
        {
            ("a click on it", () => table.Click(first)),
            ("a click on nothing", table.ClickBeside),
            ("Esc", () => e.Keys.Press("escape")),
            ("the right button", () => table.ClickBeside(button: 1)),
        })
        {
            table.Click(first);
            putBack();
            e.RunSeconds(0.5);
            Assert.False(CommonlyUseExitView.Instance is { IsOpening: true }, $"With something in hand, {way} asks whether to leave.");
            // If the first thing were still in hand, this click would lay it here and change the
            // look, as the two clicks after the loop do.
            table.Click(second);
            Assert.True(table.Look() == before, $"It is still in hand after {way}.");
            // The click on the second thing may have taken that one in hand, so it is let go
            // before the next round starts.
            table.ClickBeside();
        }
        table.Click(first);
        table.Click(second);
        Assert.Equal(pulled, table.Look());
    }

    [Theory]
    [InlineData(12001500)]
    [InlineData(12002300)]
    public void WhatIsPutBackOnTheBarLiesThereAgain(int puzzle)
    {
        var (from, to, _) = FirstPull(puzzle);
        using var e = Open(puzzle, out _, controls: Controls.Mouse);
        var table = new Table(e);
        // The way is measured before anything moves. After the first pull the two things have
        // changed places, so pulling the other one by the opposite way must restore the first
        // look.
        var (before, way) = (table.Look(), table.PlaceOf(to) - table.PlaceOf(from));
        table.Pull(from, way);
        table.Pull(to, -way);
        Assert.Equal(before, table.Look());
        table.Pull(from, way);
        table.Click(to);
        table.Click(from);
        Assert.Equal(before, table.Look());
    }

    [Theory]
    [MemberData(nameof(Senders))]
    public void APullThereIsTheClick(int puzzle)
    {
        // One list for each kind of run, filled in its own session. The look is noted after each
        // thing that has a way, and changes pile up from thing to thing, so a single difference
        // also shows in the later entries.
        var (clicked, pulled) = (new List<string>(), new List<string>());
        foreach (var (looks, isPull) in new[] { (clicked, false), (pulled, true) })
        {
            using var e = Open(puzzle, out _, controls: Controls.Mouse);
            var table = new Table(e);
            for (var thing = 0; thing < table.Count; thing++)
            {
                if (table.WayOf(thing) is not { } way)
                    continue;
                if (isPull)
                    table.Pull(thing, way);
                else
                    table.Click(thing);
                looks.Add(table.Look());
            }
        }
        // Two runs in which nothing ever happened would be equal as well, so at least two
        // different looks are required first.
        Assert.True(clicked.Distinct().Count() > 1);
        Assert.Equal(clicked, pulled);
    }

    private static TheoryData<int> With(Predicate<Template> isMeant)
    {
        // The session stays open while the tables and templates are read, and the IDs are copied
        // out before it closes. Rows without a template drop out.
        using var e = Start().In(MailQuay);
        return [.. DataConfigContainer.Tables.LittleGame.Where(row => Resources.Load<Template>(LittleGameConfig.TemplateOf(row)) is { } board && isMeant(board)).Select(static row => row.ID)];
    }

    /// <summary>The first one that changes something.</summary>
    private static (int From, int To, string Look) FirstPull(int puzzle)
    {
        using var e = Open(puzzle, out _, controls: Controls.Mouse);
        var table = new Table(e);
        var before = table.Look();
        // Goes through the ordered pairs, with three things (0, 1), (0, 2), (1, 0) and so on, and
        // stops at the first pull that changes the look. Pulls without effect need no undoing, as
        // the board still looks as before.
        for (var from = 0; from < table.Count; from++)
        {
            for (var to = 0; to < table.Count; to++)
            {
                if (from == to)
                    continue;
                table.Pull(from, table.PlaceOf(to) - table.PlaceOf(from));
                if (table.Look() is var now && now != before)
                    return (from, to, now);
            }
        }
        throw new InvalidOperationException("Nothing can be pulled.");
    }

    /// <summary>The things of a board, as a hand meets them. They keep their numbers wherever they go.</summary>
    private sealed class Table
    {
        // There no board has anything.
        private static readonly Vector2 beside = new(1900, 1060);

        private readonly HeadlessSession game;
        private readonly SceneObject board;
        private readonly List<SceneObject> things;

        public Table(HeadlessSession game)
        {
            this.game = game;
            StripPuzzleTests.Settle(game);
            board = new Hand(game, hasMouse: true).Board;
            // The list is made once, and a thing's index in it is its number. Rebuilding it after
            // a move could renumber the things and make looks incomparable. Whatever hangs below a
            // LittleGameMouseOperView is left out.
            things = VirtualPointer.FindTargets(board).ConvertAll(static target => target.Thing).FindAll(static thing => thing.GetAbove<LittleGameMouseOperView>() is null);
        }

        public int Count => things.Count;

        public Vector2 PlaceOf(int thing) => Hand.PlaceOf(things[thing]);

        /// <summary>Where its click would send it.</summary>
        public Vector2? WayOf(int thing) => things[thing].GetAbove<IPointerPull>() is { } sent
            ? ((Vector2[])[new(0, 300), new(0, -300), new(300, 0), new(-300, 0)]).Where(sent.GoesWith).Select(static way => (Vector2?)way).FirstOrDefault() : null;

        /// <summary>
        /// One line for each thing with its rounded place, whether it is active, its animator's
        /// position and what it has received, then the texts of the board. Rounding keeps tiny
        /// shifts from counting as a change, and texts under an InquirySystemTip are left out.
        /// </summary>
        public string Look() => string.Join('\n', things.Select((thing, number) => $"{number} at {Hand.PlaceOf(thing):0} {thing.ActiveInScene} {thing.GetBelow<Animator>()?.Object.Position:0} {thing.Get<DragItem>()?.BindData?.Receive?.Name}")
            .Concat(board.AllBelow<Text>().Where(static text => text.Object.GetAbove<InquirySystemTip>() is null).Select(static text => text.Content)));

        public void Click(int thing) => Press(PlaceOf(thing), default);

        public void Pull(int thing, Vector2 way) => Press(PlaceOf(thing), way);

        /// <summary>
        /// Needed besides the one with a parameter, since a method with an optional parameter can't
        /// be passed as a plain Action.
        /// </summary>
        public void ClickBeside() => ClickBeside(0);

        public void ClickBeside(int button) => Press(beside, default, button);

        /// <summary>
        /// A way of zero makes it a click, anything else a pull. If a card is open afterwards it
        /// calls itself to click beside it, but it stops at the question whether to leave, so that
        /// a test can still see that question.
        /// </summary>
        private void Press(Vector2 place, Vector2 way, int button = 0)
        {
            const int Steps = 8;
            game.Mouse.MoveTo(place);
            game.Run(3);
            game.Mouse.Down(button);
            game.Run(6);
            // The way is covered in eight moves with two frames for each, so 300 pixels go in
            // steps of 37.5 and the board sees a movement, not a jump.
            for (var step = 1; step <= Steps && way != default; step++)
            {
                game.Mouse.MoveTo(place + way * step / Steps);
                game.Run(2);
            }
            game.Mouse.Up(button);
            game.RunSeconds(0.6);

            // A card is read, and put away by a click beside it.
            while (IsOpen && !InputControl.IsOnTop(board) && CommonlyUseExitView.Instance is not { IsOpening: true })
                Press(beside, default);
            StripPuzzleTests.Settle(game);
        }
    }
}
