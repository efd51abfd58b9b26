namespace Duskwharf;

/// <summary>The component that has been named last as the one that counts, in each world; none once it has been destroyed.</summary>
public sealed class Latest<T>
    where T : Component
{
    private readonly PerWorld<T?> named = new();

    public T? Value
    {
        get => Is.Alive(named.Value) ? named.Value : null;
        set => named.Value = value;
    }
}
