namespace Duskwharf.StoryPlay;

/// <summary>What ends a game.</summary>
internal enum End
{
    Window,
    System,

    /// <summary>The process is gone, and only what lies on the disk counts.</summary>
    Crash,
}

/// <summary>When and how a game is ended.</summary>
/// <param name="Place">The errand that she is at.</param>
/// <param name="Change">The keys have changed hands that often in it.</param>
/// <param name="Since">Seconds of play since the last change.</param>
/// <param name="Way">What she does until then.</param>
internal sealed record Moment(string Place, int Change, int Since, Way Way)
{
    /// <summary>Whatever has opened has said its first line by then, and whoever is free has rested.</summary>
    private const double Long = 2.5;

    private static readonly Way[] fromFreedom = [new(0, End.Window), new(0.5, End.System), new(0.5, End.Window, IsInHerBag: true), new(Long, End.Crash, IsInHerBag: true), new(Long, End.Crash)];
    private static readonly Way[] fromWhatOpens = [new(0, End.Window), new(0, End.System), new(0.5, End.Window), new(0.5, End.System), new(Long, End.Window), new(Long, End.System)];
    private static readonly Way[] fromWhatLasts = [new(0.5, End.Window), new(0.5, End.System)];

    public bool IsLongAfter => Since + Way.Idle >= Long;

    /// <summary>All ways to end the game now. Her moves are many and much alike, and so each gets one in turn.</summary>
    public static IEnumerable<Moment> Now(string place, KeyWatch watch)
    {
        var ways = watch.IsFree ? fromFreedom : watch.IsAMove || watch.SecondsSince > 0 ? fromWhatLasts : fromWhatOpens;

        // Every other change is a beginning.
        return (watch.IsAMove ? [ways[watch.Changes / 2 % ways.Length]] : ways).Select(way => new Moment(place, watch.Changes, watch.SecondsSince, way));
    }

    /// <summary>The one that tells most, and of several those in turn.</summary>
    public static Moment OneOf(string place, KeyWatch watch, int turn)
    {
        var ways = watch.IsFree ? fromFreedom[2..] : watch.IsAMove ? fromWhatLasts : fromWhatOpens[4..];
        return new(place, watch.Changes, watch.SecondsSince, ways[turn % ways.Length]);
    }

    /// <summary>Whoever reads it can ask for this very one, or by its beginning for all that are like it.</summary>
    public override string ToString() => $"{Place}/{Change}{(Since > 0 ? $"~{Since}" : "")}+{Way}";
}

/// <param name="Idle">Seconds in which she touches nothing.</param>
/// <param name="IsInHerBag">She looks into it meanwhile.</param>
internal sealed record Way(double Idle, End End, bool IsInHerBag = false)
{
    public override string ToString() => $"{Idle} {End}{(IsInHerBag ? " in her bag" : "")}".ToLowerInvariant();
}
