namespace Duskwharf;

public enum PlatformJumpDirection
{
    Left,
    Right,
}

/// <summary>Where a jump would end. With neither a point nor a way on foot there is nothing in reach.</summary>
public readonly record struct JumpFallPoint(bool IsCanWalkThrow, Vector2? FallPoint = null, JumpDownArea? FallGround = null)
{
    /// <summary>She lands so far from an edge.</summary>
    private const float _JumpFallPointCorrectionValue = 0.3f;

    private const float SameLevel = 0.1f, Touching = 0.16f, Beyond = 0.5f;

    /// <summary>Chooses the nearest surface in the rectangle, and marks it as her target; or finds that she can simply walk on.</summary>
    public static JumpFallPoint Find(JumpDownArea standing, List<JumpDownArea> areas, PlatformJumpDirection direction, Vector2 jumpPoint, Bounds rect)
    {
        var (nearest, shortest) = (new JumpFallPoint(false), float.PositiveInfinity);
        foreach (var area in areas)
        {
            if (area == standing || area.IsJumpDisable || !area.IsIn(rect))
                continue;
            if (Math.Abs(area.Height - standing.Height) <= SameLevel && Joins(standing, area, direction) is { } isAhead)
            {
                area.IsRolesTarget |= isAhead;
                return new(true);
            }
            if (LandingX(area, direction, rect) is not { } x)
                continue;
            var landing = new Vector2(x, area.Height);
            if (Vector2.Distance(landing, jumpPoint) is var distance && distance < shortest)
                (nearest, shortest) = (new(false, landing, area), distance);
        }
        nearest.FallGround?.IsRolesTarget = true;
        return nearest;
    }

    /// <summary>True if it lies ahead and touches, false if it reaches on below her feet, and none if there is a gap.</summary>
    private static bool? Joins(JumpDownArea standing, JumpDownArea area, PlatformJumpDirection direction)
    {
        if (direction == PlatformJumpDirection.Right)
        {
            return area.LeftEdge > standing.LeftEdge ? area.LeftEdge - standing.RightEdge <= Touching ? true : null
                : area.LeftEdge < standing.LeftEdge && area.RightEdge - standing.RightEdge > Beyond ? false : null;
        }
        return area.RightEdge < standing.LeftEdge ? standing.LeftEdge - area.RightEdge <= Touching ? true : null
            : standing.LeftEdge - area.LeftEdge > Beyond && area.RightEdge > standing.RightEdge ? false : null;
    }

    /// <summary>As near to the middle of the rectangle as the surface allows.</summary>
    private static float? LandingX(JumpDownArea area, PlatformJumpDirection direction, Bounds rect)
    {
        const float inset = _JumpFallPointCorrectionValue;
        var centre = rect.Center.X;
        if (direction == PlatformJumpDirection.Right)
        {
            return area.RightEdge - rect.Min.X < inset ? null
                : area.LeftEdge >= centre - inset ? area.LeftEdge + inset
                : centre >= area.RightEdge ? area.RightEdge - inset : centre;
        }
        return Math.Abs(area.LeftEdge - rect.Max.X) < inset ? null
            : area.RightEdge <= centre + inset ? centre - Math.Abs(area.RightEdge - centre) - inset
            : centre > area.LeftEdge ? centre : area.LeftEdge + inset;
    }
}
