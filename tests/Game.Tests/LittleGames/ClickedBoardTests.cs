/*
 * Checks that boards made for sliding or stepping also answer to plain clicks: on a piece and then
 * a place, on a step to take it back, and twice in a row. The boards table gives each sliding
 * board a way to open it, a piece, a place it can reach and one it can't, and the theories run
 * over its names. Find turns such a row into a piece and a goal on the screen, and Click presses
 * slowly and then waits out the movement. Look describes the board by what it shows, not by where
 * things are, so sliding is judged by positions instead.
 */
using Duskwharf.Tests.Machinery;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>What anybody tries first with a mouse on a board where something slides, or is set step by step.</summary>
public sealed class ClickedBoardTests
{
    /// <summary>
    /// Seconds: how long a calm click holds the button, and how long to wait until whatever it set
    /// going has ended.
    /// </summary>
    private const double CalmClick = 0.35, LongestMove = 3;
    private const int Brass = 12004000, BrassIsOpen = 12004022;

    // What moves, a free place to which it can go straight, and one to which it can't: in pixels from its middle, or by name.
    private static readonly Dictionary<string, (Func<HeadlessSession> Open, string Piece, object Free, object Refused)> boards = new()
    {
        ["latches"] = (() => OpenPuzzle(12002100), "Latches/Target0", new Vector2(212, 0), new Vector2(106, -106)),
        ["cabinet"] = (() => OpenPuzzle(12002200), "Boxes/Box1", new Vector2(0, 165), new Vector2(-220, 165)),
        ["filing terminal"] = (OpenTerminal, "Grid/Block1", new Vector2(-48, -144), new Vector2(-240, 240)),
        ["rails in a head"] = (() => OpenPuzzle(Brass, EventState.state2), "Rails/Key", "Stops/K", "Stops/G"),
        ["mirror clamp"] = (() => OpenPuzzle(12004100), "Middle/Pin", "Inner/Track/Rim", "Frame/Track/Exit"),
        ["crane's program"] = (OpenProgram, "Connectors/Lower", "Sockets/Row7/Gap", "Sockets/Row2/Gap"),
        ["painters' platforms"] = (OpenPlatforms, "Platforms/P1", "Nodes/3", "Nodes/7"),
    };

    public static TheoryData<string> Boards => [.. boards.Keys];

    [Theory]
    [MemberData(nameof(Boards))]
    public void AClickOnAFreePlaceIsThePushTowardsIt(string board)
    {
        var (open, name, free, _) = boards[board];
        using var e = open();
        var (piece, goal) = Find(name, free);
        // Measured before the clicks. The goal is fixed on the screen by then too, so a goal given
        // as an offset does not wander along with the piece.
        var away = Vector2.Distance(Hand.PlaceOf(piece), goal);
        Click(e, Hand.PlaceOf(piece));
        Click(e, goal);
        // It need not arrive, but it must come at least 40 pixels nearer. A goal 212 pixels away,
        // as for the latches, leaves at most 172.
        Assert.InRange(Vector2.Distance(Hand.PlaceOf(piece), goal), 0, away - 40);
    }

    [Theory]
    [MemberData(nameof(Boards))]
    public void WhereItCannotGoTheClickIsRefused(string board)
    {
        var (open, name, _, refused) = boards[board];
        using var e = open();
        var (piece, goal) = Find(name, refused);
        Click(e, Hand.PlaceOf(piece));
        // Taken after the first click, so that neither a shift nor a sound from choosing the piece
        // is blamed on the refused move.
        var (place, heard) = (piece.Position, e.Sounds.Count);
        Click(e, goal);
        Assert.Equal(place, piece.Position);
        Assert.Contains("ui_refuse", e.Sounds.Skip(heard).Select(static sound => sound.Name));
    }

    [Theory]
    [InlineData(12001700)]
    [InlineData(12005300)]
    public void APieceTurnsWithThoseAroundTheAxleNextToTheClick(int puzzle)
    {
        using var e = OpenPuzzle(puzzle);
        // The neighbour's position is read as a value before the turn, because afterwards the
        // neighbour itself may have moved away. The corner piece has to end up there.
        var (corner, beside) = (Need("Block33"), Need("Block23").Position);
        Click(e, Hand.PlaceOf(corner));
        Assert.InRange(Vector3.Distance(beside, corner.Position), 0, 0.1f);
    }

    /// <summary>By a click on the step before it, or on what was done last.</summary>
    [Theory]
    [InlineData(12000400, "Cup9", "Cup9")]
    [InlineData(12002000, "Node3", "Node3")]
    [InlineData(12003000, "Node00", "Node01")]
    [InlineData(12003200, "Frames/Bet", "Frames/Bet")]
    [InlineData(Brass, "Plates/Fish", "Plates/Fish")]
    public void TheLastStepIsTakenBackByAClick(int puzzle, string step, string back)
    {
        using var e = OpenPuzzle(puzzle, EventState.state1);

        // What is chosen may look so from the first click on.
        StepAndBack();
        // Returns the look from before this second round, when anything that the first click
        // lights up for good is already lit.
        var before = StepAndBack();
        Assert.Equal(before, Look());

        // Does the step and undoes it, and gives back the look from before. It also insists that
        // the step changed something, or else a board that ignores clicks would pass.
        HashSet<string> StepAndBack()
        {
            var now = Look();
            Click(e, Hand.PlaceOf(Need(step)));
            Assert.NotEqual(now, Look());
            Click(e, Hand.PlaceOf(Need(back)));
            return now;
        }
    }

    /// <summary>Neither does the second click take back what the first has done, nor does it hit what has come to light behind it.</summary>
    [Theory]
    [InlineData(12004400, "Plugs/Star")]
    [InlineData(12000400, "Cup9")]
    [InlineData(12002000, "Node3")]
    [InlineData(Brass, "Plates/Fish")]
    public void ADoubleClickCountsOnce(int puzzle, string piece)
    {
        Assert.Equal(LookAfter(1), LookAfter(2));

        // Each count of clicks gets its own session, so both start from the same board, and the
        // looks are compared only after the long wait.
        HashSet<string> LookAfter(int clicks)
        {
            using var e = OpenPuzzle(puzzle, EventState.state1);
            e.Mouse.MoveTo(Hand.PlaceOf(Need(piece)));
            // Held for 0.1 seconds with 0.1 between, so the second press begins 0.2 seconds after
            // the first. Click would be too slow for this, as it waits three seconds after letting
            // go.
            for (; clicks > 0; clicks--)
            {
                e.Mouse.Down();
                e.RunSeconds(0.1);
                e.Mouse.Up();
                e.RunSeconds(0.1);
            }
            e.RunSeconds(LongestMove);
            return Look();
        }
    }

    /// <summary>
    /// A set of the paths of all enabled drawables with their sprite names. Order plays no part,
    /// and a piece that merely moves without changing its sprite gives the same set.
    /// </summary>
    private static HashSet<string> Look() => [.. Scene.FindAny("LittleGames")!.AllBelow<Drawable>(enabledOnly: true).Select(static part =>
        $"{part.Object.Path} {(part as Image)?.ShownSprite?.Name}{(part as SpriteRenderer)?.Sprite?.Name}")];

    /// <summary>
    /// A vector counts from the piece's present middle, and anything else is taken as the name of
    /// an object whose middle is the goal.
    /// </summary>
    private static (SceneObject Piece, Vector2 Goal) Find(string piece, object place) =>
        (Need(piece), place is Vector2 aside ? Hand.PlaceOf(Need(piece)) + aside : Hand.PlaceOf(Need((string)place)));

    private static void Click(HeadlessSession e, Vector2 place)
    {
        e.Mouse.MoveTo(place);
        e.Run(2);
        e.Mouse.Down();
        e.RunSeconds(CalmClick);
        e.Mouse.Up();
        e.RunSeconds(LongestMove);
    }

    /// <summary>
    /// The state of the brass hand is set for each puzzle, before opening, so that the board finds
    /// it when it starts. Lines are read three times with pauses, since more may come up after the
    /// first are gone.
    /// </summary>
    private static HeadlessSession OpenPuzzle(int puzzle, EventState brass = EventState.Unknown)
    {
        var e = Start(Controls.Mouse).In(MailQuay);
        EventModel.Instance.SetEventState(BrassIsOpen, brass);
        LittleGameManager.Instance.OpenGame(puzzle);
        for (var lines = 0; lines < 3; lines++)
            e.ReadLines().RunSeconds(2);
        return e;
    }

    private static HeadlessSession OpenTerminal()
    {
        var e = OpenPuzzle(12000600);
        // Two screens come before the grid, and a click on the same spot gets past each of them.
        for (var screens = 0; screens < 2; screens++)
            Click(e, new(960, 800));
        return e;
    }

    private static HeadlessSession OpenProgram()
    {
        const int BoxesAreSorted = 100429;
        // This board stands in a machine hall and not among the little games, so it is reached by
        // walking up to it once the event it waits for has been pushed and has settled.
        var e = MachineHall.Enter("machines/crane/crane").By(Controls.Mouse);
        e.Push(BoxesAreSorted).Settle();
        e.At(12.2f).Do("Operate the program").RunSeconds(1);
        return e;
    }

    private static HeadlessSession OpenPlatforms()
    {
        const int Power = 11155030;
        var e = MachineHall.Enter("machines/platforms/platforms", level: OutsideTheLight).By(Controls.Mouse);
        // The power has to be on before she steps up to operate the platforms.
        e.Tell(Power, EventState.Activity);
        e.At(7.6f).Do("Operate").RunSeconds(2.5);
        return e;
    }
}
