namespace Duskwharf.StoryPlay;

/// <summary>When and how a game is ended.</summary>
/// <param name="Place">The errand that she is at.</param>
/// <param name="Change">The keys have changed hands that often in it.</param>
/// <param name="Since">Seconds of play since the last change.</param>
/// <param name="Idle">Seconds in which she then touches nothing.</param>
/// <param name="IsTold">The system ends it, and not the window's button.</param>
internal sealed record Moment(string Place, int Change, int Since, double Idle, bool IsTold)
{
    /// <summary>Whatever has opened has said its first line by then.</summary>
    private const double LongIdle = 2.5;

    /// <summary>All ways to end the game now. Her moves are many and much alike, and so each gets one in turn.</summary>
    public static IEnumerable<Moment> Now(string place, KeyWatch watch) =>
        from idle in watch.SecondsSince > 0 || watch.IsAMove ? (double[])[0.5] : [0, 0.5, LongIdle]
        from isTold in watch.IsAMove ? (bool[])[watch.Changes % 2 == 0] : [false, true]
        select new Moment(place, watch.Changes, watch.SecondsSince, idle, isTold);

    public bool IsLongAfter => Since + Idle >= LongIdle;

    /// <summary>One for each change, and both ways in turn for those by which something opens.</summary>
    public bool IsInSample => Since == 0 && Idle == LongIdle && IsTold == (Change / 2 % 2 == 0);

    /// <summary>Whoever reads it can ask for this very one, or by its beginning for all that are like it.</summary>
    public override string ToString() => $"{Place}/{Change}{(Since > 0 ? $"~{Since}" : "")}+{Idle} {(IsTold ? "system" : "window")}";
}
