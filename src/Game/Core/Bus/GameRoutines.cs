using System.Runtime.CompilerServices;

namespace Duskwharf;

public static class GameRoutines
{
    /// <summary>Like <see cref="Routines.Run"/>, for what belongs to one game and must not act on the one after a reset.</summary>
    public static Routine RunUntilReset(IEnumerator steps, IMortal? owner = null, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var routine = Routines.Run(steps, owner, file, line);
        routine.Ended += EventDispatcher.Lend(GameEvent.GameSystem.OnResetGameManager, routine.Stop);
        return routine;
    }
}
