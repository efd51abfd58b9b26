namespace Duskwharf;

/// <summary>The way in which a piece is sent on.</summary>
public enum NavigationDirection
{
    Left,
    Right,
    Up,
    Down,
    None,
}

/// <summary>A piece that runs from stop to stop, and can be sent to any that lies straight ahead.</summary>
public static class StraightRun
{
    /// <summary>The stops that follow one another in a direction, the first one too, until a way ends or comes back to one of them.</summary>
    /// <param name="next">The stop at the end of the way that leads there.</param>
    public static IEnumerable<T> From<T>(T first, Func<T, T?> next)
        where T : class
    {
        var passed = new HashSet<T>();
        for (var stop = first; stop is not null && passed.Add(stop); stop = next(stop))
            yield return stop;
    }

    /// <summary>None if no direction will do.</summary>
    public static NavigationDirection Find(Predicate<NavigationDirection> leadsThere) =>
        Enum.GetValues<NavigationDirection>().FirstOrDefault(way => leadsThere(way), NavigationDirection.None);
}
