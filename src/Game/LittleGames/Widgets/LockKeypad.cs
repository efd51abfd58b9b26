/*
 * Ties a digit to the sprites of its symbol and draws the key's look. SpriteDictionary deals both
 * out through Init; from then on, setting KeypadState swaps the sprite and hands the look to a
 * KeyCap on the same object, if there is one.
 */
namespace Duskwharf;

/// <summary>A key whose value and print its puzzle deals out.</summary>
public sealed class LockKeypad : BaseLittleGameWidget
{
    /// <summary>Shows its print.</summary>
    public required Image ImageBackground;

    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    /// <summary>What a display shows for it.</summary>
    public Sprite? OutputSprite;

    public Value KeypadValue;

    public enum Value
    {
        KeyBackspace = -2,
        KeyQuit = -1,
        Key0 = 0,
        Key1,
        Key2,
        Key3,
        Key4,
        Key5,
        Key6,
        Key7,
        Key8,
        Key9,
    }

    [NotData]
    public KeyLook KeypadState
    {
        get;
        set
        {
            // The same look set again is still drawn and passed on, so a repeated Focus takes the
            // ring back.
            field = value;
            ImageBackground.Sprite = value == KeyLook.Pressed ? PressedSprite : value == KeyLook.Focus ? FocusSprite : NormalSprite;
            Object.Get<KeyCap>()?.Show(value);
        }
    }

    public void Init(int value, SpriteDictionary.KeypadSprite sprites)
    {
        KeypadValue = (Value)value;
        (NormalSprite, FocusSprite, PressedSprite, OutputSprite) = (sprites.NormalSprite, sprites.FocusSprite, sprites.PressedSprite, sprites.OutputSprite);
        // Set directly, so KeypadState and the KeyCap stay as they were.
        ImageBackground.Sprite = NormalSprite;
    }
}
