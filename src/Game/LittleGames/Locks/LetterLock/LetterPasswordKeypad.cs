/*
 * Turns a press and release of the pointer into one letter or one removal for the
 * LetterPasswordLockGame. The state lies in KeypadStatus, whose setter also plays the sounds and
 * changes the looks; the game sets it too, when the choice moves between keys. HostGame is
 * assigned in the game's GameInitialize, and without it a key neither sounds nor types.
 */
namespace Duskwharf;

/// <summary>A key with a letter, in the scene. It types wherever the pointer is let go.</summary>
public sealed class LetterPasswordKeypad : Component, IPointerDown, IPointerUp
{
    /// <summary>What is printed on it, in its three looks.</summary>
    public required SpriteRenderer TargetGraphic;

    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    /// <summary>The letter as it is printed.</summary>
    public Sprite? InputSprite;

    public KeyCode Code;

    public enum KeyCode
    {
        B,
        E,
        N,
        D,
        R,
        I,
        T,
        S,
        K,
        Y,
        F,
        Backspace,
    }

    [NotData]
    public LetterPasswordLockGame? HostGame { get; set; }

    [NotData]
    public KeyLook KeypadStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            // The select sound belongs to the way from Normal to Focus. Coming back from Pressed
            // on release is silent.
            if (value == KeyLook.Pressed)
                HostGame?.AudioKeypadPressed?.Play();
            else if (value == KeyLook.Focus && field == KeyLook.Normal)
                HostGame?.AudioKeypadSelect?.Play();
            field = value;
            TargetGraphic.Sprite = value == KeyLook.Pressed ? PressedSprite : value == KeyLook.Focus ? FocusSprite : NormalSprite;
            Object.Get<KeyCap>()?.Show(value);
        }
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        // Choosing the key gives it Focus, which the next test needs. Without control, a key in
        // Normal therefore stays up.
        if (HostGame is { IsLoseControl: false })
            HostGame.SelectKeypad = this;
        if (KeypadStatus == KeyLook.Focus)
            KeypadStatus = KeyLook.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        // If another key was chosen in between, SelectKeypad has set this one to Normal, and the
        // release types nothing.
        if (KeypadStatus != KeyLook.Pressed)
            return;
        KeypadStatus = KeyLook.Focus;
        if (Code == KeyCode.Backspace)
            HostGame?.OnPasswordRemove();
        else
            HostGame?.OnPasswordInput(this);
    }
}
