/*
 * Moves three hanging platforms from their console and checks where they hang, that she can jump
 * along them, and what a reload keeps. Most tests enter a bare level through Enter, open and work
 * the console with Work, and cross with Jump; two play in the town's own level instead. The event
 * Power must be active before the console can be worked. Results are read from the archive through
 * Places, and from the manager, which knows the platform she stands on. The last test needs no
 * session and checks the jump's arc by itself.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class PlatformTests : IDisposable
{
    private const string Machine = "machines/platforms/platforms";
    private const int Power = 11155030, Refused = 11155010;
    private const float Console = 7.6f, Ladder = 10.2f;

    /// <summary>
    /// Middle, height and width: it reaches from 9.3 to 14.2, so the top of the ladder at 10.2 lies
    /// on it.
    /// </summary>
    private static readonly (double, double, double) roof = (11.75, 4.2, 4.9);

    /// <summary>
    /// Shared by the two sessions of a reload test, so that the second finds the save of the first.
    /// xUnit makes a new instance for each test case, so no save passes from one case to another.
    /// </summary>
    private readonly TempFolder data = new();

    private static RepairPlatformManager Manager => RepairPlatformManager.Instance!;

    /// <summary>
    /// One entry for each platform, in the archive's order: the last character of its node's ID,
    /// then + when it hangs high and - when it does not. A platform lowered at a node ending in 2
    /// reads "2-".
    /// </summary>
    private static string Places => string.Join(' ', PlayerSys.Instance.Archive!.RepairPlatformArchiveData!.LevelList[0].PlatformList.Select(platform => $"{platform.CurFittedNodeID[^1]}{(platform.IsOnHighPosition ? '+' : '-')}"));

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    public void SheMovesThePlatformsIntoARowAndJumpsAlongThem(Controls controls)
    {
        using var e = Enter().By(controls);
        e.At(Console).Do("Operate");
        // Without power the console answers with the refusal, once, and no game begins.
        Assert.Equal((1, false), (Triggers(Refused), Manager.IsGamePlaying));
        e.Settle();
        e.Tell(Power, EventState.Activity);

        // The first comes down, the second up to the upper track, and the third beside the roof.
        Work(e, "e", "f", "up", "e", "f", "left", "e", "escape");
        Assert.Equal("1- 2- 3-", Places);

        e.Settle().At(Ladder).Press("e").RunSeconds(6);
        Assert.Equal(4.2f, Ida.GetPosition().Y, 0.02f);
        foreach (var platform in (string[])["P3", "P2", "P1"])
        {
            Jump(e, "left");
            // The height is the same on all three, so only the area tells which platform she has
            // landed on.
            Assert.Equal(Need("Platforms/" + platform + "/Deck").Need<JumpDownArea>(), Manager.RoleStandingJumpDownArea);
            Assert.Equal(4.2f, Ida.GetPosition().Y, 0.02f);
        }
    }

    [Fact]
    public void TheConsoleNoLongerAsksForWhatTheDynamoHas()
    {
        const int Gear = 11155043, Lever = 11155042;
        using var e = Enter();
        foreach (var (lever, line) in new[] { (EventState.state1, "A note says"), (EventState.state0, "The dynamo has its gear") })
        {
            // The gear's event is active in both passes, so the lever's state alone decides which
            // line is shown.
            e.Tell(Gear, EventState.Activity);
            e.Tell(Lever, lever);
            e.At(Console).Do("Operate").RunSeconds(0.5);
            Assert.Contains(Shown<Text>(), text => text.Content.Contains(line, StringComparison.Ordinal));
            e.Settle().RunSeconds(8);
        }
    }

    [Theory]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void ThePanelCanBeWorkedByAPointerAlone(Controls controls)
    {
        using var e = Enter().By(controls);
        e.Tell(Power, EventState.Activity);
        Work(e);
        // Moving, pressing and releasing each get a frame of their own. The six frames afterwards
        // let a move begin, so that the wait does not end at once on a flag that is still set from
        // before the click. The offset aside is measured from the middle of the part.
        void Click(string part, float aside = 0)
        {
            e.Mouse.MoveTo(Need("OperatingFloor(Clone)/Panel/" + part).Rect.Bounds.Center + new Vector2(aside, 0));
            e.Step();
            e.Mouse.Down();
            e.Step();
            e.Mouse.Up();
            e.Run(6);
            e.RunUntil(() => Manager.IsCanControl, maxFrames: 600);
        }
        Click("P3");
        Click("P3");
        Click("Stick", aside: -35);
        Click("P1");
        Click("Confirm");
        // They begin as "1+ 6+ 4+". The first has only come down, the second was not touched, and
        // the third went from 4 to 3 and came down.
        Assert.Equal("1- 6+ 3-", Places);
    }

    /// <summary>In its own level, under its own roofs and prompts: there and back.</summary>
    [Theory]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Buttons)]
    public void APointerAloneTakesHerAlongThem(Controls controls)
    {
        using var e = Start(controls).In(OutsideTheLight);
        e.Tell(Power, EventState.Activity);
        e.WalkTo(Console).Do("Operate").RunUntil(() => Manager.IsCanControl, maxFrames: 600);

        // By the wheels: the first comes down, the second up to the upper track and down, the third beside the roof and down.
        foreach (var (platform, way) in (List<(string, Vector2)>)[("P1", default), ("P2", new(0, 60)), ("P2", default), ("P3", new(-60, 0)), ("P3", default)])
        {
            // Worked out again for each step, since a platform that has moved has taken its wheel
            // along. A zero way means pressing and releasing on the spot, which brings the
            // platform down; the others drag it up or to the left.
            var wheel = Camera.Main!.ToScreen(Need($"PaintersPlatforms/Platforms/{platform}/Axle").Position);
            e.Mouse.MoveTo(wheel);
            e.Run(2);
            e.Mouse.Down();
            e.Run(2);
            e.Mouse.MoveTo(wheel + way);
            e.Run(2);
            e.Mouse.Up();
            e.RunSeconds(0.3);
            e.RunUntil(() => Manager.IsCanControl, maxFrames: 600);
        }
        e.Click(Need("RepairPlatforms/View/Strip/Ways/Leave"));
        e.RunSeconds(0.3);
        Assert.Equal("1- 2- 3-", Places);
        e.Settle().WalkTo(Ladder).Do("Climb up").Settle();
        foreach (var (way, landing) in (List<(string, string)>)
            [("left", "Platforms/P3"), ("left", "Platforms/P2"), ("left", "Platforms/P1"), ("right", "Platforms/P2"), ("right", "Platforms/P3"), ("right", "Roof")])
        {
            // The direction is held only until the prompt offers the jump, so the walk to the edge
            // needs no fixed time.
            e.Hold(way, () => Sleuth.Prompt == "Jump").Do("Jump").RunSeconds(2);
            // GetBelow finds the area whether the landing is a platform or the roof.
            Assert.Equal(Need("PaintersPlatforms/" + landing).GetBelow<JumpDownArea>(), Manager.RoleStandingJumpDownArea);
            Assert.Equal(4.2f, Ida.GetPosition().Y, 0.02f);
        }
        // The null check is there only to put the climb into the same expression, so that IsFree
        // is read after she has come down.
        Assert.True(e.WalkTo(Ladder).Do("Climb down").Settle() is not null && Sleuth.IsFree);
    }

    /// <summary>One of them hangs over the ladder's top, lower than she is tall.</summary>
    [Fact]
    public void BeforeAnyHasBeenMovedSheCanWalkAlongTheRoofAndComeDownAgain()
    {
        using var e = Start().In(OutsideTheLight);
        e.WalkTo(Ladder).Do("Climb up").Settle().WalkTo(13);
        Assert.Equal(4.2f, Ida.GetPosition().Y, 0.02f);
        e.WalkTo(Ladder).Do("Climb down").Settle();
        Assert.Equal(0, Ida.GetPosition().Y, 0.02f);
    }

    [Fact]
    public void AReloadHangsThePlatformsWhereTheyWereAndKnowsWhichNodesAreFree()
    {
        // The first session must have written its save and be closed before the second opens the
        // same folder.
        using (var first = Enter())
        {
            first.Tell(Power, EventState.Activity);
            Work(first, "right", "f", "f", "left", "e", "escape");
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data, OutsideTheLight, roof);
        Assert.Equal("2+ 6+ 3-", Places);
        // The archive could be right while the scene is not, so the positions of the objects are
        // checked as well.
        Assert.Equal((5.8f, 8.3f), (Need("Platforms/P1").Position.X, Need("Platforms/P3").Position.X));

        // The first cannot follow where the third hangs, and the place that it has left is free again.
        Work(e, "right", "left", "escape");
        Assert.Equal("1+ 6+ 3-", Places);
    }

    [Fact]
    public void SavedOnAPlatformSheStandsThereAgainAndJumpsOn()
    {
        using (var first = Enter())
        {
            first.Tell(Power, EventState.Activity);
            Work(first, "e", "f", "up", "e", "f", "left", "e", "escape");
            first.Settle().At(10.2f, 4.2f);
            Jump(first, "left");
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data, OutsideTheLight, roof);
        // Each pass checks first and jumps afterwards, so the first pass tests where the load has
        // put her and the second where the jump took her.
        foreach (var platform in (string[])["P3", "P2"])
        {
            Assert.Equal(Need("Platforms/" + platform + "/Deck").Need<JumpDownArea>(), Manager.RoleStandingJumpDownArea);
            Assert.Equal(4.2f, Ida.GetPosition().Y, 0.02f);
            Jump(e, "left");
        }
    }

    [Fact]
    public void CutOffInMidMoveSheIsFree()
    {
        using var e = Enter();
        e.Tell(Power, EventState.Activity);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved();
        // Without keys this only opens the console. The save was made before, so the places
        // expected below are those from before the move.
        Work(e);
        e.Press("right").RunSeconds(0.4);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.Equal((true, "1+ 6+ 4+"), (Sleuth.IsFree, Places));
    }

    // Edges of 1 to 3 on the right, -3 to -1 on the left, and -0.2 to 0.2 below her.
    [Theory]
    [InlineData(0, 0, 2, 1, 2.5, 5.17, 2, "None")]
    [InlineData(0, 1, -2, 0, -2.5, 2.67, -2, "None")]
    [InlineData(0, 0, 2, 0, 2.5, 3.92, 2, "None")]
    [InlineData(0.7, 0, 1.3, 1, 0.28, 4.9, 1.15, "OverTheEdge")]
    public void SheLeavesTheGroundJustFastEnough(float x, float y, float toX, float toY, float speed, float rise, float landing, string revision)
    {
        // The direction follows from the two x values alone. The second row goes left and
        // therefore gets the edges -3 to -1.
        var (right, onto) = (toX > x, toX > x ? (1f, 3f) : (-3f, -1f));
        var arc = JumpArc.Find(new(x, y), new(toX, toY), (-0.2f, 0.2f), onto, right, headroom: 0.22f);
        // Rounding to two places allows an exact comparison. The third row can be checked by hand:
        // 2 across at 2.5 takes 0.8 seconds, and with a fall of 9.8 the height is 3.92 * 0.8 - 4.9
        // * 0.64 = 0, a landing on the level she left.
        Assert.Equal((speed, rise, landing, revision), (MathF.Round(arc.Velocity.X, 2), MathF.Round(arc.Velocity.Y, 2), MathF.Round(arc.Landing.X, 2), arc.Revision.ToString()));
    }

    /// <summary>
    /// The bare hall takes the number of the real level, and its row in the level table is replaced
    /// for this session.
    /// </summary>
    private HeadlessSession Enter() => MachineHall.Enter(Machine, data, OutsideTheLight, roof);

    /// <summary>
    /// Holds the direction long enough to bring her to the edge, lets go, and only then jumps. The
    /// last two seconds are for the flight and the landing.
    /// </summary>
    private static void Jump(HeadlessSession e, string way)
    {
        e.Keys.Hold(way);
        e.RunSeconds(2.5);
        e.Keys.Release(way);
        e.Press("e").RunSeconds(2);
    }

    /// <summary>
    /// Needs Power to be active, or the game does not begin and she never gets control of it. Each
    /// key waits until the platforms can be moved again; after "escape" that may not happen, so the
    /// end of the game ends the wait too.
    /// </summary>
    private static void Work(HeadlessSession e, params string[] keys)
    {
        e.At(Console).Do("Operate").RunUntil(() => Manager.IsCanControl, maxFrames: 600);
        foreach (var key in keys)
        {
            e.Press(key).RunSeconds(0.2);
            e.RunUntil(() => Manager.IsCanControl || !Manager.IsGamePlaying, maxFrames: 600);
        }
    }
}
