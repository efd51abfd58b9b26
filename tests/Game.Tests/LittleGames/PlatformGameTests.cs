/*
 * Tests the jump-and-run game in a bare session, with floors, walls, platforms and guns built from
 * small pieces of markup. xUnit makes a new instance for each case, so the constructor lays a
 * fresh floor and switches the input to this game, and Dispose ends the session. Stand puts the
 * figure into the scene and returns its PlayerStateListener, whose state, speed and position the
 * tests then follow frame by frame. Sizes and places are chosen so that the expected numbers can
 * be worked out from them.
 */
using static Duskwharf.PlayerStateController;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class PlatformGameTests : IDisposable
{
    /// <summary>
    /// The body's shape is raised by half its height, so the figure's position is at its feet. The
    /// area at its sides is 0.6 wide against 0.5 for the body and so reaches 0.05 beyond it on
    /// either side.
    /// </summary>
    private const string Figure = """
        <object name="Figure" tag="PlatformGamePlayer">
         <Body/><BoxShape size="0.5 0.9" offset="0 0.45" friction="0"/><PlayerStateController/><PlayerStateListener/><PlatformGameManager gamePlayer="."/>
         <object name="Head" tag="PlatformGamePlayer" pos="0 0.9"><BoxShape size="0.3 0.1" friction="0"/></object>
         <object name="Sides" tag="PlatformGamePlayer" pos="0 0.5"><BoxShape area="true" size="0.6 0.4"/></object>
        </object>
        """;

    private readonly HeadlessSession e = Bare();

    public PlatformGameTests()
    {
        // One unit thick with its middle at -0.5, so its top is at height 0 and a standing figure
        // has a Y of about 0.
        e.Make("""<object name="Floor" pos="0 -0.5"><BoxShape size="40 1"/></object>""");
        InputControl.ChangePlatformGameInputEx();
    }

    public void Dispose() => e.Dispose();

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 1.5f)]
    public void AJumpIsOfOneHeightAndGoesOverAWallOnlyFromItsTop(bool isAtWall, float speedAfterwards)
    {
        // The wall reaches from 0.28 to the right and up to 0.8. The body's edge is at 0.25, so
        // the figure can run only 0.03 before it is stopped, while a jump of 1.1 lifts it above
        // the top.
        if (isAtWall)
            e.Make("""<object name="Wall" tag="PlatformFlankWall" pos="0.78 0.4"><BoxShape size="1 0.8"/></object>""");
        var figure = Stand();
        e.Keys.Hold("right");
        e.Run(6);
        var start = figure.Object.Position;
        e.Keys.Press("up");
        e.RunUntil(() => figure.CurrentState == State.Jumping);
        // Falling begins at the highest point, so height and speed are both taken there.
        e.RunUntil(() => figure.CurrentState == State.Falling);
        Assert.Equal(start.Y + 1.1f, figure.Object.Position.Y, 0.03f);
        Assert.Equal(speedAfterwards, figure.RigidBody.Velocity.X, 0.1f);
        Assert.Equal(isAtWall, figure.Object.Position.X - start.X < 0.1f);
    }

    [Fact]
    public void NobodyJumpsAgainBeforeHeHasLanded()
    {
        // Its underside is at 1.5 and the head reaches 0.95, so a jump is cut short after about
        // 0.55. Bumping into it must not count as landing.
        e.Make("""<object name="Ceiling" pos="0 2"><BoxShape size="9 1"/></object>""");
        var figure = Stand();
        var jumps = 0;
        for (var frame = 0; frame < 240; frame++)
        {
            var before = figure.CurrentState;
            e.Keys.Press("up");
            e.Step();
            Assert.True(figure.CurrentState is State.Jumping or State.Falling || figure.Object.Position.Y < 0.05f, "It stands in the air.");
            jumps += before != State.Jumping && figure.CurrentState == State.Jumping ? 1 : 0;
        }
        // The lower bound shows that the figure does jump again after landing, the upper one that
        // it does not do so in the air.
        Assert.InRange(jumps, 4, 12);
    }

    /// <summary>
    /// A pointer 0.2 away is too near to run to, one 0.3 away is not. In the last case mouse and
    /// key disagree, and left is taken.
    /// </summary>
    [Theory]
    [InlineData(0.2f, "", State.Idle)]
    [InlineData(0.3f, "", State.RightMove)]
    [InlineData(-0.3f, "right", State.LeftMove)]
    public void ItRunsToWhereTheMouseIsHeldAndLeftWins(float pointedAt, string key, State expected)
    {
        var camera = e.Make("""<object name="Camera"><Camera/></object>""").Need<Camera>();
        var figure = Stand();
        figure.Object.Need<PlayerStateController>().TargetCamera = camera;
        e.Mouse.MoveTo(camera.ToScreen(figure.Object.Position.XY + new Vector2(pointedAt, 1)));
        e.Mouse.Down();
        if (key != "")
            e.Keys.Hold(key);
        e.Step();
        Assert.Equal(expected, figure.CurrentState);
    }

    [Fact]
    public void APlatformGoesToAndFroAndTakesItsRiderAlong()
    {
        var platform = e.Make("""
            <object name="Platform" pos="0 0.5"><MoveablePlatform movePathList="0 0.5, 2 0.5, 2 1.5" velocity="2"/><Body kind="Kinematic"/><BoxShape size="2 0.4"/></object>
            """);
        // The platform's top is at 0.7, so the figure drops a tenth onto it. It becomes the
        // platform's child, which is how it is carried along.
        var figure = Stand(0.8f);
        Assert.Equal(platform, figure.Object.Parent);
        var (offset, corners) = (figure.Object.Position.X - platform.Position.X, new List<Vector2>());
        for (var frame = 0; frame < 400; frame++)
        {
            e.Step();
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0.5f), new(2, 0.5f), new(2, 1.5f)])
            {
                // The comparison is exact, so the platform has to stop right on a corner for a
                // frame and not overshoot it. Frames spent waiting on the same corner are counted
                // once.
                if (platform.Position.XY == corner && (corners is [] || corners[^1] != corner))
                    corners.Add(corner);
            }
        }
        // The platform had already left its first corner while the figure was landing, so the list
        // begins with the second. After the last corner it goes back the way it came and does not
        // cut across to the first.
        Assert.Equal([new(2, 0.5f), new(2, 1.5f), new(2, 0.5f), new(0, 0.5f), new(2, 0.5f)], corners.Take(5));
        Assert.Equal(offset, figure.Object.Position.X - platform.Position.X, 0.05f);

        e.Keys.Hold("left");
        e.RunUntil(() => figure.MoveSpeed > figure.OriginMoveSpeed);
        Assert.Equal(figure.OriginMoveSpeed + 1, figure.MoveSpeed);
        // Destroying a parent would take its children along, so the rider must be let go first.
        platform.Destroy();
        e.Run(2);
        Assert.True(figure.Exists);
    }

    [Fact]
    public void OneExplosionSetsOffTheNextAndEachPlatformComesBack()
    {
        // The boilers stand 2 apart and their areas are 2.2 wide, so neighbours overlap by 0.2 and
        // one can set off the next. The figure at 0 touches only the first area, which ends at
        // 1.1.
        var row = Enumerable.Range(0, 3).Select(i => e.Make($"""
            <object name="Boiler{i}" tag="PlatformExplodeTrigger" pos="{2 * i} 0.5">
             <ExplodePlatform platformObject="Solid" platformSpriteRender="Solid"/><Body kind="Static"/><BoxShape area="true" size="2.2 1.2"/>
             <object name="Solid"><SpriteRenderer sprite="puzzles/plumb_line/boiler" size="2 1"/><BoxShape size="2 1"/></object>
            </object>
            """).Need<ExplodePlatform>()).ToList();
        e.Run(4);
        Stand(1.02f);
        var began = Clock.Now;
        var (gone, back) = (new double[3], new double[3]);
        for (var frame = 0; frame < 300; frame++)
        {
            var before = row.ConvertAll(one => one.IsExploded);
            e.Step();
            for (var i = 0; i < 3; i++)
            {
                // A boiler that was exploded before the step can only have come back in it, and
                // the other way round. Zero means not yet recorded, so only the first change of
                // either kind is kept.
                var times = before[i] ? back : gone;
                if (before[i] != row[i].IsExploded && times[i] == 0)
                    times[i] = Clock.Now - began;
            }
        }
        Assert.Equal(0.5, gone[1] - gone[0], 0.05);
        Assert.Equal(0.5, gone[2] - gone[1], 0.05);
        Assert.All(gone.Zip(back), one => Assert.Equal(2, one.Second - one.First, 0.05));
    }

    [Fact]
    public void ALaserEndsAtWhateverItMeets()
    {
        var figure = Stand();
        var hits = 0;
        // The manager comes into the scene with the figure, so this has to follow Stand.
        PlatformGameManager.Instance!.OnPlayerLost += () => hits++;
        var gun = e.Make("""
            <object name="Gun" pos="4 0.1"><LaserPlatform laserTemplate="puzzles/plumb_line/beam" shootDirections="Left"/><SpriteRenderer sprite="puzzles/plumb_line/gun"/></object>
            """);
        var began = Clock.Now;
        e.RunUntil(() => gun.GetBelow<Laser>() is not null);
        Assert.Equal(4.5, Clock.Now - began, 0.05);
        e.RunUntil(() => hits > 0);
        e.Step();
        Assert.Null(gun.GetBelow<Laser>());

        // Stands between the gun at 4 and the figure at 0. The next beam must end here, which
        // leaves the count of hits at one.
        e.Make("""<object name="Wall" pos="2 1"><BoxShape size="0.2 2"/></object>""");
        e.RunUntil(() => gun.GetBelow<Laser>() is not null);
        e.RunUntil(() => gun.GetBelow<Laser>() is null);
        Assert.Equal(1, hits);
        Assert.True(figure.Exists);
    }

    /// <summary>
    /// The figure starts a little above its ground and is given 0.3 seconds to land, so tests begin
    /// with it standing. For a platform the height must lie just above its top.
    /// </summary>
    private PlayerStateListener Stand(float height = 0.02f)
    {
        var figure = e.Make(Figure);
        figure.Position = new(0, height, 0);
        e.RunSeconds(0.3);
        return figure.Need<PlayerStateListener>();
    }
}
