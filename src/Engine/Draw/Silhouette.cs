namespace Engine2D;

/// <summary>
/// Eight sides around all that is seen of a picture, in fractions of its frame. Holes and dents belong to it, so that a key is a key between its
/// letters, too. A soft shadow doesn't.
/// </summary>
/// <param name="Box">The upright sides.</param>
/// <param name="Sum">The smallest and the largest x + y: the slanting sides at the lower left and the upper right.</param>
/// <param name="Difference">The smallest and the largest x - y: those at the upper left and the lower right.</param>
public readonly record struct Silhouette(Bounds Box, Vector2 Sum, Vector2 Difference)
{
    /// <summary>All of the frame.</summary>
    public static readonly Silhouette Frame = new(new(0, 0, 1, 1), new(0, 2), new(-1, 1));

    public float[] Numbers => [Box.Min.X, Box.Min.Y, Box.Max.X, Box.Max.Y, Sum.X, Sum.Y, Difference.X, Difference.Y];

    public static Silhouette Around(List<Vector2> points) => points is []
        ? Frame
        : new(
            new(new Vector2(points.Min(static at => at.X), points.Min(static at => at.Y)), new Vector2(points.Max(static at => at.X), points.Max(static at => at.Y))),
            new(points.Min(static at => at.X + at.Y), points.Max(static at => at.X + at.Y)),
            new(points.Min(static at => at.X - at.Y), points.Max(static at => at.X - at.Y)));

    public bool Contains(Vector2 place) => Box.Contains(place) && IsBetween(place.X + place.Y, Sum) && IsBetween(place.X - place.Y, Difference);

    internal static Silhouette? From(float[] numbers) => numbers is [var left, var bottom, var right, var top, var sum, var sumTo, var difference, var differenceTo]
        ? new(new(new Vector2(left, bottom), new Vector2(right, top)), new(sum, sumTo), new(difference, differenceTo))
        : null;

    private static bool IsBetween(float value, Vector2 ends) => value >= ends.X && value <= ends.Y;
}
