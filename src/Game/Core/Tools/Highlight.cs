namespace Duskwharf;

/// <summary>For a property that holds the one thing of many that is chosen, and shows it on that thing.</summary>
public static class Highlight
{
    /// <summary>Darkens the old one and lights the new one.</summary>
    /// <returns>Whether it has moved. Where it is already, nothing is done.</returns>
    public static bool Move<T>(ref T? chosen, T? next, Action<T, bool> light)
        where T : class
    {
        if (chosen == next)
            return false;
        if (chosen is { } old)
            light(old, false);
        chosen = next;
        if (next is not null)
            light(next, true);
        return true;
    }
}
