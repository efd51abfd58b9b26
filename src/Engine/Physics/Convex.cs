/*
 * Measures how far two convex pieces are apart or overlap, and where a ray enters one. A circle is
 * a single corner with a radius, so the loops over corners serve both kinds. Place has to fill the
 * corners before anything is asked. Approach then lets each piece measure the other, by edges
 * first and by nearest points where they are apart, and keeps one answer.
 */
namespace Engine2D;

/// <summary>How near two things come. The normal points from the second to the first.</summary>
/// <param name="Gap">Negative when they overlap.</param>
internal readonly record struct Approach(float Gap, Vector2 Point, Vector2 Normal)
{
    public static readonly Approach Far = new(float.PositiveInfinity, default, default);
}

/// <summary>A convex piece of a shape, in the world: corners counter-clockwise, or one point with a radius.</summary>
internal sealed class Convex(int corners)
{
    public Vector2[] Corners { get; } = new Vector2[corners];
    public float Radius { get; set; }

    public bool IsCircle => Corners.Length == 1;

    public Bounds Bounds
    {
        get
        {
            var box = new Bounds(Corners[0], Corners[0]);
            foreach (var corner in Corners)
                box = box.Union(new Bounds(corner, corner));
            return box.Grown(Radius);
        }
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    public void Place(ReadOnlySpan<Vector2> local, Matrix3x2 toWorld)
    {
        for (var i = 0; i < local.Length; i++)
            Corners[i] = Vector2.Transform(local[i], toWorld);
        // Mirroring turns the order clockwise, and Outward would then point inward.
        if (toWorld.GetDeterminant() < 0)
            Array.Reverse(Corners);
    }

    public bool Contains(Vector2 point) => IsCircle ? Vector2.Distance(point, Corners[0]) <= Radius : Separation([point]).Gap <= 0;

    public Approach Approach(Convex other)
    {
        var (mine, theirs) = (Separation(other.Corners), other.Separation(Corners));
        // Our own normal runs from us to the other, so it is flipped; theirs already points at us.
        var widest = mine.Gap > theirs.Gap ? mine with { Normal = -mine.Normal } : theirs;
        // Beyond a corner the edge lines say too little: a point 3 right of and 4 above a box's
        // corner is 4 from the line but 5 from the box. Two circles have no edges at all.
        if (widest.Gap > 0 || (IsCircle && other.IsCircle))
        {
            (mine, theirs) = (Nearest(other.Corners), other.Nearest(Corners));
            widest = mine.Gap < theirs.Gap ? mine with { Normal = -mine.Normal } : theirs;
        }
        // Corners hold only a circle's centre, so radii come off here: centres 3 apart with radii
        // 1 and 1.5 leave 0.5.
        return widest with { Gap = widest.Gap - Radius - other.Radius, Point = widest.Point - widest.Normal * (Radius - other.Radius) };
    }

    /// <summary>Where a ray that starts outside enters; the gap is the way that it has gone. The direction has length 1.</summary>
    public Approach Cast(Vector2 from, Vector2 direction)
    {
        if (IsCircle)
        {
            var toCentre = Corners[0] - from;
            var (along, aside) = (Vector2.Dot(toCentre, direction), Cross(direction, toCentre));
            // A centre 10 along and 3 aside with radius 5 is entered at 10 - 4 = 6. A ray that
            // passes wide gets NaN, which fails the next test and counts as a miss.
            var way = along - MathF.Sqrt(Radius * Radius - aside * aside);
            return way >= 0 ? new(way, from + direction * way, (direction * way - toCentre) / Radius) : Engine2D.Approach.Far;
        }

        // The ray enters at the last edge it crosses inward and leaves at the first it crosses
        // outward. A piece behind the start has a negative leave, below enter, and is missed.
        var (enter, leave, normal) = (0f, float.PositiveInfinity, -direction);
        for (var i = 0; i < Corners.Length; i++)
        {
            var outward = Outward(i);
            var (outside, speed) = (Vector2.Dot(outward, from - Corners[i]), Vector2.Dot(outward, direction));
            if (speed > 0)
                leave = Math.Min(leave, -outside / speed);
            else if (speed < 0 && -outside / speed > enter)
                (enter, normal) = (-outside / speed, outward);
            else if (speed == 0 && outside > 0)
                return Engine2D.Approach.Far;
        }
        return enter <= leave ? new(enter, from + direction * enter, normal) : Engine2D.Approach.Far;
    }

    private Vector2 CornerAfter(int i) => Corners[i + 1 == Corners.Length ? 0 : i + 1];

    private Vector2 Outward(int i)
    {
        var edge = CornerAfter(i) - Corners[i];
        // Equal neighbouring corners have no direction, and normalizing zero would give NaN.
        return edge == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new(edge.Y, -edge.X));
    }

    // The edge of ours that all the points lie farthest outside of, with its outward normal.
    private Approach Separation(ReadOnlySpan<Vector2> points)
    {
        // A circle returns this unchanged, so a polygon's answer beats it in Approach.
        var widest = new Approach(float.NegativeInfinity, default, default);
        for (var i = 0; i < Corners.Length && !IsCircle; i++)
        {
            var outward = Outward(i);
            var deepest = Engine2D.Approach.Far;
            foreach (var point in points)
            {
                if (Vector2.Dot(outward, point - Corners[i]) is var gap && gap < deepest.Gap)
                    deepest = new(gap, point, outward);
            }
            if (deepest.Gap > widest.Gap && outward != Vector2.Zero)
                widest = deepest;
        }
        return widest;
    }

    // The point that is nearest to our outline, with the direction from us to it.
    private Approach Nearest(ReadOnlySpan<Vector2> points)
    {
        var nearest = Engine2D.Approach.Far;
        for (var i = 0; i < Corners.Length; i++)
        {
            var edge = CornerAfter(i) - Corners[i];
            foreach (var point in points)
            {
                // Clamped to stay on the edge; a circle's only edge has no length, so its centre
                // is measured.
                var along = edge == Vector2.Zero ? 0 : Mathx.Clamp01(Vector2.Dot(point - Corners[i], edge) / edge.LengthSquared());
                var away = point - (Corners[i] + edge * along);
                if (away.Length() is var gap && gap < nearest.Gap)
                    nearest = new(gap, point, gap == 0 ? Vector2.UnitY : away / gap);
            }
        }
        return nearest;
    }
}
