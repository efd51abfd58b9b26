/*
 * Turns load and save requests into queued work that runs one at a time beside the frames. Request
 * queues the work, starts it if nothing is running, and registers for frame updates. RunnerUpdate
 * then polls the task and passes its outcome to Deliver, which starts the next work and raises the
 * matching event. The queue and the running task have no lock, so requests, updates and Finish
 * belong on one thread.
 */
using Duskwharf.Quorvane.Utility;

namespace Duskwharf;

/// <summary>Works through its requests one after the other, so that no two workers are ever on the file.</summary>
/// <param name="loadPause">A load is not answered sooner than this many real seconds after it began.</param>
public sealed class CommonIOArchiveDelegate(double loadPause = 0.5) : IArchiveIODelegate, IUpdateble
{
    private static readonly TimeSpan patienceAtQuit = TimeSpan.FromSeconds(10);

    private readonly ArchiveFile file = new(Path.Combine(Files.Persistent, Files.ProductName + ".sav"));
    private readonly Queue<(Func<Outcome> Work, double Pause)> waiting = [];
    private (Task<Outcome> Work, double DueAt)? running;
    private bool isRegistered;

    public event EventHandler<ArchiveEventArgs>? OnLoaded;

    public event EventHandler<ArchiveErrorArgs>? OnLoadError;

    public event EventHandler<EventArgs?>? OnSaved;

    public event EventHandler<ArchiveErrorArgs>? OnSaveError;

    public void Init() => Worker.Run(ArchiveDeepCloneHelper.Prepare);

    public bool IsBusy() => running is not null;

    public bool IsArhiveFileExist() => file.Exists;

    public void LoadArchive() => Request(Read, loadPause);

    public void SaveArchive(Archive archive)
    {
        // Taken before the request is queued, so that what the game changes while the write waits
        // or runs is not mixed into it.
        var snapshot = ArchiveDeepCloneHelper.Snapshot(archive);
        Request(() => Write(snapshot), pause: 0);
    }

    public void RunnerUpdate()
    {
        if (running is { Work.IsCompleted: true } done && Clock.RealNow >= done.DueAt)
            Deliver(done.Work.Result);
        if (IsBusy())
            return;
        UpdateRunner.Instance.Remove(this);
        isRegistered = false;
    }

    public void Finish()
    {
        // Ignores the load pause. The patience counts for each request anew, and a wait that runs
        // out ends the loop with that request unanswered.
        while (running is { Work: var work } && work.Wait(patienceAtQuit))
            Deliver(work.Result);
    }

    private Outcome Read()
    {
        try
        {
            return file.Read() is { } loaded ? new(IOEventType.IOEvent_Loaded, loaded) : new(IOEventType.IOEvent_LoadError);
        }
        catch (SaveRefusedException refused)
        {
            Log.Error(refused.Message);
            return new(IOEventType.IOEvent_LoadError, Reason: refused);
        }
    }

    private Outcome Write(Archive root)
    {
        try
        {
            file.Write(root);
            return new(IOEventType.IOEvent_Saved);
        }
        catch (Exception failure)
        {
            Log.Error("保存存档失败" + failure);
            return new(IOEventType.IOEvent_SaveError, Reason: failure);
        }
    }

    private void Request(Func<Outcome> work, double pause)
    {
        waiting.Enqueue((work, pause));
        if (running is null)
            StartNext();
        if (!isRegistered)
            UpdateRunner.Instance.Add(this);
        isRegistered = true;
    }

    /// <summary>
    /// The pause counts from the start of the work, not from the request: a load begun at 20.0 with
    /// 0.5 is answered from 20.5 on, however soon the file was read.
    /// </summary>
    private void StartNext() => running = waiting.TryDequeue(out var next) ? (Worker.Run(next.Work), Clock.RealNow + next.Pause) : null;

    private void Deliver(Outcome outcome)
    {
        // Comes before the events, so that a handler which makes a new request finds the next work
        // already running and queues behind it.
        StartNext();
        switch (outcome.Type)
        {
            case IOEventType.IOEvent_Loaded: OnLoaded?.Invoke(this, outcome.Loaded!); break;
            case IOEventType.IOEvent_LoadError: OnLoadError?.Invoke(this, new(outcome.Reason)); break;
            case IOEventType.IOEvent_Saved: OnSaved?.Invoke(this, null); break;
            case IOEventType.IOEvent_SaveError: OnSaveError?.Invoke(this, new(outcome.Reason)); break;
        }
    }

    private sealed record Outcome(IOEventType Type, ArchiveEventArgs? Loaded = null, Exception? Reason = null);
}
