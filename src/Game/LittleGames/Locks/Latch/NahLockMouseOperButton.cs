/*
 * Keeps one status and draws the sprite from it. The pointer takes it from Normal to Focus to
 * Pressed and back, each step through Change, while leaving or deactivation returns it to Normal
 * whether or not the game has control.
 */
namespace Duskwharf;

/// <summary>The look of a button in the scene. What it does is the matter of the button beside it.</summary>
public sealed class NahLockMouseOperButton : ThreeLooks, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public required AuxiliaryUnlockMananger HostGame;

    private Status ButtonStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Object.Need<SpriteRenderer>().Sprite = SpriteOf(value);
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => Change(Status.Normal, Status.Focus);

    public void OnPointerExit(PointerInfo pointer) => ButtonStatus = Status.Normal;

    public void OnPointerDown(PointerInfo pointer) => Change(Status.Focus, Status.Pressed);

    public void OnPointerUp(PointerInfo pointer) => Change(Status.Pressed, Status.Focus);

    protected override void OnDeactivate() => ButtonStatus = Status.Normal;

    /// <summary>
    /// Takes the step only from the expected status. A release after the pointer has left finds
    /// Normal instead of Pressed and does nothing.
    /// </summary>
    private void Change(Status from, Status to)
    {
        if (ButtonStatus == from && !HostGame.IsLoseControl)
            ButtonStatus = to;
    }
}
