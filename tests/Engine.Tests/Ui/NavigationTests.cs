/*
 * Checks how keys move the selection and how fields, dropdowns and scroll views take keys and
 * pointer for themselves. The canvas carries a StandardInput that starts at a, and the tests press
 * keys, run a few frames and read Selection.Current or the journal. Controls under test are added
 * to this canvas, so they share its buttons as neighbours. Times are counted in frames, 60 to the
 * second.
 */
namespace Engine2D.Tests;

public sealed class NavigationTests : EngineTest
{
    private readonly SceneObject canvas;

    /// <summary>
    /// The button called aside lies right between a and b but goes by links only, so a move to the
    /// right must pass over it.
    /// </summary>
    public NavigationTests() => canvas = e.Make("""
        <object><Canvas/><StandardInput first="a"/>
          <object name="a" pos="-300 100" size="100 100"><Image/><Button/></object>
          <object name="b" pos="300 110" size="100 100"><Image/><Button/></object>
          <object name="c" pos="0 -400" size="100 100"><Image/><Button/></object>
          <object name="aside" pos="0 90" size="50 50"><Image/><Button linksOnly="true"/></object>
        </object>
        """);

    [Fact]
    public void AHeldDirectionMovesAtOnceThenAfterHalfASecondThenTenTimesASecond()
    {
        canvas.Need("a").Add<MoveCounter>();
        // Without links a has nowhere to send the selection, so it stays there and the counter on
        // a hears each move.
        canvas.Need<Button>("a").LinksOnly = true;
        e.Keys.Hold("right");
        var moves = new List<int>();
        // The counts are taken after 1, 29, 33 and 63 frames. The first repeat comes after half a
        // second, about frame 31, then one every 6 frames: five more by frame 63, which makes 7.
        foreach (var frames in (int[])[1, 28, 4, 30])
        {
            e.Run(frames);
            moves.Add(canvas.Need<MoveCounter>("a").Count);
        }
        Assert.Equal([1, 1, 2, 7], moves);
    }

    [Fact]
    public void TheSelectionFindsItsWayAndConfirms()
    {
        var way = "";
        foreach (var key in (string[])["right", "down", "left", "up", "up"])
        {
            e.Keys.Press(key);
            e.Run(2);
            way += Selection.Current!.Name;
        }
        // Up from a leads nowhere: b is 10 higher but 600 to the side, which does not count as up.
        Assert.Equal("bcaaa", way);
        canvas.Need<Button>("a").Clicked.Add(() => Note("clicked"));
        e.Keys.Press("return");
        e.Run(2);
        Assert.Equal("clicked", Heard());
    }

    [Fact]
    public void AFieldThatIsTypedInKeepsTheKeys()
    {
        var field = e.Make("""<object name="f" size="300 40"><Image/><InputField label="Label"/><object name="Label" anchors="0 0 1 1"><Text/></object></object>""", canvas);
        e.Click(field);
        e.Run(1);
        e.Keys.Press("right");
        e.Run(2);
        Assert.Equal("f", Selection.Current!.Name);
        // Return ends the typing but leaves the field selected, so the next arrow moves the
        // selection again.
        e.Keys.Press("return");
        e.Run(2);
        e.Keys.Press("left");
        e.Run(2);
        Assert.Equal((false, "a"), (field.Need<InputField>().IsFocused, Selection.Current!.Name));
    }

    [Fact]
    public void AnUnfinishedWordIsShownButNotTypedAndKeepsTheKeys()
    {
        var field = e.Make("""<object name="f" size="300 40"><Image/><InputField label="Label"/><object name="Label" anchors="0 0 1 1"><Text/></object></object>""", canvas).Need<InputField>();
        e.Click(field.Object);
        e.Keys.Type("港灯");
        // Puts the caret between the two characters, where the unfinished word must appear.
        e.Keys.Press("left");
        e.Run(2);
        e.Keys.Compose("kou");
        e.Step();
        // While a word is being composed, backspace belongs to it and must not delete from the
        // field's text.
        e.Keys.Press("backspace");
        e.Run(2);
        Assert.Equal(("港灯", "港kou灯"), (field.Text, field.Label!.Content));
        e.Keys.Compose("");
        e.Keys.Type("口");
        e.Step();
        Assert.Equal(("港口灯", "港口灯"), (field.Text, field.Label!.Content));
    }

    [Fact]
    public void ADropdownIsChosenFromByKeysAndClosedByAPressBeside()
    {
        var dropdown = e.Make("""
            <object size="200 40" pos="0 -300"><Image/><Dropdown options="Tide, Fog, Rain" label="Label" list="List"/>
              <object name="Label"><Text/></object>
              <object name="List" active="false" pos="0 200"><VerticalLayout/><object name="Any" size="200 40"><Image/><Toggle/><object name="Text"><Text/></object></object></object>
            </object>
            """, canvas).Need<Dropdown>();
        dropdown.Changed.Add(value => Note($"{value}"));
        dropdown.Select();
        // Return opens the list, the downs walk to its last entry and the second return takes it.
        // Only that one reports a change: options count from 0, so Rain is 2. The selection then
        // goes back to the dropdown.
        foreach (var key in (string[])["return", "down", "down", "down", "return"])
        {
            e.Keys.Press(key);
            e.Run(2);
        }
        Assert.Equal(("2", "Rain", false, dropdown.Object), (Heard(), dropdown.Label!.Content, dropdown.IsOpen, Selection.Current));

        e.Click(dropdown.Object);
        Assert.True(dropdown.IsOpen);
        // A press beside the list closes it without reporting a choice.
        e.Mouse.MoveTo(5, 5);
        e.Mouse.Click();
        e.Run(2);
        Assert.Equal(("", false), (Heard(), dropdown.IsOpen));
    }

    [Fact]
    public void AWideContentScrollsSidewaysByWheelDragAndBar()
    {
        var view = e.Make("""
            <object size="200 100"><Image/><ScrollView sideways="true" content="Content" bar="Bar"/>
              <object name="Content" anchors="0 0 0 1" pivot="0 0.5" size="500 0"/>
              <object name="Bar" pos="0 -80" size="200 20"><Image/><Scrollbar vertical="false"/></object>
            </object>
            """, canvas).Need<ScrollView>();
        e.Mouse.MoveTo(view.Object);
        e.Step();
        e.Mouse.Wheel(-1);
        e.Step();
        e.Mouse.Wheel(0, sideways: 1);
        e.Step();
        // Wheel notches both ways move sideways, 120 in all. The content of 500 in a view of 200
        // can scroll by 300, so the bar stands at 120 / 300 = 0.4.
        Near(120, view.Offset);
        Near(0.4f, view.Bar!.Value);
        e.Mouse.Down();
        e.Step();
        // Pulling the content 90 to the left adds 90 to the offset: 210.
        e.Mouse.MoveTo(view.Object.Position.XY - new Vector2(90, 0));
        e.Step();
        Near(210, view.Offset);
        e.Mouse.Up();
        e.Step();
        view.Bar.Value = 1;
        Near(300, view.Offset);
    }

    [Fact]
    public void AListFollowsTheHandThatPullsOneOfItsEntriesAndClicksNone()
    {
        var view = e.Make("""
            <object size="200 100"><Image/><ScrollView content="Content"/>
              <object name="Content" anchors="0 1 1 1" pivot="0.5 1" size="0 400">
                <object name="Entry" anchors="0.5 1" pos="0 -60" size="180 80"><Image/><Button/></object>
              </object>
            </object>
            """, canvas).Need<ScrollView>();
        var (entry, clicks) = (view.Object.Need<Button>("Content/Entry"), 0);
        entry.Clicked.Add(() => clicks++);
        // A pull of 5 is too short to scroll and remains a click. One of 50 scrolls the list and
        // must not click the entry it began on, so the count stays at 1.
        Pull(5);
        Assert.Equal((0, 1), (view.Offset, clicks));
        Pull(50);
        Assert.True(view.Offset > 20);
        Assert.Equal(1, clicks);

        void Pull(float way)
        {
            // Taken once before the pull, because the entry itself moves as the list scrolls.
            var place = entry.Object.Position.XY;
            e.Mouse.MoveTo(place);
            e.Step();
            e.Mouse.Down();
            e.Step();
            for (var step = 1; step <= 5; step++)
            {
                // The way is split over five frames, as a hand would move, and not made in one
                // jump.
                e.Mouse.MoveTo(place + new Vector2(0, way * step / 5));
                e.Step();
            }
            e.Mouse.Up();
            e.Step();
        }
    }
}

public sealed class MoveCounter : Component, IMove
{
    public int Count;

    public void OnMove(MoveDirection direction) => Count++;
}
