/*
 * Turns pointer events on an on-screen button into a hold and a press that lingers briefly, for
 * code that polls IsPressed or consumes a press with TakePress. Down, up and exit all go through
 * Press, which drops them while the button is disabled and otherwise updates the state, shows the
 * sprite and calls OnPressed. Subclasses override OnPressed for animation or a toggle, and Sprites
 * where the look depends on their state.
 */
namespace Duskwharf;

/// <summary>An on-screen button. It only notes that a finger holds it; the manager asks.</summary>
[NeedsStates("", "Def", "P1", In = "templates/touch/button.xml")]
public class VituralInputButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    public Image? TargetGraphic;
    public Sprite? NormalSprite, PressedSprite, DisableSprite;

    private int _DisableClickCount;
    /// <summary>
    /// Frame of the last press that nobody has taken; a release keeps it. A tap that starts in
    /// frame 100 and is lifted at once still counts in frames 100 and 101, but not in 102. While
    /// this is null the comparison in TakePress is false.
    /// </summary>
    private int? pressedInFrame;

    protected enum Status
    {
        Normal,
        Pressed,
        Disabled,
    }

    [NotData]
    public bool IsPressed { get; set; }

    /// <summary>Counted: each write of false needs its write of true.</summary>
    [NotData]
    public bool IsCanClicked
    {
        get => _DisableClickCount < 1;
        set
        {
            // After two writes of false and one of true the count is 1, so the button stays
            // disabled.
            _DisableClickCount += value ? -1 : 1;
            // Drops a press from before the disabling, which would otherwise still be answered.
            if (!IsCanClicked)
                TakePress();
            Show(IsCanClicked ? Status.Normal : Status.Disabled);
        }
    }

    protected virtual (Sprite? Normal, Sprite? Pressed, Sprite? Disabled) Sprites => (NormalSprite, PressedSprite, DisableSprite);

    /// <summary>True once for each press.</summary>
    public bool TakePress()
    {
        // A tap can be over before anybody has asked.
        var wasPressed = IsPressed || Clock.FrameCount - pressedInFrame <= 1;
        (IsPressed, pressedInFrame) = (false, null);
        return wasPressed;
    }

    public void OnPointerDown(PointerInfo pointer) => Press(true);

    public void OnPointerUp(PointerInfo pointer) => Press(false);

    public void OnPointerExit(PointerInfo pointer) => Press(false);

    protected virtual void OnPressed(bool isDown) { }

    protected override void OnActivate() => Show(IsCanClicked ? Status.Normal : Status.Disabled);

    /// <summary>
    /// Clears the hold, so that a button hidden under a finger does not come back pressed.
    /// </summary>
    protected override void OnDeactivate() => TakePress();

    protected void Show(Status status)
    {
        if ((status == Status.Normal ? Sprites.Normal : status == Status.Pressed ? Sprites.Pressed : Sprites.Disabled) is { } sprite)
            TargetGraphic?.Sprite = sprite;
    }

    private void Press(bool isDown)
    {
        if (!IsCanClicked)
            return;
        (IsPressed, pressedInFrame) = (isDown, isDown ? Clock.FrameCount : pressedInFrame);
        Show(isDown ? Status.Pressed : Status.Normal);
        OnPressed(isDown);
    }
}

/// <summary>Plays "P1" when it is pressed.</summary>
public abstract class VituralAnimatedButton : VituralInputButton
{
    public Animator? TargetAnimPlayer;

    protected override void OnPressed(bool isDown)
    {
        if (isDown)
            TargetAnimPlayer?.PlayFromStart("P1");
    }
}

public sealed class VituralQTEQuitButton : VituralAnimatedButton;

public sealed class VituralQTEButton : VituralAnimatedButton
{
    protected override void OnPressed(bool isDown) => TargetAnimPlayer?.PlayFromStart(isDown ? "P1" : "Def");
}

public sealed class VituralSpeedChangeButton : VituralAnimatedButton
{
    public Sprite? RunSpeedNormalSprite, RunSppedPressedSprite, RunSppedDisableSprite;

    public bool IsOnRunningSpeed { get; private set; } = true;

    protected override (Sprite?, Sprite?, Sprite?) Sprites =>
        IsOnRunningSpeed ? (RunSpeedNormalSprite, RunSppedPressedSprite, RunSppedDisableSprite) : base.Sprites;

    protected override void OnPressed(bool isDown)
    {
        // Only a press flips the speed, as a release passes false. Press has already shown the
        // pressed sprite, so that one comes from the old speed's set, and the release shows the
        // normal sprite of the new.
        IsOnRunningSpeed ^= isDown;
        base.OnPressed(isDown);
    }
}

/// <summary>Acts, goes on to the next line or closes a view, and looks like what it does.</summary>
public sealed class VituralInterationButton : VituralAnimatedButton
{
    public Sprite? SkipDialogNormalSprite, SkipDialogPressedSprite, SkipDialogDisbaleSprite;
    public Sprite? CloseViewNormalSprite, CloseViewPressedSprite, CloseViewDisbaleSprite;

    public enum ButtonFunction
    {
        Interaction,
        SkipDialog,
        CloseView,
    }

    [NotData]
    public ButtonFunction CurFunction
    {
        get;
        set
        {
            field = value;
            // Sprites reads the function just stored, so this has to follow the assignment.
            Show(Status.Normal);
        }
    }

    protected override (Sprite?, Sprite?, Sprite?) Sprites => CurFunction switch
    {
        ButtonFunction.SkipDialog => (SkipDialogNormalSprite, SkipDialogPressedSprite, SkipDialogDisbaleSprite),
        ButtonFunction.CloseView => (CloseViewNormalSprite, CloseViewPressedSprite, CloseViewDisbaleSprite),
        _ => base.Sprites,
    };
}
