namespace Duskwharf;

/// <summary>A key as a mouse button on a chosen place: it is down there for as long as the key is held.</summary>
public sealed class PointerPress(Func<bool> isKeyHeld)
{
    private Phase phase;
    private SceneObject? target;

    private enum Phase
    {
        None,
        Held,
        Released,
    }

    public bool IsOn => phase != Phase.None;

    public void Begin(SceneObject target)
    {
        VirtualPointer.MoveTo(this.target = target);
        VirtualPointer.HoldOn(target);
        VirtualPointer.Hold(true);
        phase = Phase.Held;
    }

    /// <summary>Call it once a frame.</summary>
    public void Follow()
    {
        if (phase == Phase.Released)
            End();
        if (phase != Phase.Held)
            return;

        // It may move.
        if (target is { Exists: true, ActiveInScene: true })
            VirtualPointer.HoldOn(target);
        if (isKeyHeld())
            return;
        VirtualPointer.Hold(false);
        phase = Phase.Released;
    }

    /// <summary>Also lets go of what is held. Nothing stays lit up where the pointer was.</summary>
    public void End()
    {
        if (phase == Phase.Held)
            VirtualPointer.Hold(false);
        if (phase != Phase.None)
            VirtualPointer.Leave();
        phase = Phase.None;
    }
}
