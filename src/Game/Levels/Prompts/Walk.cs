namespace Duskwharf;

/// <summary>Her way along a floor, and whether she still comes nearer.</summary>
internal sealed class Walk
{
    public const float RunsFrom = 3;

    private const float IsThereAt = 0.05f, SlowsDownAt = 1;
    private const double LongestStop = 0.3;

    private float? goal;
    private float nearest = float.MaxValue;
    private double cameNearerAt = Clock.Now;

    /// <summary>How far to her right; 0 once she is there.</summary>
    public float Left => goal is { } x && RoleManager.Instance?.GetRole() is { } her && x - her.GetPosition().X is var way && Math.Abs(way) > IsThereAt ? way : 0;

    /// <summary>Of her goal, as she walked.</summary>
    public int Side { get; private set; }

    public bool Runs { get; private set; }

    /// <summary>Something is in her way, or she is there.</summary>
    public double SecondsOfRest => Clock.Now - cameNearerAt;

    public bool HasStopped => Left == 0 || SecondsOfRest > LongestStop;

    /// <summary>In each frame: it may move.</summary>
    public void GoTo(float x)
    {
        if (x != goal)
            (goal, nearest) = (x, float.MaxValue);
        var way = Math.Abs(Left);
        if (way < nearest)
            (nearest, cameNearerAt) = (way, Clock.Now);
        (Side, Runs) = (Math.Sign(Left), way > (Runs ? SlowsDownAt : RunsFrom));
    }

    /// <summary>She stays where she is, until she is sent on.</summary>
    public void End() => (goal, Runs) = (null, false);
}
