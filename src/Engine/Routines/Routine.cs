namespace Engine2D;

/// <summary>A running sequence of steps. One step runs per frame, or after the wait that the last one yielded.</summary>
public sealed class Routine : IWaitable, IMortal
{
    private const double TimeTolerance = 0.0001;

    private static long made;

    private IEnumerator steps;
    private Stack<IEnumerator>? outer;
    private bool ended;
    private bool isStepping;
    private bool paused;
    private object? waitingFor;
    private RoutinePhase phase = RoutinePhase.Frame;
    private double secondsLeft;

    // The frame, or for a physics wait the physics step, in which the wait began. It ends in a later one.
    private int waitBegan;

    internal Routine(IEnumerator steps, IMortal? owner, CodePlace startedAt, Wait? firstWait = null)
    {
        this.steps = steps;
        Owner = owner;
        StartedAt = startedAt;
        Begin(firstWait);
    }

    /// <summary>Raised when the last step has returned; not when the routine is stopped or fails.</summary>
    public event Action? Finished;

    /// <summary>Raised once it is over, however that has come.</summary>
    public event Action? Ended;

    public bool Running => !Done && !paused;
    public bool Paused => !Done && paused;

    /// <summary>True once it has finished, failed, been stopped or lost its owner.</summary>
    public bool Done => ended || Owner is { Exists: false };

    bool IMortal.Exists => !Done;

    public CodePlace StartedAt { get; }

    /// <summary>For how many real seconds it has not taken a step.</summary>
    public double Waited => Clock.RealNow - WaitingSince;

    internal IMortal? Owner { get; }

    private bool IsHeld => Owner switch
    {
        Component owner => owner.Object.IsHeldInScene,
        SceneObject owner => owner.IsHeldInScene,
        _ => false,
    };

    /// <summary>Higher than that of all that were started before it.</summary>
    internal long Number { get; } = Interlocked.Increment(ref made);

    /// <summary>Set when this is a delayed call: its name, or an empty text.</summary>
    internal string? CallName { get; init; }

    private double WaitingSince { get; set; }

    /// <summary>
    /// Works at once, and runs the <c>finally</c> blocks that the routine is in. From inside the routine's own step, that
    /// step still runs to its end first.
    /// </summary>
    public void Stop()
    {
        ended = true;
        CleanUp();
    }

    public void Pause() => paused = true;

    public void Resume() => paused = false;

    public override string ToString() => Owner is null ? $"routine from {StartedAt}" : $"{Owner}, routine from {StartedAt}";

    internal void ResumeIfDue(RoutinePhase now, int count)
    {
        if (phase == now && waitBegan != count && Running && !IsHeld)
            Advance(afterWait: true);
    }

    internal void Advance(bool afterWait)
    {
        isStepping = true;
        try
        {
            if (!afterWait || WaitIsOver())
                Step();
        }
        catch (Exception exception)
        {
            ended = true;
            Log.Exception(exception, this);
        }
        isStepping = false;
        if (Done)
            CleanUp();
    }

    /// <summary>Harmless a second time.</summary>
    internal void CleanUp()
    {
        if (isStepping)
            return;
        isStepping = true;
        Guard.Run(static routine => (routine.steps as IDisposable)?.Dispose(), this, this);
        while (outer is { Count: > 0 })
            Guard.Run(static sequence => (sequence as IDisposable)?.Dispose(), outer.Pop(), this);
        isStepping = false;
        if (Ended is not { } tell)
            return;
        Ended = null;
        Guard.Run(tell, this);
    }

    private bool WaitIsOver()
    {
        switch (waitingFor)
        {
            case null:
                return true;
            case Wait { Length: not null } timed:
                var step = timed.RealTime ? Clock.RealStep : Clock.Step;
                secondsLeft -= step;
                return secondsLeft <= TimeTolerance && (step > 0 || timed.RealTime);
            case Wait wait:
                return wait.Condition?.Invoke() ?? true;
            default:
                return ((IWaitable)waitingFor).Done;
        }
    }

    // Entering and leaving a nested sequence costs no frame, so the loop goes on until something real is waited for.
    private void Step()
    {
        while (!Done)
        {
            if (steps.MoveNext())
            {
                var yielded = steps.Current;
                if (yielded is not IEnumerator inner)
                {
                    Begin(yielded);
                    return;
                }
                (outer ??= []).Push(steps);
                steps = inner;
            }
            else if (outer is { Count: > 0 })
            {
                steps = outer.Pop();
            }
            else if (!Done)
            {
                ended = true;
                Finished?.Invoke();
                return;
            }
            if (paused)
            {
                Begin(null);
                return;
            }
        }
    }

    private void Begin(object? yielded)
    {
        var wait = yielded as Wait;
        if (wait is null && yielded is not (null or IWaitable))
            throw new InvalidOperationException($"A routine cannot wait for a {yielded.GetType().Name}.");
        waitingFor = yielded;
        phase = wait?.Phase ?? RoutinePhase.Frame;
        secondsLeft = wait?.Length ?? 0;
        waitBegan = Routines.CountOf(phase);
        WaitingSince = Clock.RealNow;
    }
}

/// <summary>A line of source code.</summary>
public readonly record struct CodePlace(string? File, int Line)
{
    public override string ToString() => File is null ? "the engine" : $"{File[(File.AsSpan().LastIndexOfAny('/', '\\') + 1)..]}:{Line}";
}
