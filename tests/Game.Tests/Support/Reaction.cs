namespace Duskwharf.Tests.Support;

/// <summary>Somebody answers what she sees that many seconds later, and each time a little sooner or later than that.</summary>
internal sealed class Reaction(double seconds, int seed)
{
    /// <summary>Of quick hands, of most at their first try, and of slow ones.</summary>
    public const double None = 0, Newcomer = 0.25, Slow = 0.4;

    private const double Unsteadiness = 0.04;

    private readonly Random luck = new(seed);

    public double Seconds => seconds;

    /// <summary>Seconds from the sight to the deed.</summary>
    public double Next() => seconds == None ? 0 : Math.Max(0, seconds + Unsteadiness * Error());

    /// <summary>What was so when her hand was told of it. Ask in every frame.</summary>
    public Func<bool> Sees(Func<bool> what)
    {
        var (onItsWay, last, seen) = (new Queue<(double At, bool IsSo)>(), false, false);
        return () =>
        {
            if (what() != last)
                onItsWay.Enqueue((Clock.Now + Next(), last = !last));
            while (onItsWay.TryPeek(out var next) && Clock.Now >= next.At)
                seen = onItsWay.Dequeue().IsSo;
            return seen;
        };
    }

    // Mostly between -1 and 1.
    private double Error() => Math.Sqrt(-2 * Math.Log(1 - luck.NextDouble())) * Math.Cos(Math.Tau * luck.NextDouble());
}
