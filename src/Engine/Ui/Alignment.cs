/*
 * Places a box inside another by turning an alignment into fractions of the free space, with y up.
 */
namespace Engine2D;

public enum Alignment
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

internal static class Alignments
{
    /// <summary>A box of that size, placed inside another.</summary>
    public static Bounds Place(this Alignment alignment, Vector2 size, Bounds inside)
    {
        var corner = inside.Min + (inside.Size - size) * alignment.Fractions();
        return new(corner, corner + size);
    }

    /// <summary>
    /// Relies on the order of the enum, three to a row from the top: Right is 5, which gives x = 2
    /// / 2 = 1 and y = 1 - 1 / 2 = 0.5.
    /// </summary>
    public static Vector2 Fractions(this Alignment alignment) => new((int)alignment % 3 / 2f, 1 - (int)alignment / 3 / 2f);
}
