namespace Duskwharf;

public static class Menus
{
    /// <summary>How far a direction must be pushed to count.</summary>
    public const float Push = 0.5f;

    /// <summary>The entry above or below the current one after a step of the keys. The ends do not wrap.</summary>
    public static T Step<T>(this List<T> column, T? current, Vector2 step)
        where T : class
    {
        var moved = step.Y > Push ? -1 : step.Y < -Push ? 1 : 0;
        return column[Math.Clamp(Math.Max(0, column.IndexOf(current!)) + moved, 0, column.Count - 1)];
    }
}
