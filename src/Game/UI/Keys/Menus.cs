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

    /// <summary>The place itself, or past either end the other end.</summary>
    public static int Wrap<T>(this IReadOnlyList<T> list, int index) => index < 0 ? list.Count - 1 : index >= list.Count ? 0 : index;

    /// <summary>The shown entry that lies nearest and most straight in a direction; none when there is none that way.</summary>
    public static T? Towards<T>(this List<T> entries, T current, Vector2 direction)
        where T : Component =>
        entries.Towards(current.Object.Position.XY, direction, entry => entry != current && entry.Object.Active ? entry.Object.Position.XY : null);
}
