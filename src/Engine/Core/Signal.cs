namespace Engine2D;

/// <summary>
/// An event of a component that content can connect with <c>&lt;bind&gt;</c>. Declare it as
/// <c>public Signal Clicked { get; } = new();</c>. A handler that throws is logged and the others still run.
/// </summary>
public abstract class SignalBase
{
    /// <summary>The calls that a file has connected. Copies take them over, and code cannot remove them.</summary>
    internal BoundCall[] Bound { get; set; } = [];

    private protected void RaiseBound()
    {
        foreach (var call in Bound)
            call.Invoke();
    }
}

/// <inheritdoc/>
public sealed class Signal : SignalBase
{
    private Action? handlers;

    public void Add(Action handler) => handlers += handler;

    public void Remove(Action handler) => handlers -= handler;

    public void RemoveAll() => handlers = null;

    public void Raise()
    {
        RaiseBound();
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run(handler, handler.Target as Component);
    }
}

/// <inheritdoc/>
public sealed class Signal<T> : SignalBase
{
    private Action<T>? handlers;

    public void Add(Action<T> handler) => handlers += handler;

    public void Remove(Action<T> handler) => handlers -= handler;

    public void Raise(T value)
    {
        RaiseBound();
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run(handler, value, handler.Target as Component);
    }
}
