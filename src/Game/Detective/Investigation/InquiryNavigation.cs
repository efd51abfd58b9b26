namespace Duskwharf;

/// <summary>Where the focus goes among clues that lie anywhere on a picture.</summary>
public static class InquiryNavigation
{
    private const float SameDistance = 0.5f, SameOffset = 0.125f;

    /// <summary>The nearest one on that side. Of two that are about as near, the one that lies straighter, or a little off but nearer along the way.</summary>
    public static T? Towards<T>(T? from, List<T> targets, Vector2 direction)
        where T : Component
    {
        if (from is null)
            return null;
        var (best, bestWay) = (default(T), Vector2.Zero);
        foreach (var target in targets)
        {
            var way = (target.Object.Position - from.Object.Position).XY;
            if (target == from || Vector2.Dot(way, direction) <= 0)
                continue;
            if (best is null || IsBetter(way, bestWay, direction))
                (best, bestWay) = (target, way);
        }
        return best;
    }

    private static bool IsBetter(Vector2 way, Vector2 best, Vector2 direction)
    {
        var nearer = best.Length() - way.Length();
        if (Math.Abs(nearer) >= SameDistance)
            return nearer > 0;
        var aside = Aside(way) - Aside(best);
        return aside < 0 || (aside < SameOffset && Vector2.Dot(way, direction) < Vector2.Dot(best, direction));

        float Aside(Vector2 one) => Math.Abs(direction.X == 0 ? one.X : one.Y);
    }
}
