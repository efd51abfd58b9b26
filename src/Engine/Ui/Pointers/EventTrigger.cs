namespace Engine2D;

/// <summary>Lets code listen to an object's events without a class of its own. It takes only the kinds that it was given.</summary>
public sealed class EventTrigger : Component
{
    private readonly Dictionary<UiEvent, Action<PointerInfo>> handlers = [];

    public void On(UiEvent kind, Action<PointerInfo> action) => handlers[kind] = handlers.GetValueOrDefault(kind) + action;

    public void On(UiEvent kind, Action action) => On(kind, _ => action());

    public void Clear() => handlers.Clear();

    internal bool Has(UiEvent kind) => handlers.ContainsKey(kind);

    internal void Raise(UiEvent kind, PointerInfo pointer) => handlers.GetValueOrDefault(kind)?.Invoke(pointer);
}
