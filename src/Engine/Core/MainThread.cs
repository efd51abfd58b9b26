using System.Collections.Concurrent;

namespace Engine2D;

public static class MainThread
{
    /// <summary>Runs an action at the start of the next frame. Any thread that the game has started may call this.</summary>
    public static void Post(Action action) => (World.Reachable ?? World.Current).Mailbox.Post(action);
}

public static class Worker
{
    /// <summary>
    /// Starts work beside the frames. Hand it what it needs: it must not touch the world. In a headless world it is done
    /// inside this call, so that tests need not wait.
    /// </summary>
    public static Task<T> Run<T>(Func<T> work) => World.Current.Host.Work(work);
}

internal sealed class Mailbox
{
    private readonly ConcurrentQueue<Action> posted = new();

    public void Post(Action action) => posted.Enqueue(action);

    public void Deliver()
    {
        // Counted first, or an action that posts itself again would never let the frame go on.
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var action); left--)
            Guard.Run(action);
    }
}
