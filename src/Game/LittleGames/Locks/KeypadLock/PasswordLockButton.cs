/*
 * Holds the keys and the digits of a keypad lock. A key decides nothing itself: it hands its
 * pointer events to the PasswordLockGame above it, which sets MyState in return, and that setter
 * changes the picture and the cap. PasswordLockNumber just shows the sprite it is given.
 */
namespace Duskwharf;

/// <summary>A key. Only the one with the focus can be pressed, and pointing at it gives it the focus.</summary>
public sealed class PasswordLockButton : Component, IPointerEnter, IPointerDown, IPointerUp
{
    /// <summary>What is printed on it, in its three looks.</summary>
    public Sprite? NormalState, FocusState, SelectedState;

    public NumberType MyNumber = NumberType.Number1;

    /// <summary>
    /// From Number0 up, the value is the digit itself, because the game casts it to int for the
    /// typed code. The two negative ones are commands, sorted out before that cast.
    /// </summary>
    public enum NumberType
    {
        NumberSharp = -2,
        NumberStar = -1,
        Number0 = 0,
        Number1,
        Number2,
        Number3,
        Number4,
        Number5,
        Number6,
        Number7,
        Number8,
        Number9,
    }

    [NotData]
    public KeyLook MyState
    {
        get;
        set
        {
            field = value;
            MyImage?.Sprite = value == KeyLook.Pressed ? SelectedState : value == KeyLook.Focus ? FocusState : NormalState;
            Object.Get<KeyCap>()?.Show(value);
        }
    } = KeyLook.Focus;

    /// <summary>
    /// Looked up on first use and then kept. A null is not kept, so a failed search is repeated,
    /// with its logged error, at the next use.
    /// </summary>
    private Image? MyImage => field ??= PasswordLockNumber.ImageOf(KeyCap.PrintOf(Object));

    private PasswordLockGame? MyRoot => field ??= Object.GetAbove<PasswordLockGame>();

    public void OnPointerEnter(PointerInfo pointer) => MyRoot?.OnButtonEnter(this);

    public void OnPointerDown(PointerInfo pointer) => MyRoot?.OnButtonClickDown(this);

    public void OnPointerUp(PointerInfo pointer) => MyRoot?.OnButtonClickUp(this);
}

/// <summary>A digit of the display.</summary>
public sealed class PasswordLockNumber : Component
{
    private Image? MyImage => field ??= ImageOf(Object);

    public void Show(Sprite digit) => MyImage?.Sprite = digit;

    internal static Image? ImageOf(SceneObject owner)
    {
        var image = owner.GetBelow<Image>();
        if (image is null)
            Debugger.LogError("未找到Image组件");
        return image;
    }
}
