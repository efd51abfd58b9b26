/*
 * Opens puzzles in a headless session, presses the mouse on their boards and compares where the
 * led thing or the control ends up. Press is the common gesture: it moves the pointer, holds the
 * button for a given time and may pull before it lets go. Quick and Calm are two short holds that
 * both have to count as a single step. Where Press is used, Settle comes first, so that opening
 * talk and movement are over when positions are read.
 */
using Duskwharf.Tests.LittleGames.Solutions;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Where arrows lead something over a board, a press on the board leads it there as well, and no press is two.</summary>
public sealed class SteeredBoardTests : PuzzleTests
{
    private const int SecondCircuit = 12000200, Solved = 12000220;
    private const double Quick = 0.1, Calm = 0.35;
    /// <summary>
    /// Step is how far the spark goes in world units for one step, so four steps are 4.8.
    /// </summary>
    private const float Tolerance = 0.01f, Step = 1.2f;

    [Fact]
    public void APressOnTheBoardLeadsThere()
    {
        const int Clicks = 9;
        const float Away = 1.2f;
        var boards = new Dictionary<string, int>();
        BackPuzzleTests.VisitEach<ArrowKeys>((e, puzzle) =>
        {
            StripPuzzleTests.Settle(e);
            var board = puzzle.GetBelow<ArrowKeys>()!.Board!;
            boards[puzzle.Name] = Enum.GetValues<Direction>().Count(way =>
            {
                // A board may turn, and takes the place along.
                var place = board.Object.ToLocal(board.Led!.Position.XY + Away * way.ToVector());
                // Success is a quarter of the way, not arrival: from 1.2 away the thing has to
                // come within 0.9, in nine clicks at most.
                var near = Distance() - Away / 4;
                for (var i = 0; i < Clicks && Distance() > near; i++)
                    Press(e, Hand.Shown!.ToScreen(board.Object.ToWorld(place)), Calm);
                return Distance() <= near;

                float Distance() => Vector2.Distance(board.Led.Position.XY, board.Object.ToWorld(place));
            });
        });
        // One working direction is enough for a board, but at least three boards must have been
        // visited, or an empty visit would pass.
        Assert.True(boards.Count >= 3 && !boards.ContainsValue(0), string.Join(", ", boards));
    }

    /// <summary>
    /// Held for 1.5 s the arrow repeats and gives four steps, 4 * 1.2 = 4.8. The second press aims
    /// at the starting height for as long, and must stop there and not run past it.
    /// </summary>
    [Theory]
    [InlineData(Quick, 1)]
    [InlineData(Calm, 1)]
    [InlineData(1.5, 4)]
    public void OnePressIsOneStepUnlessItIsHeld(double seconds, int steps)
    {
        using var e = Open(SecondCircuit, out _, controls: Controls.Mouse);
        StripPuzzleTests.Settle(e);
        var arrows = new Hand(e, hasMouse: true).Board.GetBelow<ArrowKeys>()!;
        var (spark, start) = (arrows.Board!.Led!, arrows.Board.Led!.Position.Y);
        Press(e, Hand.PlaceOf(arrows.Up.Object), seconds);
        Assert.Equal(start + steps * Step, spark.Position.Y, Tolerance);
        Press(e, Hand.Shown!.ToScreen(spark.Position.XY with { Y = start }), seconds);
        Assert.Equal(start, spark.Position.Y, Tolerance);
    }

    [Fact]
    public void ACalmPressIsOneStepAlsoIfTheWayThereTurnsByIt()
    {
        using var e = Open(SecondCircuit, out _, controls: Controls.Mouse);
        StripPuzzleTests.Settle(e);
        var spark = new Hand(e, hasMouse: true).Board.GetBelow<ArrowKeys>()!.Board!.Led!;
        var above = spark.Position.XY + new Vector2(0, Step);
        // The place is 3 steps aside and 3.95 up, so up is the longer way. After one step 2.95 are
        // left upwards and aside is longer; the same press must not take that second step.
        Press(e, Hand.Shown!.ToScreen(spark.Position.XY + new Vector2(3, 3.95f) * Step), Calm);
        Assert.Equal(0, Vector2.Distance(above, spark.Position.XY), Tolerance);
    }

    [Fact]
    public void AfterACircuitComesTheNextAndTheLastOnePays()
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        var first = Resources.Load<Template>("puzzles/circuit_route/board")!.Peek<WayGroupConfig>()!.Object.Parent!;
        // The clone goes into the template before the puzzle begins, so that the board is built
        // with a second circuit.
        Templates.Clone(first, first.Parent).Name = "2";
        var solution = Solution.Of(SecondCircuit);
        Begin(e, solution);
        for (var circuit = 1; circuit <= 2; circuit++)
        {
            // Before a circuit is played nothing has been paid yet, and the pointer belongs to the
            // circuit of that number.
            Assert.Equal((0, $"{circuit}"), (Triggers(Solved), Scene.FindComponent<CircuitMyPointer>()!.Object.Parent!.Name));
            solution.Play(new Hand(e, hasMouse: true));
            e.RunSeconds(3);
        }
        e.ReadLines().Settle();
        Assert.Equal(1, Triggers(Solved));
    }

    /// <summary>Whatever stands at one of several marks goes to the one that is clicked, and to where it is pulled.</summary>
    [Fact]
    public void AControlGoesToTheMarkThatIsMeant()
    {
        var controls = 0;
        BackPuzzleTests.VisitEach<StopControl>((e, puzzle) =>
        {
            // The chips are put in.
            e.RunSeconds(3);
            StripPuzzleTests.Settle(e);
            foreach (var control in puzzle.AllBelow<StopControl>())
            {
                controls++;
                var middle = control.Object.ToWorld(Vector2.Zero);
                // Going down from the last stop leaves the control at 0, so the pull to the last
                // stop that follows has to move it.
                for (var stop = control.Stops - 1; stop >= 0; stop--)
                {
                    Press(e, Mark(stop), Quick);
                    Assert.Equal((control.Object.Path, stop), (control.Object.Path, control.Stop));
                }
                foreach (var stop in (int[])[control.Stops - 1, 0])
                {
                    // Lerp with 2 ends as far beyond the mark as the mark is from the middle; a
                    // pull that overshoots must still end in that stop.
                    Press(e, middle, Quick, to: Vector2.Lerp(middle, Mark(stop), 2));
                    Assert.Equal((control.Object.Path, stop), (control.Object.Path, control.Stop));
                }

                Vector2 Mark(int stop) => control.Object.ToWorld(control.PlaceOf(stop));
            }
        });
        // Guards against a visit that finds hardly any controls and so checks next to nothing.
        Assert.True(controls >= 20, $"{controls}");
    }

    /// <summary>
    /// The two frames before the button goes down let the game see the pointer at its new place,
    /// and the 0.6 s at the end let the movement finish before anything is measured.
    /// </summary>
    private static void Press(HeadlessSession e, Vector2 place, double seconds, Vector2? to = null)
    {
        e.Mouse.MoveTo(place.X, place.Y);
        e.Run(2);
        e.Mouse.Down();
        e.RunSeconds(seconds);
        if (to is { } end)
            e.Mouse.MoveTo(end.X, end.Y);
        e.Run(2);
        e.Mouse.Up();
        e.RunSeconds(0.6);
    }
}
