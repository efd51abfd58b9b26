namespace Duskwharf;

/// <summary>What has to be corrected in flight, since one throw alone would not end where it should.</summary>
public enum JumpRevision
{
    None,

    /// <summary>Straight up past the edge, and only then over it.</summary>
    OverTheEdge,

    /// <summary>It would carry her past the far edge, and so ends above it.</summary>
    StopAbove,
}

/// <summary>How she has to leave the ground to land somewhere.</summary>
public readonly record struct JumpArc(Vector2 Velocity, Vector2 Landing, JumpRevision Revision = JumpRevision.None)
{
    private const float _JumpTime = 0.8f;
    private const float HalfGravity = Physics.Gravity / 2;
    private const float Margin = 0.15f, Clearance = 0.1f;
    private const float SlowestRise = 1, RiseStep = 0.05f;
    private const float BarelyForward = 0.000001f;

    /// <param name="from">Left and right edge of what she leaves.</param>
    /// <param name="onto">Left and right edge of where she lands. Its height is that of <paramref name="end"/>.</param>
    /// <param name="headroom">So high she must rise above an edge to pass it.</param>
    public static JumpArc Find(Vector2 start, Vector2 end, (float Left, float Right) from, (float Left, float Right) onto, bool toTheRight, float headroom)
    {
        var way = end - start;
        var plain = new JumpArc(new(way.X / _JumpTime, (way.Y + HalfGravity * _JumpTime * _JumpTime) / _JumpTime), end);
        return way.Y > 0 ? Up(plain, start, onto, toTheRight, headroom) : way.Y < 0 ? Down(plain, start, from, onto, toTheRight) : plain;
    }

    private static JumpArc Up(JumpArc plain, Vector2 start, (float Left, float Right) onto, bool toTheRight, float headroom)
    {
        var (edge, before, inside) = toTheRight ? (onto.Left, onto.Left - Margin, onto.Left + Margin) : (onto.Right, onto.Right + Margin, onto.Right - Margin);
        var height = plain.Landing.Y;
        if (toTheRight ? start.X > edge + Margin : start.X < edge - Margin)
            return plain;
        var there = (before - start.X) / plain.Velocity.X;
        if (start.Y + plain.Velocity.Y * there - HalfGravity * there * there > height)
            return plain;

        var rise = SlowestRise;
        float? time;
        while ((time = TimeToFall(rise, start.Y - height - headroom)) is null)
            rise += RiseStep;
        var speed = (before - start.X) / time.Value;
        speed = toTheRight ? speed < 0 ? BarelyForward : speed : speed > 0 ? -BarelyForward : speed;
        return new(new(speed, rise), new(inside, height), JumpRevision.OverTheEdge);
    }

    private static JumpArc Down(JumpArc plain, Vector2 start, (float Left, float Right) from, (float Left, float Right) onto, bool toTheRight)
    {
        var edge = toTheRight ? from.Right + Margin : from.Left - Margin;
        var (speed, height) = (plain.Velocity.X, plain.Landing.Y);
        if (TimeToFall(plain.Velocity.Y, 0) is not { } back || (toTheRight ? start.X + speed * back >= edge : start.X + speed * back <= edge))
            return plain;

        // It would come down on what she has just left.
        var there = Math.Abs(edge - start.X) / Math.Abs(speed);
        var rise = (HalfGravity * there * there + Clearance) / there;
        var landing = start.X + speed * (TimeToFall(rise, start.Y - height) ?? 0);
        var last = toTheRight ? onto.Right - Margin : onto.Left + Margin;
        return (toTheRight ? landing > last : landing < last)
            ? new(new(speed, rise), new(last, height), JumpRevision.StopAbove)
            : new(new(speed, rise), new(landing, height));
    }

    /// <summary>When something thrown up from a height passes 0 on its way down. None if it never comes there.</summary>
    private static float? TimeToFall(float rise, float height) =>
        rise * rise + 4 * HalfGravity * height is >= 0 and var under ? (rise + MathF.Sqrt(under)) / (2 * HalfGravity) : null;
}
