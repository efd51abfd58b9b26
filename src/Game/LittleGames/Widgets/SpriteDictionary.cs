namespace Duskwharf;

/// <summary>The pictures of the symbols on keypads.</summary>
public sealed class SpriteDictionary : Component
{
    /// <summary>By the number of the symbol.</summary>
    public List<KeypadSprite> SpriteList = [];

    public sealed class KeypadSprite
    {
        public Sprite? NormalSprite, FocusSprite, PressedSprite;

        /// <summary>As a display shows it.</summary>
        public Sprite? OutputSprite;
    }

    public KeypadSprite GetSpriteByType(int type) => SpriteList[type];

    /// <summary>
    /// Deals out a row's ten digits, each under its symbol. The last of them stands in the middle of the bottom row, between
    /// two keys that keep what the template gave them.
    /// </summary>
    public void KeysArrangement(LittleGameDefine row, List<LockKeypad> keys)
    {
        var last = row.PwdKeysQueue.Count - 1;
        for (var i = 0; i <= last; i++)
        {
            var digit = row.PwdKeysQueue[i];
            keys[i == last ? i + 1 : i].Init(digit, GetSpriteByType((int)row.PwdCharTable[digit == 0 ? last : digit - 1]));
        }
    }
}
