/*
 * Checks which object hears the pointer's events, in which order, and when a press becomes a
 * click. Touchy notes each event with its object's name, so one line from Heard shows the whole
 * sequence across objects. The constructor places a and b, each 200 wide, 1000 apart on a canvas,
 * and the tests drive a simulated mouse or fingers over them. Heard empties the journal, so tests
 * call it to drop the events of their preparation. Smaller components stand in for game code that
 * answers pulls and clicks.
 */
namespace Engine2D.Tests;

/// <summary>Notes the pointer's events as "name.event".</summary>
public sealed class Touchy : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>
    /// The shape to switch off when the pointer enters. Null leaves everything as it is.
    /// </summary>
    public Shape? GivesWay;

    public void OnPointerEnter(PointerInfo pointer)
    {
        Note("enter");
        GivesWay?.Enabled = false;
    }

    public void OnPointerExit(PointerInfo pointer) => Note("exit");

    public void OnPointerDown(PointerInfo pointer) => Note($"down{pointer.Button}");

    public void OnPointerUp(PointerInfo pointer) => Note("up");

    public void OnPointerClick(PointerInfo pointer) => Note("click");

    private void Note(string what) => Journal.Note($"{Object.Name}.{what}");
}

/// <summary>
/// Marks the canvas as a board on which one Touchy can be pulled onto another. LetGo only notes
/// that it was called.
/// </summary>
public sealed class PairBoard : Component, IPairBoard<Touchy>
{
    public bool LetGo()
    {
        Journal.Note("put down");
        return false;
    }
}

public sealed class GoesRight : Component, IPointerPull
{
    /// <summary>
    /// Agrees only to a pull to the right. One straight up or down has an X of 0 and is refused.
    /// </summary>
    public bool GoesWith(Vector2 pull) => pull.X > 0;
}

public sealed class PointerTests : EngineTest
{
    [Fact]
    public void ClicksThatFollowCloselyOnOneTargetAreCounted()
    {
        var canvas = e.Make("""<object><Canvas/><object name="a" size="50 50"><Image/><EventTrigger/></object><object name="b" pos="90 0" size="50 50"><Image/><EventTrigger/></object></object>""");
        foreach (var name in (string[])["a", "b"])
            canvas.Need<EventTrigger>(name).On(UiEvent.PointerClick, pointer => Note($"{name}{pointer.ClickCount}"));
        // The wait follows each click. The second comes 0.1 seconds after the first and counts as
        // 2, the third comes after 0.5 and starts again at 1, and b starts at 1 because it is
        // another target.
        foreach (var (name, wait) in (ReadOnlySpan<(string, double)>)[("a", 0.1), ("a", 0.5), ("a", 0.1), ("b", 0.1)])
        {
            e.Click(canvas.Need(name));
            e.Step(wait);
        }
        Assert.Equal("a1, a2, a1, b1", Heard());
    }

    private readonly SceneObject canvas, a, b;

    public PointerTests()
    {
        e.Make("<object><Camera/></object>");
        canvas = e.Make("<object><Canvas/></object>");
        a = e.Make("""<object name="a" pos="-500 0" size="200 200"><Image/><Touchy/></object>""", canvas);
        b = e.Make("""<object name="b" pos="500 0" size="200 200"><Image/><Touchy/></object>""", canvas);
    }

    [Fact]
    public void AClickComesBeforeTheFrameHookThatSeesTheButtonComeUp()
    {
        var probe = a.Add<Probe>();
        (probe.Notes, probe.On["Frame"]) = ("", () => Note($"came up {Mouse.Up(0)}"));
        Heard();
        Clock.TimeScale = 0;
        // Clicks must work while game time is stopped. The hook is noted last yet still sees the
        // button come up, so the click was handed out earlier in that same frame.
        e.Click(a);
        Assert.Equal("a.enter, a.downLeft, a.up, a.click, came up True", Heard());
        Assert.True(Pointers.OverUi());
    }

    /// <summary>Such as an entry of a menu, which a window takes the place of.</summary>
    [Theory]
    [InlineData(0.1, "")]
    [InlineData(0.5, "c.downLeft, c.up, c.click")]
    public void TheSecondPressOfADoubleClickIsForNothingThatTheFirstHasOpened(double wait, string heard)
    {
        var c = e.Make("""<object name="c" pos="-500 0" size="200 200" active="false"><Image/><Touchy/></object>""", canvas);
        // c lies exactly over a and appears with the first click. A press 0.1 seconds later could
        // be the second half of a double click and is dropped; after 0.5 seconds it counts.
        a.Add<EventTrigger>().On(UiEvent.PointerClick, _ => c.Active = true);
        e.Click(a);
        e.Step(wait);
        Heard();
        e.Click(c);
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void TheUpGoesToWhoTookTheDownAndMakesNoClickElsewhere()
    {
        e.Mouse.MoveTo(a);
        e.Mouse.Down(1);
        e.Step();
        e.Mouse.MoveTo(b);
        // The release comes in the same frame as the move to b. Leaving and entering are told
        // first, then a, which took the press, hears the up. Neither gets a click.
        e.Mouse.Up(1);
        e.Step();
        Assert.Equal("a.enter, a.downRight, a.exit, b.enter, a.up", Heard());
    }

    [Fact]
    public void PullingAThingOntoItsLikeClicksBoth()
    {
        canvas.Add<PairBoard>();
        // The first target is a button without a Touchy, so pulling a onto it gives only the up.
        // On b, which has one, a and b are each clicked in full, with the board told before and
        // after.
        foreach (var target in (SceneObject[])[e.Make("""<object size="50 50"><Image/><Button/></object>""", canvas), b])
        {
            e.Mouse.MoveTo(a);
            e.Step();
            e.Mouse.Down();
            e.Step();
            e.Mouse.MoveTo(target);
            e.Step();
            Heard();
            e.Mouse.Up();
            e.Step();
            Assert.Equal(target == b ? "a.up, put down, a.downLeft, a.up, a.click, b.downLeft, b.up, b.click, put down" : "a.up", Heard());
        }
    }

    [Theory]
    [InlineData(60, "a.up, a.click")]
    [InlineData(-60, "a.up")]
    public void APullThatLeadsWhereTheClickWouldIsTheClick(int way, string heard)
    {
        a.Add<GoesRight>();
        e.Mouse.MoveTo(Hand(0));
        e.Step();
        e.Mouse.Down();
        e.Step();
        // 3 * 60 is 180 from the middle, well outside a, whose edge is at 100, so normally there
        // would be no click. GoesRight agrees to the pull to the right, which makes it one; to the
        // left it stays a mere up.
        e.Mouse.MoveTo(Hand(3 * way));
        e.Step();
        Heard();
        e.Mouse.Up();
        e.Step();
        Assert.Equal(heard, Heard());

        Vector2 Hand(int aside) => a.Rect.Bounds.Center + new Vector2(aside, 0);
    }

    [Fact]
    public void WhatAppearsUnderARestingMouseIsEnteredOnceThatIsUsedAgain()
    {
        e.Mouse.MoveTo(a);
        // Switched off before any frame, so a has not been entered yet. With a key used since, the
        // resting mouse must not enter what appears below it; only the click wakes it, and the
        // enter comes first.
        a.Active = false;
        e.Step();
        e.Keys.Press("space");
        e.Step();
        a.Active = true;
        e.Run(3);
        Assert.Equal("", Heard());
        e.Mouse.Click();
        e.Step();
        Assert.Equal("a.enter, a.downLeft, a.up, a.click", Heard());
    }

    [Fact]
    public void ATapEntersPressesClicksAndLeaves()
    {
        // Unlike a mouse, a finger is gone once it lifts, so an exit follows the click.
        e.Mouse.IsFinger = true;
        e.Click(a);
        e.Run(2);
        Assert.Equal("a.enter, a.downLeft, a.up, a.click, a.exit", Heard());
    }

    [Fact]
    public void OnlyTheFirstFingerIsTheMouseAndNoOtherTakesItsPlace()
    {
        // Finger 1 goes down while finger 0 is held, and stays after that has lifted. It enters,
        // presses and clicks b by itself, but the mouse counts as held only as long as finger 0 is
        // down.
        foreach (var (phase, thing, finger) in new[] { (TouchPhase.Began, a, 0), (TouchPhase.Began, b, 1), (TouchPhase.Ended, a, 0), (TouchPhase.Ended, b, 1) })
        {
            // Positions on the canvas count from its middle and touches from the screen's corner,
            // hence the half screen.
            e.Touch(phase, Screen.Size / 2 + thing.LocalPosition.XY, finger);
            e.Run(2);
            Note($"held {Mouse.Held(0)}");
        }
        Assert.Equal("a.enter, a.downLeft, held True, b.enter, b.downLeft, held True, a.up, a.click, a.exit, held False, b.up, b.click, b.exit, held False", Heard());
    }

    [Fact]
    public void AnInvisibleImageShieldsTheSceneUntilItIsSwitchedOff()
    {
        var shape = e.Make("""<object name="shape"><BoxShape area="true"/><Touchy/></object>""");
        e.Make("""<object pos="0 0 -1"><BoxShape/></object>""");
        var blocker = e.Make("""<object name="Blocker" anchors="0 0 1 1"><Image color="#00000000"/></object>""", canvas);
        // Click refuses a covered target and names what covers it. The plain mouse below does not
        // check, and shows that the shape hears nothing.
        Assert.Contains("Blocker", Assert.Throws<InvalidOperationException>(() => e.Click(shape)).Message);
        e.Mouse.MoveTo(shape);
        e.Mouse.Click();
        e.Step();
        Assert.Equal("", Heard());
        blocker.Active = false;
        e.Click(shape);
        Assert.Equal("shape.enter, shape.downLeft, shape.up, shape.click", Heard());
    }

    // A tile of 100 by 100, cut off at its lower left corner. The rim of 20 keeps its size.
    [Theory]
    [InlineData(-88, "", "b")]
    [InlineData(-70, "", "a")]
    [InlineData(-95, "border", "b")]
    [InlineData(-88, "border", "a")]
    [InlineData(-95, "border clear", "a")]
    [InlineData(-95, "aspect", "b")]
    [InlineData(-95, "over nothing that takes it", "a")]
    public void WhatIsTransparentLetsThePointerThrough(float corner, string how, string reached)
    {
        // Made only to borrow a loaded texture for the tile.
        var picture = e.Make("<object><SpriteRenderer sprite=\"wharf/bollard\"/></object>").Need<SpriteRenderer>().Sprite!;
        var image = a.Need<Image>();
        b.Rect.AnchoredPosition = a.Rect.AnchoredPosition;
        // Puts a after b among the siblings, so that a lies over it and is asked first.
        a.SiblingIndex = b.SiblingIndex;
        // The 100 wide tile is drawn 200 wide. At -88 the pointer is 12 from both edges, 0.06 of
        // the tile, and 0.06 + 0.06 is within the cut corner, where the sum is below 0.2. With a
        // border the rim is not stretched, so 12 is 0.12, the sum is 0.24 and a is hit. At -95 the
        // same reckoning gives 0.05 + 0.05, and b is reached.
        image.Sprite = new("tile", picture.Texture, picture.Rect, new(0.5f), new(100))
        {
            Border = how.Contains("border") ? new(20, 20, 20, 20) : default,
            Silhouette = Silhouette.Around([new(0, 0.2f), new(0.2f, 0), new(1, 0), new(0, 1), new(1, 1)]),
        };
        image.KeepAspect = how == "aspect";
        // With b's handler off nothing below wants the pointer, so a takes it even at its
        // transparent corner.
        if (how.StartsWith("over", StringComparison.Ordinal))
            b.Need<Touchy>().Enabled = false;
        // An image that is clear throughout is hit on its whole area, its cut corner included.
        if (how.EndsWith("clear", StringComparison.Ordinal))
            image.Color = Color.Clear;
        e.Mouse.MoveTo(a.Position.X + corner, a.Position.Y + corner);
        e.Mouse.Click();
        e.Step();
        Assert.StartsWith(reached + ".enter", Heard());
    }

    [Fact]
    public void AShapeThatGivesWayLetsWhatIsBelowBeEntered()
    {
        // The dial's Touchy names its own object's shape and switches it off on entering. The dial
        // then hears the exit, and the arrow behind it is entered without the mouse moving again.
        e.Mouse.MoveTo(e.Make("""
            <object name="dial"><BoxShape area="true"/><Touchy givesWay="."/>
              <object name="arrow" pos="0 0 1"><BoxShape area="true"/><Touchy/></object>
            </object>
            """));
        e.Run(2);
        Assert.Equal("dial.enter, dial.exit, arrow.enter", Heard());
    }

    [Fact]
    public void AParentTakesWhatItsChildLeavesAndIsEnteredWithIt()
    {
        // The child's image is hit but has no handler, so the events go up to a.
        e.Click(e.Make("""<object name="face" size="50 50"><Image/></object>""", a));
        Assert.Equal("a.enter, a.downLeft, a.up, a.click", Heard());
    }

    [Fact]
    public void WhatIsSwitchedOffUnderThePointerHearsNoMore()
    {
        e.Mouse.MoveTo(a);
        e.Mouse.Down();
        e.Step();
        Heard();
        // Once inactive, a hears no up, no click and not even an exit for the press it had taken.
        a.Active = false;
        e.Mouse.Up();
        e.Run(2);
        Assert.Equal("", Heard());
    }

    [Fact]
    public void AClickOnAShapeCallsItsHookAndATriggerTakesOnlyItsOwnKinds()
    {
        var figure = e.Make("""<object><CircleShape/></object>""");
        figure.Add<Clickable>();
        // The trigger listens to entering only and must not keep the click from the hook on the
        // same object. The figure stands at the origin and is clicked in its middle, so the length
        // is 0.0.
        figure.Add<EventTrigger>().On(UiEvent.PointerEnter, pointer => Note($"at {pointer.World.Length():F1}"));
        e.Click(figure);
        Assert.Equal("at 0.0, click up", Heard());
    }

    private sealed class Clickable : Component
    {
        protected override void OnClickUp() => Note("click up");
    }
}
