namespace Duskwharf.ExtensionX;

/// <summary>A component whose creation, start and end others can listen to. Override the three methods, not the hooks.</summary>
public abstract class BaseBehaviour : GameComponent
{
    public event Action? OnAwakeEvt;

    public event Action? OnStartEvt;

    public event Action? OnDestroyEvt;

    protected virtual void OnAwake() { }

    protected virtual void OnStart() { }

    protected virtual void OnDestroying() { }

    protected override void OnCreate()
    {
        OnAwake();
        OnAwakeEvt?.Invoke();
    }

    protected override void OnStartup()
    {
        OnStart();
        OnStartEvt?.Invoke();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        OnDestroying();
        OnDestroyEvt?.Invoke();
    }
}
