using System.Runtime.CompilerServices;

namespace Engine2D;

/// <summary>
/// One ability of a <see cref="SceneObject"/>. Its public fields and settable properties are its data: content files
/// set them and copies take them over. Methods may be called before <see cref="OnCreate"/>, so defaults belong in
/// field initialisers.
/// </summary>
public abstract partial class Component : IMortal
{
    [NotData]
    public SceneObject Object { get; private set; } = null!;

    public bool Enabled
    {
        get;
        set
        {
            if (field == value || Object is { Exists: false })
                return;
            field = value;
            if (WasCreated)
                FollowActivity();
        }
    } = true;

    public bool Exists => !removed && Object.Exists;

    /// <summary>True between <see cref="OnActivate"/> and <see cref="OnDeactivate"/>, unless destroyed meanwhile.</summary>
    public bool ActiveAndEnabled => activated && ShouldBeActive;

    /// <summary>Starts a routine whose first step runs inside this call. It outlasts deactivation and ends with the component.</summary>
    public Routine RunNow(IEnumerator steps, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Routines.RunNow(steps, this, new CodePlace(file, line));

    /// <summary>Calls back after some game time, next frame at the earliest. A name given again replaces the pending call.</summary>
    public void Later(
        float seconds, Action action, string? name = null, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (name is not null)
            CancelLater(name);
        Routines.CallLater(seconds, action, this, name, new CodePlace(file, line));
    }

    /// <summary>Drops the pending call of that name, or all of them.</summary>
    public void CancelLater(string? name = null) => Routines.CancelCalls(this, name);

    public override string ToString() => $"{Object?.Path}/{GetType().Name}";

    /// <summary>Once, when the object is first active in the scene; also for a disabled component.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Each time the component becomes active and enabled, inside the call that causes it.</summary>
    protected virtual void OnActivate() { }

    /// <summary>Once, before the first frame hook, when everything made with it has been created and activated.</summary>
    protected virtual void OnStartup() { }

    protected virtual void OnPhysicsStep() { }

    protected virtual void OnFrame() { }

    /// <summary>After routines and animators: the place for cameras and whatever follows something else.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>The pointer was pressed and released over a shape of this object.</summary>
    protected virtual void OnClickUp() { }

    /// <summary>On a camera's object: fill the target from the source.</summary>
    protected virtual void OnPostProcess(RenderTarget source, RenderTarget target) { }

    /// <summary>The only time at which <c>Overlay</c> texts can be written.</summary>
    protected virtual void OnImmediateDraw() { }

    /// <summary>An animator has written to this object.</summary>
    protected virtual void OnAnimated() { }

    /// <summary>A canvas group on this object or above it has changed.</summary>
    protected virtual void OnGroupChanged() { }

    protected virtual void OnDeactivate() { }

    /// <summary>Once, when destroyed, if <see cref="OnCreate"/> has run. The object's tree and its parents still answer.</summary>
    protected virtual void OnTeardown() { }

    /// <summary>Once, before the process ends. The process waits for this call.</summary>
    protected virtual void OnQuit() { }

    /// <summary>
    /// The object's place in the world has changed. Told once, and again only after somebody has read the new place;
    /// it comes in the middle of the change, so take a note and do nothing else.
    /// </summary>
    internal virtual void OnMoved() { }

    /// <summary>The object has been given another layer.</summary>
    internal virtual void OnLayerChanged() { }

    /// <summary>The tree has been built and placed, and no hook has run yet.</summary>
    internal virtual void OnEntering() { }

    /// <summary>A child has come, gone, been switched on or off, or changed its place in the order.</summary>
    internal virtual void OnChildrenChanged() { }

    /// <summary>The object's rectangle has another size or pivot.</summary>
    internal virtual void OnResized() { }

    /// <summary>For state that a copy should have and that is no plain data. Runs after the data has been copied.</summary>
    internal virtual void OnCopied(Component original) { }
}
