namespace Duskwharf;

/// <summary>How latches slide.</summary>
public static class LatchBoard
{
    private const float Tolerance = 0.0005f;

    public static bool IsAt(Vector2 a, Vector2 b) => Math.Abs(a.X - b.X) <= Tolerance && Math.Abs(a.Y - b.Y) <= Tolerance;

    /// <summary>
    /// The last free slot before another latch, before a slot that is broken on the side that faces it, or at the end of the row.
    /// </summary>
    public static Nahlock? Slide(List<Nahlock> slots, List<Vector2> latches, Vector2 from, Direction direction)
    {
        var ahead = direction.ToVector();
        Nahlock? last = null;
        foreach (var slot in slots.Where(IsAhead).OrderBy(slot => Vector2.Dot(slot.Place - from, ahead)))
        {
            if (slot.IsBrokenTowards(Opposite(direction)) || latches.Exists(latch => IsAt(latch, slot.Place)))
                break;
            last = slot;
        }
        return last;

        bool IsAhead(Nahlock slot)
        {
            var away = slot.Place - from;
            return Vector2.Dot(away, ahead) > Tolerance && Math.Abs(away.X * ahead.Y - away.Y * ahead.X) <= Tolerance;
        }
    }

    private static Direction Opposite(Direction direction) => (Direction)(((int)direction + 2) % 4);
}
