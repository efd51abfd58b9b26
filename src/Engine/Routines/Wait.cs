namespace Engine2D;

/// <summary>Work that goes on beside the frames. A routine that yields it waits until it is done.</summary>
public interface IWaitable
{
    bool Done { get; }
}

/// <summary>
/// What a routine yields to wait; <c>null</c> waits for the next frame. A wait holds no countdown, so one object can
/// serve any number of routines at once.
/// </summary>
public sealed class Wait
{
    public static readonly Wait PhysicsStep = new(RoutinePhase.PhysicsStep);
    public static readonly Wait EndOfFrame = new(RoutinePhase.EndOfFrame);

    private Wait(RoutinePhase phase = RoutinePhase.Frame) => Phase = phase;

    internal RoutinePhase Phase { get; }
    internal float? Length { get; private init; }
    internal bool RealTime { get; private init; }
    internal Func<bool>? Condition { get; private init; }

    /// <summary>Game time: stands still while the time scale is 0. Lasts one frame at least.</summary>
    public static Wait Seconds(float seconds) => new() { Length = seconds };

    public static Wait RealSeconds(float seconds) => new() { Length = seconds, RealTime = true };

    /// <summary>Asks once in each frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };
}

internal enum RoutinePhase
{
    PhysicsStep,
    Frame,
    EndOfFrame,
}
