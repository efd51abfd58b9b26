/*
 * Checks where layout puts things: anchors and pivots of a single child, groups that line up their
 * children, and fitters nested in one another. Groups settle when a frame is stepped or when
 * Layout.Now is called, while a change to a single rectangle shows at once. Expected places are
 * measured from the parent's pivot, with y upwards.
 */
namespace Engine2D.Tests;

public sealed class LayoutTests : EngineTest
{
    [Fact]
    public void AnchoredAndLocalPositionAreOnePlacement()
    {
        var panel = e.Make("""<object size="400 200"><object name="c" anchors="0 1 1 1" pivot="0.5 1" pos="0 -10" size="-20 50"/></object>""");
        var child = panel.Need("c").Rect;
        // Stretched across the top, the child is 400 - 20 = 380 wide. Its top lies 10 below the
        // parent's at 100, so with a height of 50 it begins at 40.
        Assert.Equal(new Bounds(-190, 40, 380, 50), child.Bounds);
        child.Object.LocalPosition = Vector3.Zero;
        Assert.Equal(new Vector2(0, -100), child.AnchoredPosition);
        (panel.Rect.Width, child.Pivot) = (200, new(0.5f, 0));
        Assert.Equal(new Bounds(-90, 0, 180, 50), child.Bounds);
    }

    /// <summary>
    /// In the first row the panel's left edge is -150; 5 of padding and half a cell give -125. From
    /// the top, 100 - 5 - 10 = 85, and each next cell is 20 + 10 lower. The inactive one takes no
    /// room.
    /// </summary>
    [Theory]
    [InlineData("""<VerticalLayout spacing="10" padding="5"/>""", "-125 85, -125 55, -125 25")]
    [InlineData("""<HorizontalLayout alignment="Center" spacing="-10"/>""", "-30 0, 0 0, 30 0")]
    [InlineData("""<HorizontalLayout alignment="BottomRight" padding="0 0 -20 0"/>""", "70 -90, 110 -90, 150 -90")]
    [InlineData("""<GridLayout cellSize="120 50" spacing="10 10"/>""", "-90 75, 40 75, -90 15")]
    [InlineData("""<VerticalLayout enabled="false"/>""", "0 0, 0 0, 0 0")]
    public void ActiveChildrenArePlacedInTheirOrder(string layout, string places)
    {
        const string Cell = """<object size="40 20"/>""";
        var list = e.Make($"""<object size="300 200">{layout}{Cell}<object size="40 20" active="false"/>{Cell}{Cell}</object>""");
        e.Step();
        // Adding 0 turns a negative zero into a plain one, which would otherwise print as "-0".
        Assert.Equal(places, string.Join(", ", list.Children.Where(cell => cell.Active).Select(cell => $"{cell.LocalPosition.X + 0} {cell.LocalPosition.Y + 0}")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NestedGroupsSettleTogether(bool atOnce)
    {
        const string Line = """<object size="200 0"><Text content="a" size="20" lineStep="1"/><SizeFitter fitHeight="true"/></object>""";
        const string Fitted = """<VerticalLayout/><SizeFitter fitHeight="true"/>""";
        var page = e.Make($"""<object pivot="0.5 1">{Fitted}<object>{Fitted}{Line}{Line}</object><object name="Foot" size="200 10"/></object>""");
        e.Step();
        page.GetBelow<Text>()!.Content = "a\nb\nc";
        if (atOnce)
            Layout.Now(page.Rect);
        else
            e.Step();
        // Three lines of 20, the other text's single line and the foot's 10 make 90. The foot's
        // middle is 80 + 5 below the top.
        Assert.Equal((90, -85), (page.Rect.Height, page.Need("Foot").LocalPosition.Y));
    }
}
