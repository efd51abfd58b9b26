namespace Duskwharf;

/// <summary>
/// Which operations are under way: something is played, or a film is shown. What they take from her does not keep the game from being
/// saved, and when they are over it is. The flags are not counted: one end clears one.
/// </summary>
public sealed class AutoSaveArchive : Component
{
    private static readonly PerWorld<Dictionary<OperType, bool>> _CurOper = new(() => []);

    public enum OperType
    {
        Dialog = 1,
        LittleGame,
        CGAni,
        QTEOper,
        Sokoban,
        ClimbStairs,
    }

    public static void SetCurOper(OperType t, bool isOper) => _CurOper.Value[t] = isOper;

    public static void ClearOperFlagOnGameRestart() => _CurOper.Value.Clear();

    public static bool IsAt(OperType t) => _CurOper.Value.GetValueOrDefault(t);

    /// <summary>None is. Whether closing the window would save now is <see cref="SavesAtRest.CanGoOnFromHere"/>.</summary>
    public static bool CanSave() => !_CurOper.Value.ContainsValue(true);

    public static AutoSaveArchive CreateAutoSaveArchive() => Utility.Kept<AutoSaveArchive>("@AutoSaveArchive");
}
