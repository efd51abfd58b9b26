namespace Duskwharf;

/// <summary>Finds where a focus goes on a board, a list or a puzzle that is worked with a pad or the arrow keys.</summary>
public static class AutoNavigationHelper
{
    /// <summary>The nearest target ahead.</summary>
    /// <param name="ignoreDistance">A step sideways leaves out what lies within this distance of its own column; one up or down, of its own row.</param>
    public static T? InvokeNavigation<T>(T? navRequester, List<T> navTargets, Vector2 navDirection, float ignoreDistance)
        where T : Component =>
        Nearest(navRequester, navTargets, navDirection, away =>
            (navDirection.Y == 0 && Math.Abs(away.X) <= ignoreDistance) || (navDirection.X == 0 && Math.Abs(away.Y) <= ignoreDistance));

    /// <summary>The nearest target ahead in the same row, or in the same column.</summary>
    /// <param name="ignoreDistance">How far a target may stand out of line.</param>
    public static T? InvokeNavigation2<T>(T? navRequester, List<T> navTargets, Vector2 navDirection, float ignoreDistance)
        where T : Component =>
        Nearest(navRequester, navTargets, navDirection, away =>
            (navDirection.X != 0 && Math.Abs(away.Y) >= ignoreDistance) || (navDirection.Y != 0 && Math.Abs(away.X) >= ignoreDistance));

    private static T? Nearest<T>(T? from, List<T> targets, Vector2 direction, Predicate<Vector3> isLeftOut)
        where T : Component
    {
        var (best, bestDistance) = (default(T), float.PositiveInfinity);
        foreach (var target in from is null ? [] : targets)
        {
            var away = target.Object.Position - from!.Object.Position;
            if (target != from && !isLeftOut(away) && Vector2.Dot(away.XY, direction) > 0 && away.Length() < bestDistance)
                (best, bestDistance) = (target, away.Length());
        }
        return best;
    }
}
