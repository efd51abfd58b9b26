/*
 * Checks the motion of bodies, the solidity of shapes and the queries on them. The constructor
 * lays a floor whose top is at height 0, and Crate puts unit boxes on or above it. StepPhysics
 * then advances the world in frames of one physics step each, 0.02 seconds, and the results are
 * compared with positions worked out by hand.
 */
namespace Engine2D.Tests;

public sealed class BodyTests : EngineTest
{
    /// <summary>
    /// Bodies come to rest this far above what carries them, so in a stack the gaps add up.
    /// </summary>
    private const float RestingGap = 0.015f;

    private readonly SceneObject ground;

    public BodyTests() => ground = e.Make("""<object layer="Ground"><BoxShape size="40 1" offset="0 -0.5"/></object>""");

    [Fact]
    public void AThrownBodyFliesItsExactArcAndLandsDead()
    {
        var body = Crate(0, 0);
        StepPhysics(10);
        var start = body.Object.Position.XY;
        body.Velocity = new(3, 4);
        StepPhysics(30);
        // 30 steps are 0.6 seconds: 1.8 across, and 2.4 - 1.764 = 0.636 up under a gravity of
        // about 9.8. Adding up plain velocity steps would be off by nearly 0.06, far beyond the
        // tolerance.
        Near(start + new Vector2(3 * 0.6f, 4 * 0.6f - 4.9f * 0.36f), body.Object.Position.XY, 0.01f);
        for (var steps = 0; steps < 20 && body.Velocity.Y != 0; steps++)
            StepPhysics();
        // Back at its starting height after 2 * 4 / 9.8 = 0.816 seconds, the body has gone 3 *
        // 0.816 = 2.45. The tolerance is the 0.06 it travels in one step.
        Near(2.45f, body.Object.Position.X, 0.06f);
        StepPhysics(5);
        Assert.Equal(0, body.Velocity.Y);
    }

    [Fact]
    public void AFloorHoldsABoxWhoseOriginLiesUnderIt()
    {
        var box = e.Make("""<object pos="0 -2"><Body/><BoxShape offset="0 2.6"/></object>""");
        StepPhysics(40);
        // The box's underside starts at -2 + 2.6 - 0.5 = 0.1, so it sinks by 0.1 although its
        // origin is already below the floor.
        Near(-2.1f + RestingGap, box.Position.Y, 0.01f);
    }

    [Fact]
    public void APlatformCarriesWhoStandsOnItAndWhoIsItsChild()
    {
        // Between 0.5 and 1.5 seconds the lift moves 1 to the right and 2 up.
        e.AddFile("animations/lift.xml", """<animator><state name="Up" length="1.5"><track field="pos" keys="0.5 0 3, 1.5 1 5"/></state></animator>""");
        var lift = e.Make("""<object layer="Ground" pos="0 3"><Animator controller="lift"/><BoxShape size="6 0.2" offset="0 -0.1"/></object>""");
        var (standing, above, riding) = (Crate(-1, 3), Crate(-1, 4.02f), Crate(1, 3));
        // As a child it moves with its parent already; carried a second time as a passenger, it
        // would end at 3 instead of 2.
        riding.Object.SetParent(lift);
        e.RunSeconds(2);
        Near(new(0, 5 + RestingGap), standing.Object.Position.XY, 0.02f);
        Near(new(0, 6 + 2 * RestingGap), above.Object.Position.XY, 0.02f);
        Near(new(2, 5 + RestingGap), riding.Object.Position.XY, 0.02f);
    }

    [Fact]
    public void AStackOfFiveRestsWithoutCreeping()
    {
        var top = Enumerable.Range(0, 5).Select(i => Crate(i % 2 * 0.1f, i * 1.05f)).ToList()[^1];
        StepPhysics(200);
        var settled = top.Object.Position.XY;
        StepPhysics(500);
        Near(settled, top.Object.Position.XY);
        // The fifth crate has four crates and five gaps below it: 4 + 5 * 0.015 = 4.075.
        Near(4 + 5 * RestingGap, settled.Y, 0.03f);
    }

    [Fact]
    public void AWallStopsABodyThatCodeWalksIntoIt()
    {
        e.Make("""<object layer="Obstacle" pos="2.5 2"><BoxShape size="1 4"/></object>""");
        var body = Crate(0, 0);
        // The steps add up to 3.4, but the wall's face at 2 stops the crate's centre half a width
        // earlier, at 1.5.
        for (var i = 0; i < 100; i++)
        {
            body.Object.Position += new Vector3(0.034f, 0, 0);
            StepPhysics();
        }
        Near(new(1.5f, RestingGap), body.Object.Position.XY, 0.04f);
    }

    [Theory]
    [InlineData("nothing", false)]
    [InlineData("moved", true)]
    [InlineData("pushed", true)]
    public void ASleepingBodyHangsUntilItIsDisturbed(string by, bool falls)
    {
        var body = Crate(0, 5);
        body.Sleep();
        StepPhysics(5);
        if (by == "moved")
            body.Object.Position += Vector3.UnitX;
        if (by == "pushed")
            body.AddForce(Vector2.UnitX);
        StepPhysics(20);
        Assert.Equal(falls, body.Object.Position.Y < 5);
    }

    [Fact]
    public void ASleepingBodyFallsWhenItsGroundGoes()
    {
        var body = Crate(0, 0);
        StepPhysics(20);
        body.Sleep();
        StepPhysics(5);
        ground.Destroy();
        StepPhysics(20);
        Assert.True(body.Object.Position.Y < -0.5f);
    }

    [Fact]
    public void ABodyFallsThroughWhatItsLayerIsNotSolidTo()
    {
        var (below, above) = (Crate(0, 0), Crate(0, 1.1f));
        StepPhysics(30);
        above.Object.Layer = Layers.Index("PlayerCollider");
        StepPhysics(50);
        // Both end in the same place: the upper crate passes through the lower one, but the ground
        // still holds it.
        Near(below.Object.Position.XY, above.Object.Position.XY, 0.01f);
    }

    [Fact]
    public void ARaySeesAMoveAtOnceAndAreasOnlyWhenAsked()
    {
        var wall = e.Make("""<object pos="50 5"><BoxShape/></object>""");
        var fog = e.Make("""<object pos="3 5"><CircleShape area="true"/></object>""");
        StepPhysics();
        // No physics step follows, so the rays below must find the wall at its new place.
        wall.Position = new(6, 5, 0);
        // The direction has length 2, yet the distance is 5.5 in world units: the wall's centre at
        // 6 less half its width.
        Assert.Equal(new RayHit(new(5.5f, 5), new(-1, 0), 5.5f, wall.Need<Shape>()), Physics.Ray(new(0, 5), new(2, 0)));
        Assert.Equal((fog, 2.5f), Physics.Ray(new(0, 5), Vector2.UnitX, areasToo: true) is { } hit ? (hit.Object, hit.Distance) : default);
        Assert.Null(Physics.Ray(new(0, 5), Vector2.UnitX, length: 5));
        Assert.Null(Physics.Ray(new(0, 5), Vector2.UnitX, mask: Layers.Mask("Ground", "Unknown")));
        // A ray that starts inside a shape hits it at distance 0.
        Assert.Equal(0, Physics.Ray(new(6, 5), Vector2.UnitY)?.Distance);
    }

    [Fact]
    public void AHollowMirroredPolygonKeepsItsOutline()
    {
        // Mirrored, the outline is an L with its column at x -1 to 0 and its low floor, topped at
        // height 6, reaching to -3.
        var bowl = e.Make("""<object layer="Ground" pos="0 5" scale="-1 1"><PolygonShape points="0 0, 0 3, 1 3, 1 1, 3 1, 3 0"/></object>""").Need<Shape>();
        Assert.Equal((true, false), (bowl.Contains(new(-0.5f, 7)), bowl.Contains(new(-2, 7))));
        // A convex hull would be hit at 7 here, so 6 shows that the hollow is kept.
        Near(6, Physics.Ray(new(-2, 20), -Vector2.UnitY)!.Value.Point.Y);
        var crate = Crate(-2, 7);
        StepPhysics(50);
        Assert.True(bowl.Touches(crate.Object.Need<Shape>()));
        Near(6 + RestingGap, crate.Object.Position.Y, 0.01f);
    }

    [Fact]
    public void ShapesOverAPointComeFrontToBack()
    {
        foreach (var (name, z) in new[] { ("middle", 0), ("front", -1), ("back", 1) })
            e.Make($"""<object name="{name}" pos="0 5 {z}"><BoxShape area="true"/></object>""");
        // A smaller z is nearer the front.
        Assert.Equal(["front", "middle", "back"], Physics.At(new(0, 5), areasToo: true).Select(shape => shape.Object.Name));
    }

    /// <summary>
    /// The offset puts the origin at the middle of the underside, so y is the height at which the
    /// crate stands.
    /// </summary>
    private Body Crate(float x, float y) => e.Make($"""<object layer="Box" pos="{x} {y}"><Body/><BoxShape offset="0 0.5"/></object>""").Need<Body>();
}
