/*
 * Checks which objects hear of contacts, in what order and how often. A Feeler turns its contact
 * hooks into Journal notes; the constructor sets up a floor, an area and a player whose child
 * "senses" overlaps that area, then takes out the first enter notes. Each test therefore begins
 * with the pair already in contact and an empty Journal. Changes made between steps are mostly
 * judged by what the next StepPhysics brings.
 */
namespace Engine2D.Tests;

/// <summary>Notes contacts as "name.enter"; a star marks what comes from a change of layer alone.</summary>
public sealed class Feeler : Component
{
    public bool NotesStays;

    public Contact Last { get; private set; }

    protected override void OnAreaEnter(Contact contact) => Note("enter", contact);

    protected override void OnAreaStay(Contact contact) => Note(NotesStays ? "stay" : null, contact);

    protected override void OnAreaExit(Contact contact) => Note("exit", contact);

    protected override void OnHitEnter(Contact contact) => Note("hit", contact);

    protected override void OnHitStay(Contact contact) => Note(NotesStays ? "lean" : null, contact);

    protected override void OnHitExit(Contact contact) => Note("part", contact);

    private void Note(string? what, Contact contact)
    {
        // Kept even when nothing is noted, so a test can inspect a silent stay.
        Last = contact;
        if (what is not null)
            Journal.Note($"{Object.Name}.{what}{(contact.LayerOnly ? "*" : "")}");
    }
}

public sealed class ContactTests : EngineTest
{
    private readonly SceneObject area, player, senses;

    public ContactTests()
    {
        e.Make("""<object layer="Ground" pos="0 -0.5"><BoxShape size="40 1"/></object>""");
        area = e.Make("""<object name="area" pos="0 0.5"><BoxShape area="true"/><Feeler/></object>""");
        player = e.Make("""
            <object name="player" layer="PlayerCollider"><Body/><BoxShape size="0.4 1.2" offset="0 0.6"/>
              <object name="senses" layer="PlayerTrigger"><BoxShape area="true" size="0.4 1" offset="0 0.6"/><Feeler/></object>
            </object>
            """);
        senses = player.Need("senses");
        StepPhysics(10);
        // Besides checking the first meeting, this empties the Journal, on which the exact
        // comparisons in the tests depend.
        Assert.Equal("area.enter, senses.enter", Heard());
    }

    [Fact]
    public void ASleepingBodyStaysInEveryStepAndItsOwnObjectIsToldToo()
    {
        // Added after the enter, so this Feeler hears just the stays, and does so on the body's
        // object although the area shape belongs to the child.
        player.Add<Feeler>().NotesStays = true;
        player.Need<Body>().Sleep();
        StepPhysics(10);
        Assert.Equal(10, Heard().Split(", ").Count(note => note == "player.stay"));
    }

    [Fact]
    public void SwitchingOffAndOnBetweenStepsEntersAnew()
    {
        (area.Active, area.Active) = (false, true);
        Assert.Equal("", Heard());
        StepPhysics();
        // The area hears no exit, since it was off when the contact ended, but both sides hear the
        // new enter.
        Assert.Equal("senses.exit, area.enter, senses.enter", Heard());
    }

    [Theory]
    [InlineData("object", "senses.exit")]
    [InlineData("shape", "senses.exit")]
    [InlineData("destroyed", "senses.exit")]
    [InlineData("simulated", "area.exit")]
    [InlineData("walked away", "area.exit, senses.exit")]
    public void OnlyTheSideThatIsStillOnHearsOfTheEnd(string how, string heard)
    {
        // These three assignments run in every row; the one that "how" names gets false, and the
        // others keep their value of true.
        area.Active = how != "object";
        area.Need<Shape>().Enabled = how != "shape";
        player.Need<Body>().Simulated = how != "simulated";
        if (how == "destroyed")
            area.Destroy();
        if (how == "walked away")
            player.Position += new Vector3(3, 0, 0);
        // The second step shows that an end is told once.
        StepPhysics(2);
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void AnAreaSwitchedOnInPlaceIsEntered()
    {
        var holder = e.Make("""<object active="false"><object name="late" pos="0 1"><CircleShape area="true"/><Feeler/></object></object>""");
        StepPhysics();
        // Switching on the parent is enough: "late" already overlaps the senses and is entered
        // without any movement.
        holder.Active = true;
        StepPhysics();
        Assert.Equal("senses.enter, late.enter", Heard());
    }

    [Fact]
    public void TwoThingsMovedByCodeFeelEachOther()
    {
        var (left, right) = (Gear("left", 10), Gear("right", 14));
        // At 10 and 14 the circles are apart. The move leaves 0.8 between their centres, less than
        // their two radii of 0.5 together, so they overlap.
        StepPhysics();
        (left.Position, right.Position) = (new(11.6f, 5, 0), new(12.4f, 5, 0));
        StepPhysics();
        Assert.Equal("left.enter, right.enter", Heard());

        SceneObject Gear(string name, float x) => e.Make($"""<object name="{name}" pos="{x} 5"><Body kind="Kinematic"/><CircleShape area="true"/><Feeler/></object>""");
    }

    [Fact]
    public void SceneryNeverSetsOffATrigger()
    {
        // The area spans heights -0.5 to 0.5 and so lies half in the ground, yet its Feeler hears
        // nothing.
        e.Make("""<object name="buried" layer="Trigger" pos="9 0"><BoxShape area="true"/><Feeler/></object>""");
        StepPhysics(10);
        Assert.Equal("", Heard());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void HidingInPlaceIsMarkedAndArrivingHiddenIsNot(int stepsHidden)
    {
        var (shown, hidden) = (senses.Layer, Layers.Index("IgnorePlayerRender"));
        senses.Layer = hidden;
        // With 0 no step runs while the layer is hidden, and the exit and enter are still both
        // reported.
        StepPhysics(stepsHidden);
        senses.Layer = shown;
        StepPhysics();
        Assert.Equal("area.exit*, senses.exit*, area.enter*, senses.enter*", Heard());

        e.Make("""<object name="far" pos="5 0.5"><BoxShape area="true"/><Feeler/></object>""");
        senses.Layer = hidden;
        StepPhysics();
        // The exit's contact carries the layer the senses had while touching, not the hidden one
        // they changed to.
        Assert.Equal(shown, area.Need<Feeler>().Last.Layer);
        // Drops the starred exits, so that the last comparison covers the arrival alone.
        Heard();
        // The player gets to "far" while hidden. Showing the layer then starts a contact that
        // never existed before, so its notes bear no star.
        player.Position += new Vector3(5, 0, 0);
        StepPhysics(stepsHidden);
        senses.Layer = shown;
        StepPhysics();
        Assert.Equal("senses.enter, far.enter", Heard());
    }

    [Fact]
    public void ABoxMovedAgainstAWallHitsOnceAndThenLeans()
    {
        e.Make("""<object layer="ObstacleWall" pos="12 5"><BoxShape size="1 4"/></object>""");
        var box = e.Make("""<object name="box" layer="Box" pos="10 5"><BoxShape/><Feeler notesStays="true"/></object>""");
        StepPhysics();
        // The box's right side comes to 11.48 and the wall begins at 11.5, so a gap of 0.02
        // already counts as a hit.
        box.Position = new(10.98f, 5, 0);
        StepPhysics(3);
        Assert.Equal("box.hit, box.lean, box.lean", Heard());
        // The normal points from the wall towards the box that feels it.
        Near(new(-1, 0), box.Need<Feeler>().Last.Normal);
    }

    [Fact]
    public void ShapesOnAScreenCanvasDoNotMeetTheScene()
    {
        e.Make("""<object><Canvas/><object name="flat" anchors="0 0"><Body kind="Kinematic"/><BoxShape area="true" size="9 9"/><Feeler/></object></object>""");
        StepPhysics();
        // Neither "flat" nor the player's senses note anything, although "flat" has an area and a
        // moving kind of body.
        Assert.Equal("", Heard());
    }
}
