/*
 * Keeps the look of one key in a lift panel: a press sets the pressed look, and the frame hook
 * puts the normal one back once the mouse button comes up. ElevatorKeyPanel reads the kind, event
 * and pictures stored here and decides what a click does.
 */
namespace Duskwharf;

public sealed class ElevatorButton : BaseLittleGameWidget
{
    public Type ButtonType;

    /// <summary>It works, and changes its look.</summary>
    public bool IsActive;

    /// <summary>Of a floor. 0 for none.</summary>
    [RefersTo<EventExDefine>] public int OnClickEventId;

    public Sprite? NormalStateSprite, FocusStateSprite, PressedStateSprite;

    /// <summary>What the display shows for it.</summary>
    public Sprite? PrintSprite;

    public enum Type
    {
        Normal,
        Exit,
        Confirm,
    }

    [NotData]
    public KeyLook CurrentState
    {
        get;
        set
        {
            field = value;
            if (IsActive)
                _Icon?.Sprite = value == KeyLook.Pressed ? PressedStateSprite : value == KeyLook.Focus ? FocusStateSprite : NormalStateSprite;
        }
    }

    private Image? _Icon => field ??= KeyCap.PrintOf(Object).Get<Image>();

    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        if (GameController is { IsLoseControl: false })
            CurrentState = KeyLook.Pressed;
    }

    protected override void OnFrame()
    {
        // Asks the mouse itself, so a key that the pointer has left while pressed comes up too.
        if (CurrentState != KeyLook.Normal && Mouse.Up(0))
            CurrentState = KeyLook.Normal;
    }
}
