using System.Runtime.CompilerServices;

namespace Engine2D;

/// <summary>Runs all routines and delayed calls, in the order in which they were started.</summary>
public static class Routines
{
    private const double LongWaitSeconds = 10;

    private static readonly PerWorld<List<Routine>> started = new(() => []);

    /// <summary>The routines that have not ended, the paused ones included.</summary>
    public static IEnumerable<Routine> All => started.Value.Where(routine => !routine.Done);

    /// <summary>The first place to look when the game hangs.</summary>
    public static IEnumerable<Routine> LongWaits => All.Where(routine => routine.Waited > LongWaitSeconds);

    /// <summary>
    /// Starts a routine whose first step comes in the next frame, so it never sees the key press that started it.
    /// It outlasts deactivation and scene changes, and ends with its owner if it has one.
    /// </summary>
    public static Routine Run(
        IEnumerator steps, IMortal? owner = null, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Add(new Routine(steps, owner, new CodePlace(file, line)));

    internal static Routine RunNow(IEnumerator steps, IMortal owner, CodePlace place)
    {
        var routine = Add(new Routine(steps, owner, place));
        routine.Advance(afterWait: false);
        return routine;
    }

    internal static void CallLater(float seconds, Action action, IMortal owner, string? name, CodePlace place)
    {
        Add(new Routine(Call(action), owner, place, Wait.Seconds(seconds)) { CallName = name ?? "" });

        static IEnumerator Call(Action action)
        {
            action();
            yield break;
        }
    }

    internal static void CancelCalls(IMortal owner, string? name)
    {
        foreach (var routine in started.Value)
        {
            if (routine.Owner == owner && routine.CallName is { } called && (name is null || name == called))
                routine.Stop();
        }
    }

    internal static int CountOf(RoutinePhase phase) => phase == RoutinePhase.PhysicsStep ? Clock.PhysicsStepCount : Clock.FrameCount;

    internal static void Resume(RoutinePhase phase)
    {
        var routines = started.Value;
        var count = CountOf(phase);
        for (var i = 0; i < routines.Count; i++)
            routines[i].ResumeIfDue(phase, count);
        if (phase != RoutinePhase.EndOfFrame)
            return;
        for (var i = 0; i < routines.Count; i++)
        {
            if (routines[i].Done)
                routines[i].CleanUp();
        }
        routines.RemoveAll(static routine => routine.Done);
    }

    private static Routine Add(Routine routine)
    {
        started.Value.Add(routine);
        return routine;
    }
}
