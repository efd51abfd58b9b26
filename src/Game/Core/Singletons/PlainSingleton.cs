namespace Duskwharf;

/// <summary>A plain object that is made at its first use and outlasts every reset and scene.</summary>
public abstract class PlainSingleton<T>
    where T : PlainSingleton<T>, new()
{
    private static readonly PerWorld<T> instance = new(() => new());

    public static T Instance => instance.Value;
}
