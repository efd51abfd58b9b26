namespace Duskwharf;

/// <summary>A handler or payload does not fit those that the name already has.</summary>
public sealed class EventException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>
/// The handlers by name. A chain of delegates never changes, so one that is being raised is its own snapshot: handlers
/// may register, remove and reset as they like.
/// </summary>
public sealed class EventInternal
{
    private readonly Dictionary<string, Delegate> EventRouter_ = [];

    public bool ContainsEvent(string name) => EventRouter_.ContainsKey(name);

    public void RegEventListener(string name, Delegate? handler)
    {
        if (handler is null)
            return;
        if (EventRouter_.TryGetValue(name, out var chain) && chain.GetType() != handler.GetType())
            throw new EventException($"Try to add not correct event {name}. Current type is {chain.GetType().Name}, adding type is {handler.GetType().Name}");
        EventRouter_[name] = Delegate.Combine(chain, handler);
    }

    /// <summary>Takes out the last handler with the same receiver and method.</summary>
    public void UnRegEventListener(string name, Delegate? handler)
    {
        if (handler is null || !EventRouter_.TryGetValue(name, out var chain))
            return;
        if (chain.GetType() != handler.GetType())
            throw new EventException($"Remove listener {name}\" failed, Current type is {chain.GetType()}, adding type is {handler.GetType()}.");
        if (Delegate.Remove(chain, handler) is { } rest)
            EventRouter_[name] = rest;
        else
            EventRouter_.Remove(name);
    }

    /// <summary>Registers a handler and gives the way to take it back, which is harmless after a reset.</summary>
    public Action Lend(string name, Delegate handler)
    {
        RegEventListener(name, handler);
        return () => UnRegEventListener(name, handler);
    }

    /// <summary>The types must be the same to the letter: a handler of a base class does not hear a derived one.</summary>
    public T? Handlers<T>(string name)
        where T : Delegate => !EventRouter_.TryGetValue(name, out var chain) ? null
        : chain.GetType() == typeof(T) ? (T)chain
        : throw new EventException($"TriggerEvent {name} error: types of parameters are not match.");
}
