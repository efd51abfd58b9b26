namespace Duskwharf;

/// <summary>
/// A component that listens to the bus while it is active. Starting a chapter or loading a save replaces the bus while
/// components live on, so handlers are registered in <see cref="OnListen"/> and nowhere else.
/// </summary>
public abstract class GameComponent : Component
{
    private static readonly PerWorld<List<GameComponent>> listening = new(() => []);

    private Action? stopListening;

    /// <summary>It goes on listening from its first activation until its teardown.</summary>
    protected virtual bool ListensWhileInactive => false;

    internal static void ListenAgainAfterReset()
    {
        foreach (var component in listening.Value.ToArray())
        {
            component.StopListening();
            if (component.ListensWhileInactive ? component.Exists : component.ActiveAndEnabled)
                Guard.Run(component.OnListen, component);
        }
    }

    /// <summary>Call <c>Listen</c> here. Runs at each activation and again after each reset; deactivation undoes it.</summary>
    protected virtual void OnListen() { }

    protected override void OnActivate()
    {
        if (listening.Value.Contains(this))
            return;
        listening.Value.Add(this);
        OnListen();
    }

    protected override void OnDeactivate()
    {
        if (!ListensWhileInactive)
            Leave();
    }

    protected override void OnTeardown() => Leave();

    protected void Listen(string name, Action handler) => stopListening += EventDispatcher.Lend(name, handler);

    protected void Listen<T>(string name, Action<T> handler) => stopListening += EventDispatcher.Lend(name, handler);

    protected void Listen<T, U>(string name, Action<T, U> handler) => stopListening += EventDispatcher.Lend(name, handler);

    /// <summary>For other kinds of registration, which are then taken back with the handlers.</summary>
    protected void UndoWithListening(Action undo) => stopListening += undo;

    private void Leave()
    {
        listening.Value.Remove(this);
        StopListening();
    }

    private void StopListening()
    {
        stopListening?.Invoke();
        stopListening = null;
    }
}
