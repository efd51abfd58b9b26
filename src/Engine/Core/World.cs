using System.Diagnostics;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// One running game. Every static member of the engine reads the world that is current on its thread,
/// so several worlds can live in one process without knowing of each other.
/// </summary>
public sealed class World : IDisposable
{
    [ThreadStatic] private static World? current;
    private static readonly AsyncLocal<World?> inherited = new();

    private readonly List<IDisposable> disposables = [];
    private readonly World? outer = current;
    private object?[] slots = new object?[64];
    private long lastSerial;
    private bool disposed;

    internal World(EngineOptions options, Host host)
    {
        Options = options;
        Host = host;

        // Until then the drawing library keeps to instructions that every processor has, and takes nearly twice as long.
        SKGraphics.Init();
        MakeCurrent();
    }

    public static World Current => current ?? throw new InvalidOperationException(
        "No world runs on this thread. Hand a worker what it needs, and send its result back with MainThread.Post.");

    /// <summary>The current world, or on a worker the world that started it. Only its mailbox may be used from there.</summary>
    internal static World? Reachable => current ?? inherited.Value;

    internal EngineOptions Options { get; }
    internal Host Host { get; }
    internal HookLists Hooks { get; } = new();
    internal Mailbox Mailbox { get; } = new();
    internal bool IsCurrent => current == this;

    /// <summary>How many objects are held. While none is, nobody asks those above him.</summary>
    internal int HeldObjects { get; set; }

    /// <summary>
    /// Runs the quit hooks, then frees what the slots hold, the youngest first.
    /// The world that was current before it is so again.
    /// </summary>
    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        var before = IsCurrent ? outer : current;
        MakeCurrent();
        App.ShutDown();
        for (var i = disposables.Count - 1; i >= 0; i--)
            Guard.Run(disposables[i].Dispose);
        Host.Dispose();
        inherited.Value = current = before is { disposed: false } ? before : null;
    }

    internal void MakeCurrent()
    {
        if (current != this)
            inherited.Value = current = this;
    }

    internal long NextSerial() => ++lastSerial;

    internal object? Slot(int index) => index < slots.Length ? slots[index] : null;

    internal void FillSlot(int index, object cell, IDisposable? disposable)
    {
        if (index >= slots.Length)
            Array.Resize(ref slots, index * 2);
        slots[index] = cell;
        if (disposable is not null)
            disposables.Add(disposable);
    }

    [Conditional("DEBUG")]
    internal void CheckThread()
    {
        if (current != this)
            throw new InvalidOperationException("An engine object was touched from a worker thread or from another world.");
    }
}
