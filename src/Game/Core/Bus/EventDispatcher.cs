namespace Duskwharf;

/// <summary>
/// The bus over which features tell each other things by name; the names are in <see cref="GameEvent"/>. A name carries
/// handlers of one signature. They run inside the call that raises it, in the order in which they were registered.
/// Components listen through <see cref="GameComponent"/>, which also brings them back after a reset.
/// </summary>
public static class EventDispatcher
{
    private static readonly PerWorld<EventInternal> EventInternal_ = new(() => new());

    private static EventInternal Router => EventInternal_.Value;

    public static void RegEventListener(string name, Action handler) => Router.RegEventListener(name, handler);

    public static void RegEventListener<T>(string name, Action<T> handler) => Router.RegEventListener(name, handler);

    public static void RegEventListener<T, U>(string name, Action<T, U> handler) => Router.RegEventListener(name, handler);

    public static void RegEventListener<T, U, V>(string name, Action<T, U, V> handler) => Router.RegEventListener(name, handler);

    public static void RegEventListener<T, U, V, W>(string name, Action<T, U, V, W> handler) => Router.RegEventListener(name, handler);

    public static void UnRegEventListener(string name, Action handler) => Router.UnRegEventListener(name, handler);

    public static void UnRegEventListener<T>(string name, Action<T> handler) => Router.UnRegEventListener(name, handler);

    public static void UnRegEventListener<T, U>(string name, Action<T, U> handler) => Router.UnRegEventListener(name, handler);

    public static void UnRegEventListener<T, U, V>(string name, Action<T, U, V> handler) => Router.UnRegEventListener(name, handler);

    public static void UnRegEventListener<T, U, V, W>(string name, Action<T, U, V, W> handler) => Router.UnRegEventListener(name, handler);

    public static void TriggerEvent(string name) => Router.Handlers<Action>(name)?.Invoke();

    public static void TriggerEvent<T>(string name, T a) =>
        Raise(name, a, static (Action<T> handlers, T a) => handlers(a));

    public static void TriggerEvent<T, U>(string name, T a, U b) =>
        Raise(name, (a, b), static (Action<T, U> handlers, (T a, U b) p) => handlers(p.a, p.b));

    public static void TriggerEvent<T, U, V>(string name, T a, U b, V c) =>
        Raise(name, (a, b, c), static (Action<T, U, V> handlers, (T a, U b, V c) p) => handlers(p.a, p.b, p.c));

    public static void TriggerEvent<T, U, V, W>(string name, T a, U b, V c, W d) =>
        Raise(name, (a, b, c, d), static (Action<T, U, V, W> handlers, (T a, U b, V c, W d) p) => handlers(p.a, p.b, p.c, p.d));

    /// <summary>Drops every handler. Their owners are not told.</summary>
    public static void Reset() => EventInternal_.Value = new();

    /// <inheritdoc cref="EventInternal.Lend"/>
    internal static Action Lend(string name, Delegate handler) => Router.Lend(name, handler);

    private static void Raise<THandlers, TPayload>(string name, TPayload payload, Action<THandlers, TPayload> call)
        where THandlers : Delegate
    {
        if (Router.Handlers<THandlers>(name) is not { } handlers)
            return;
        try
        {
            call(handlers, payload);
        }
        catch (Exception failure)
        {
            // Callers know only the plain exception. The log gets the one that tells where it came from.
            Log.Exception(failure, name);
            throw new Exception(failure.Message);
        }
    }
}
