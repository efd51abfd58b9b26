namespace Engine2D;

/// <summary>Game time, real time and the wall clock. Nothing in a game should ask the system for the time.</summary>
public static class Clock
{
    public const float PhysicsStep = (float)ExactPhysicsStep;

    private const double ExactPhysicsStep = 0.02;

    private const int SixtiethsASecond = 60;

    // Lets a frame of 0.02f, a hair less than 0.02, still hold its step.
    private const double Tolerance = 1e-6;

    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>Seconds of game time since the start.</summary>
    public static double Now => state.Value.Now;

    /// <summary>The game time of this frame; inside a physics step, that of the step.</summary>
    public static float Step => state.Value.InPhysicsStep ? PhysicsStep : (float)state.Value.Step;

    /// <summary>
    /// This frame's game time in sixtieths of a second. What content gives for a frame is meant for one of these: the game may run at 30 frames a
    /// second, and things must not take twice as long.
    /// </summary>
    public static float Sixtieths => Step * SixtiethsASecond;

    /// <inheritdoc cref="Sixtieths"/>
    public static float RealSixtieths => RealStep * SixtiethsASecond;

    /// <summary>The part of what is left of a way that is covered in this frame, if this factor is covered in a sixtieth of a second.</summary>
    public static float Share(float factor) => 1 - MathF.Pow(1 - Mathx.Clamp01(factor), Sixtieths);

    /// <summary>The sum of all real steps. A stall of the machine counts as a tenth of a second.</summary>
    public static double RealNow => state.Value.RealNow;

    public static float RealStep => (float)state.Value.RealStep;

    /// <summary>How fast game time runs from the next frame on. The last writer wins.</summary>
    public static float TimeScale
    {
        get => state.Value.TimeScale;
        set => state.Value.TimeScale = Math.Max(0, value);
    }

    public static int FrameCount => state.Value.FrameCount;
    public static DateTime Utc => Source.GetUtcNow().UtcDateTime;
    public static DateTime Local => Source.GetLocalNow().DateTime;

    /// <summary>Where the wall clock, and in a window the length of each frame, come from.</summary>
    public static TimeProvider Source
    {
        get => state.Value.Source;
        set => state.Value.Source = value;
    }

    internal static bool InPhysicsStep => state.Value.InPhysicsStep;
    internal static int PhysicsStepCount => state.Value.PhysicsStepCount;

    internal static void Advance(double realStep)
    {
        var time = state.Value;
        time.FrameCount++;
        time.RealStep = realStep;
        time.RealNow += realStep;
        time.Step = realStep * time.TimeScale;
        time.Now += time.Step;
        time.Unsimulated += time.Step;
    }

    /// <summary>How much of the next physics step has passed, from 0 to 1: for showing between its steps what moves in them.</summary>
    public static float PhysicsFraction => (float)(state.Value.Unsimulated / ExactPhysicsStep);

    internal static bool BeginPhysicsStep()
    {
        var time = state.Value;
        if (time.Unsimulated < ExactPhysicsStep - Tolerance)
            return false;
        time.Unsimulated = Math.Max(0, time.Unsimulated - ExactPhysicsStep);
        time.PhysicsStepCount++;
        return time.InPhysicsStep = true;
    }

    internal static void EndPhysicsStep() => state.Value.InPhysicsStep = false;

    private sealed class State
    {
        public TimeProvider Source = TimeProvider.System;
        public double Now, Step, RealNow, RealStep, Unsimulated;
        public float TimeScale = 1;
        public int FrameCount, PhysicsStepCount;
        public bool InPhysicsStep;
    }
}
