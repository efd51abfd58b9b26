namespace Duskwharf;

/// <summary>How keys and pads choose on a keypad. The focus goes round at its ends.</summary>
public static class KeyGrid
{
    public const int Columns = 3;

    public static int Wrap(int index, int count) => index < 0 ? index + count : index >= count ? index - count : index;

    /// <summary>How many keys further the direction leads that was pressed in this frame; 0 without one.</summary>
    public static int PressedStep()
    {
        var way = InputControl.GetAxisDownInUI();
        if (way == Vector2.Zero)
            return 0;
        return Math.Abs(way.X) > Math.Abs(way.Y) ? Math.Sign(way.X) : -Columns * Math.Sign(way.Y);
    }
}
