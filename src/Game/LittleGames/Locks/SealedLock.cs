namespace Duskwharf;

/// <summary>A lock of the strong room's kind: sealed until the story allows it, and the story hears of whoever gives up on it.</summary>
public abstract class SealedLock : BaseLittleGame
{
    private const int GateEvent = 241491, ShutDialog = 136010714;

    /// <summary>Pushed when it is closed unsolved. 0 for none.</summary>
    protected abstract int UnsolvedEvent { get; }

    protected override void OnGameStarted()
    {
        if (EventModel.Instance.GetEventState(GateEvent) == EventState.InActivity)
            DisplayDialog(ShutDialog, LittleGameViewEx.ClosePuzzle);
        else
            OnUnsealed();
    }

    protected virtual void OnUnsealed() { }

    protected override void GameInputHandle() { }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (!IsSolved)
            NewEventListener.PushIfAny(UnsolvedEvent);
    }
}
