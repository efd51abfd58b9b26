/*
 * Builds small object trees, mostly from XML through e.Make, and reads back what the tree derives
 * from them: world places, angles, scales, search results and child order. A test reads its values
 * right after the change, with no frame in between, so the tree must answer at once. Only the
 * layout test steps the engine, because its rows get their places in a step.
 */
namespace Engine2D.Tests;

public sealed class TreeTests : EngineTest
{
    [Theory]
    [InlineData(360, 0)]
    [InlineData(-45, 315)]
    [InlineData(359.9999f, 0)]
    [InlineData(725, 5)]
    public void AnglesReadWithinOneTurn(float written, float read) => Assert.Equal(read, new SceneObject { Angle = written }.Angle);

    /// <summary>
    /// Ten turns of 36 make 360, so 350 must come back exactly; the comparison allows no rounding
    /// that grows from turn to turn.
    /// </summary>
    [Fact]
    public void TenTurnsOfATenthComeBack()
    {
        var dial = new SceneObject { LocalAngle = 350 };
        for (var i = 0; i < 10; i++)
            dial.Turn(36);
        Assert.Equal(350, dial.LocalAngle);
    }

    [Fact]
    public void AMirroredParentMirrorsPlacesAndAnglesAndCancelsAMirroredChild()
    {
        // The parent's scale of -1 turns the local x of 2 into 10 - 2 = 8 and the angle of 30 into
        // -30, read as 330. The two mirrored scales multiply to 1.
        var child = e.Make("""<object pos="10 0" scale="-1 1"><object name="c" pos="2 1" angle="30" scale="-1 1"/></object>""").Need("c");
        Assert.Equal(Vector2.One, child.WorldScale);
        Assert.Equal(new Vector3(8, 1, 0), child.Position);
        Assert.Equal(330, child.Angle);
    }

    [Fact]
    public void AWorldPositionReadsBackExactlyAndLeavesZAlone()
    {
        // Tenths, an odd angle and an uneven scale make the way to local values and back inexact,
        // yet the position must read back equal to the last bit.
        var child = e.Make("""<object pos="0.1 0.7 0.3" angle="17" scale="0.3 3"><object name="c" pos="0 0 0.1"/></object>""").Need("c");
        var place = child.Position with { X = 1.1f, Y = 2.2f };
        child.Position = place;
        Assert.Equal(place, child.Position);
        Assert.Equal(0.1f, child.LocalPosition.Z);
    }

    [Theory]
    [InlineData(true, 1, 1)]
    [InlineData(false, 12, 2)]
    public void ANewParentKeepsEitherTheWorldOrTheLocalValues(bool keepWorld, float x, float scale)
    {
        var made = new SceneObject { Position = new(1, 0, 0) };
        // Keeping the world leaves x at 1 and the scale at 1. Keeping the local values puts the
        // object at 10 + 1 * 2 = 12 with the parent's scale of 2.
        made.SetParent(e.Make("""<object pos="10 0" scale="2"/>"""), keepWorld);
        Assert.Equal((x, scale), (made.Position.X, made.WorldScale.X));
    }

    [Fact]
    public void SearchesGoByTheOwnFlagsBelowAndNotByTheParents()
    {
        var game = e.Make("""
            <object name="Layer" active="false"><object name="Game">
              <object name="Key 1"><Button/></object>
              <object name="Hidden" active="false"><object name="Key 2"><Button/></object></object>
              <object name="Key 3"><Button enabled="false"/></object>
            </object></object>
            """).Need("Game");
        // Layer is inactive but lies above the start of the search, so it does not count. Hidden
        // lies below it and takes Key 2 out, while a disabled Button is still found unless
        // enabledOnly is asked for.
        Assert.Equal(["Key 1", "Key 3"], game.AllBelow<Button>().Select(button => button.Object.Name));
        Assert.Equal(3, game.AllBelow<IPointerClick>(inactiveToo: true).Count);
        Assert.Single(game.AllBelow<Button>(enabledOnly: true));
        // Find walks from child to child, so a deeper object needs its path; its bare name finds
        // nothing.
        Assert.NotNull(game.Find("Hidden/Key 2"));
        Assert.Null(game.Find("Key 2"));
        Assert.Null(Scene.Find("Key 1"));
        Assert.Equal("Layer/Game/Key 1", Scene.FindAny("Game/Key 1")?.Path);
    }

    [Fact]
    public void AListCanBeRebuiltInOneCall()
    {
        const string Row = """<object size="100 40"/>""";
        var list = e.Make($"""<object size="100 200"><VerticalLayout/>{Row}{Row}{Row}</object>""");
        e.Step();
        // The old rows must leave Children within Destroy, and the loop must bear that, because
        // the new rows are counted before the next step.
        foreach (var old in list.Children)
            old.Destroy();
        SceneObject[] rows = [e.Make(Row, list), e.Make(Row, list)];
        Assert.Equal(rows, list.Children);
        Assert.Equal([0, 1], rows.Select(row => row.SiblingIndex));
        e.Step();
        // The list is 200 high around its middle, so its top is at 100. Rows of 40 then have their
        // centres at 80 and 40.
        Assert.Equal([80, 40], rows.Select(row => row.LocalPosition.Y));
    }
}
