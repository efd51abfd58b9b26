namespace Duskwharf;

/// <summary>
/// The component that has been named last as the one that counts, in each world; none once it has been destroyed. It is not
/// kept in memory by this, nor is the level or puzzle that it belongs to.
/// </summary>
public sealed class Latest<T>
    where T : Component
{
    private readonly PerWorld<WeakReference<T>?> named = new();

    public T? Value
    {
        get => named.Value is { } name && name.TryGetTarget(out var one) && one.Exists ? one : null;
        set => named.Value = value is null ? null : new(value);
    }
}
