using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

// The lines before and during a puzzle.
public abstract partial class BaseLittleGame
{
    private Action? _LatestDialogCloseCallback;
    private bool isWaitingForLine;

    /// <param name="dialogCloseCallback">Runs when the line has been read; at once without one. It stays until the next is shown.</param>
    protected virtual void DisplayDialog(int dialogID, Action? dialogCloseCallback)
    {
        _LatestDialogCloseCallback = dialogCloseCallback;
        if (dialogID == 0)
        {
            OnDialogClosed();
            return;
        }
        OnDialogDisplayed();
        isWaitingForLine = true;
        EventDispatcher.TriggerEvent(DisplayDialogView, dialogID);
    }

    protected virtual void DisplayStartDialog(Action dialogCloseCallback) => DisplayDialog(PlayerSys.Instance.TakeFirstLine(Config), dialogCloseCallback);

    /// <summary>Begins, and says the first line only while this event is in its first state.</summary>
    protected void StartWithLineOnce(int seenEvent)
    {
        if (EventModel.Instance.GetEventState(seenEvent) != EventState.InActivity)
        {
            DisplayDialog(0, OnGameStarted);
            return;
        }
        EventModel.Instance.SetEventState(seenEvent, EventState.Activity);
        DisplayStartDialog(OnGameStarted);
    }

    protected virtual void OnDialogDisplayed() => OnUIOpened();

    protected virtual void OnDialogClosed()
    {
        if (IsSolved)
            return;
        IsUIOpen = isWaitingForLine = false;
        _LatestDialogCloseCallback?.Invoke();
    }

    /// <summary>Takes control away for a view.</summary>
    protected virtual void OnUIOpened()
    {
        IsUIOpen = true;
        _MouseOperView?.IsInvalid = true;
    }

    /// <summary>What lay over it has closed, and the press that did that is over too.</summary>
    protected virtual void RecoverGameControl() { }

    // A puzzle of the 2D layer is started while it is still inactive. A line that could not be shown has ended before it heard.
    private void CatchUpWithDialog()
    {
        if (isWaitingForLine && LittleGameDialogManager.Instance?.GameDialogView is not { Object.ActiveInScene: true })
            OnDialogClosed();
    }
}
