/*
 * Checks buttons, toggles, sliders, input fields and fades as a player would use them, through the
 * simulated mouse and keyboard. Controls write what happens to them into a journal, and Heard
 * returns it as one line and empties it, so a call whose result is dropped only clears it. The
 * constructor builds a canvas with two buttons far apart, a linked to the right with b. Selection
 * is static state that tests set directly or change by pressing.
 */
namespace Engine2D.Tests;

public sealed class NotingButton : Button
{
    public override void OnPointerDown(PointerInfo pointer)
    {
        // The base handler selects the button, so noting after it puts "selected" before "down".
        base.OnPointerDown(pointer);
        Journal.Note($"{Object.Name}.down");
    }

    public override void OnSelected() => Journal.Note($"{Object.Name}.selected");

    public override void OnDeselected() => Journal.Note($"{Object.Name}.deselected for {Selection.Current?.Name ?? "none"}");
}

public sealed class ControlTests : EngineTest
{
    private readonly SceneObject canvas, a, b;

    public ControlTests()
    {
        canvas = e.Make("""
            <object><Canvas/><CanvasGroup/>
              <object name="a" pos="-700 400" size="100 100"><Image/><NotingButton right="../b"/></object>
              <object name="b" pos="700 400" size="100 100"><Image/><NotingButton/></object>
            </object>
            """);
        (a, b) = (canvas.Need("a"), canvas.Need("b"));
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "a.deselected for none")]
    public void APressOnNothingKeepsTheSelectionUnlessToldOtherwise(bool clears, string heard)
    {
        (Selection.Current, Selection.ClearOnEmptyPress) = (a, clears);
        // Drops the note of a being selected, so that only the effect of the press is compared.
        Heard();
        e.Mouse.MoveTo(5, 5);
        e.Mouse.Click();
        e.Step();
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void APressSelectsBeforeTheDerivedHandlerGoesOn()
    {
        Selection.Current = a;
        e.Click(b);
        // The old selection is cleared before the new one is set: a hears that it is deselected
        // while Current is null, not b.
        Assert.Equal("a.selected, a.deselected for none, b.selected, b.down", Heard());
    }

    [Fact]
    public void WhatIsInactiveLosesTheSelectionAndCannotGetIt()
    {
        Selection.Current = a;
        // The selection is lost in this assignment itself, as no frame is run before the check.
        a.Active = false;
        Assert.Equal("a.selected, a.deselected for none", Heard());
        Selection.Current = a;
        Assert.Null(Selection.Current);
    }

    [Fact]
    public void AButtonWorksByLinkAndSubmitUntilAGroupLocksIt()
    {
        b.Need<Button>().Clicked.Add(() => Note("clicked"));
        Selection.Current = a;
        Selection.Move(MoveDirection.Right);
        Selection.Submit();
        Assert.EndsWith("b.selected, clicked", Heard());
        b.Add(new Probe { Notes = "GroupChanged" });
        canvas.Need<CanvasGroup>().Interactable = false;
        // In a locked group neither submit nor click reaches Clicked, and the press no longer
        // selects b. Its pointer handler is still called, hence "b.down".
        Selection.Submit();
        e.Click(b);
        Assert.Equal("b.GroupChanged, b.down", Heard());
    }

    [Fact]
    public void TogglesReportRealChangesAndOneOfAGroupIsOn()
    {
        var group = e.Make("""
            <object><ToggleGroup/>
              <object name="x" size="100 100"><Image/><Toggle isOn="true" group=".." mark="Tick"/><object name="Tick"/></object>
              <object name="y" pos="200 0" size="100 100"><Image/><Toggle group=".."/></object>
            </object>
            """, canvas);
        foreach (var toggle in group.AllBelow<Toggle>())
            toggle.Changed.Add(on => Note($"{toggle.Object.Name} {on}"));
        // x is on already, so this reports nothing. Turning y on switches x off first, and
        // clicking y, the one that is on, cannot turn it off.
        group.Need<Toggle>("x").IsOn = true;
        group.Need<Toggle>("y").IsOn = true;
        e.Click(group.Need("y"));
        Assert.Equal(("x False, y True", false), (Heard(), group.Need("x/Tick").Active));
    }

    [Fact]
    public void ASliderStaysInRangeAndFollowsADragBeyondItsEdge()
    {
        var slider = e.Make("""
            <object size="400 40"><Image/><Slider value="7" max="10" wholeNumbers="true" fill="Fill"/><object name="Fill" anchors="0 0 1 1"/></object>
            """, canvas).Need<Slider>();
        // 7 of 10 on a width of 400 is 280.
        Near(280, slider.Fill!.Width);
        // 99 is cut to 10 and noted. 12 is cut to 10 as well, which is no change and so not noted.
        slider.Changed.Add(value => Note($"{value}"));
        (slider.Value, slider.Value) = (99, 12);
        e.Mouse.MoveTo(slider.Object);
        e.Mouse.Down();
        e.Step();
        // The slider reaches from 760 to 1160 across the screen, so 840 is a fifth of the way: 2.
        // The height is far off the slider, but the drag that began on it goes on. After the
        // release the move to 0 changes nothing.
        e.Mouse.MoveTo(840, 900);
        e.Step();
        e.Mouse.Up();
        e.Mouse.MoveTo(0, 0);
        e.Step();
        Assert.Equal("10, 5, 2", Heard());
    }

    [Fact]
    public void AnInputFieldEditsAndEndsWhenReturnGoesDown()
    {
        var field = Field();
        field.Ended.Add(text => Note($"ended {text}"));
        e.Keys.Type("añ😀港");
        // Left steps back over the last character, and backspace then removes the emoji whole,
        // though it takes two chars in a string.
        foreach (var key in new[] { "left", "backspace" })
        {
            e.Keys.Press(key);
            e.Step();
        }
        e.Keys.Hold("return");
        e.Step();
        Assert.Equal("ended añ港", Heard());
        e.Keys.Release("return");
        e.Keys.Type("unheard");
        e.Step();
        Selection.Current = null;
        Assert.Equal((true, "", "añ港"), (Keys.Up("return"), Heard(), field.Label!.Content));
    }

    /// <summary>
    /// Print sets the letters that the keys from A to Z bear. In the second row V is the 23rd
    /// letter, so it sits on the key called "w".
    /// </summary>
    [Theory]
    [InlineData("ABCDEFGHIJKLMNOPQRSTUVWXYZ", "v")]
    [InlineData("AXJE.UIDCHTNMBRL'POYGKVQF;", "w")]
    public void PastingGoesByTheLetterAndNotByThePlace(string letters, string key)
    {
        var field = Field();
        App.Clipboard = "what she has copied";
        e.Keys.Print(letters);
        e.Keys.Hold("left ctrl");
        e.Step();
        e.Keys.Press(key);
        e.Step();
        Assert.Equal("what she has copied", field.Text);
    }

    [Fact]
    public void ALongInputShowsItsEndAndKeepsItsLimit()
    {
        var field = Field();
        field.CharacterLimit = 40;
        field.Ended.Add(_ => Note("ended"));
        // 37 letters and the 3 characters of "<b>" fill the limit of 40, so "beyond" is dropped.
        // The tag must show as typed text, and the label holds only what fits into the field's
        // 300.
        e.Keys.Type(new string('w', 37) + "<b>beyond");
        e.Step();
        Assert.Equal(40, field.Text.Length);
        Assert.EndsWith("w<b>", field.Label!.Content);
        Assert.InRange(field.Label.PreferredWidth, 250, 300);
        Selection.Current = null;
        Assert.Equal("ended", Heard());
    }

    [Fact]
    public void AFadeRunsInRealTime()
    {
        var image = a.Need<Image>();
        Clock.TimeScale = 0;
        image.FadeAlpha(0, 1);
        // A fade to 0 in one second has lost a quarter after 0.25 seconds, although game time is
        // stopped.
        e.Step(0.25);
        Near(0.75f, image.Color.A);
    }

    /// <summary>
    /// The click gives the field the focus, without which typed keys would not reach it.
    /// </summary>
    private InputField Field()
    {
        var field = e.Make("""<object size="300 40"><Image/><InputField label="Label"/><object name="Label" anchors="0 0 1 1"><Text/></object></object>""", canvas);
        e.Click(field);
        return field.Need<InputField>();
    }
}
