namespace Engine2D;

/// <summary>What has been destroyed in this frame and waits for its last hooks.</summary>
internal static class Destruction
{
    private static readonly PerWorld<Queue<IMortal>> pending = new(() => new());

    public static void Enqueue(IMortal doomed) => pending.Value.Enqueue(doomed);

    public static void RunPending()
    {
        while (pending.Value.TryDequeue(out var doomed))
        {
            if (doomed is Component component)
                component.Object.FinishRemoval(component);
            else
                ((SceneObject)doomed).DestroyNow();
        }
    }
}
