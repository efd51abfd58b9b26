/*
 * Drives single widgets with a simulated mouse and keys, in a bare session without the game's own
 * start. Each test builds its widget from markup, gives input and steps frames before it asserts,
 * since the widgets take in input only as frames run. The session is shared by the steps of one
 * test and disposed after it.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf.Tests.UI;

public sealed class ButtonTests : IDisposable
{
    private readonly HeadlessSession e = Playing.Bare();

    public void Dispose() => e.Dispose();

    [Fact]
    public void AVirtualButtonReportsFocusHoldingAndClickButNoClickWhenDraggedOff()
    {
        var button = e.Make("""<object><Canvas/><use template="ui/button"/></object>""").GetBelow<LittleGameVirtualButton>()!;
        var told = "";
        button.onFocus += () => told += "f";
        button.onPress += () => told += "p";
        button.onClick += () => told += "c";
        e.Mouse.MoveTo(button.Object);
        e.Step();
        e.Mouse.Down();
        e.Run(2);
        Assert.Equal("button_pressed", button.image!.ShownSprite!.Name);
        e.Mouse.Up();
        e.Step();
        // One hover frame, two held frames and the release give this: "p" comes once for each
        // frame held, "c" once on release.
        Assert.Equal(("ffppc", "button"), (told, button.image.ShownSprite!.Name));

        e.Mouse.Down();
        e.Step();
        e.Mouse.MoveTo(5, 5);
        e.Step();
        e.Mouse.Up();
        e.Step();
        // The second round adds only "fp": once the pointer has left, neither holding nor the
        // release is reported.
        Assert.Equal("ffppcfp", told);
    }

    [Theory]
    [InlineData(false, "button_pressed", 1)]
    [InlineData(true, "button", 0)]
    public void AThreeSpriteButtonIgnoresThePointerWithoutControl(bool lost, string whileHeld, int expectedClicks)
    {
        var button = e.Make($"""
            <object><Canvas/><use template="ui/plate">
             <CustomUIButton targetGraphic="Image" normalStateSprite="ui/button" pressedStateSprite="ui/button_pressed" isLoseControl="{lost}"/>
            </use></object>
            """).GetBelow<CustomUIButton>()!;
        var clicks = 0;
        button.OnclickAction = () => clicks++;
        e.Mouse.MoveTo(button.Object);
        e.Mouse.Down();
        e.Step();
        // Without control the sprite stays normal while the mouse is down. After the release both
        // rows show "button", so only this look and the click count tell them apart.
        Assert.Equal(whileHeld, button.TargetGraphic.Sprite!.Name);
        e.Mouse.Up();
        e.Step();
        Assert.Equal((expectedClicks, "button"), (clicks, button.TargetGraphic.Sprite!.Name));
    }

    [Fact]
    public void ThePointerTakesTheFocusBackFromKeysByMovingOnTheSameButton()
    {
        var button = e.Make("""
            <object><Canvas/><object size="200 100"><UIButton normalImg="ui/button" pitchOnImg="ui/button_focus"/><object name="ClickRect" size="200 100"/></object></object>
            """).GetBelow<UIButton>()!;
        button.SetNotUpdate(true);
        // The focused state is set by this handler, so the asserts below show whether the pointer
        // had it called.
        button.onPitchClick = () => button.SetPichOnState = true;
        e.Mouse.MoveTo(button.Object);
        e.Step();
        Assert.Equal(UIButtonState.PitchOn, button.State);

        button.SetNormalState = true;
        // The pointer rests on the button during this frame, and that alone must not undo what the
        // keys did.
        e.Step();
        Assert.Equal(UIButtonState.Normal, button.State);
        e.Mouse.MoveTo(button.Object.Position.X + 5, button.Object.Position.Y);
        e.Step();
        Assert.Equal(UIButtonState.PitchOn, button.State);
    }

    [Fact]
    public void ALongPageScrollsByKeysAndWheelAndStopsAtItsEnds()
    {
        // Set before the view is made, as the test reads its English page.
        LocalizationManager.Instance.CurLanguage = GameLanguage.English;
        var view = e.Make("""<object><Canvas/><use template="ui/page" active="true"/></object>""").GetBelow<NoticeView>()!;
        var page = view.English;
        e.Run(2);
        Assert.False(page.Bar!.Object.Active);
        page.Content!.Object.Need<Text>().Content = string.Join('\n', Enumerable.Range(0, 20));
        e.Keys.Hold("down");
        e.RunSeconds(2);
        // Two seconds are more than 20 lines need, so the offset must stop at the range. The bar
        // runs the other way: 1 at the top, 0 at the end.
        Assert.Equal((page.Range, 0, true), (page.Offset, page.Bar.Value, page.Bar.Object.Active));
        e.Keys.Release("down");
        e.Mouse.MoveTo(page.Object);
        e.Mouse.Wheel(100);
        e.Run(2);
        Assert.Equal((0, 1), (page.Offset, page.Bar.Value));
    }
}
