using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A puzzle that runs itself. It does not wait for its first line, and it has no control while anything lies over it.
/// </summary>
public abstract class PlainLittleGame : BaseHelpGame
{
    private Action? afterLine;
    private bool isReading;

    public override bool IsMoving => _IsLock;

    /// <summary>Something lies over the puzzle.</summary>
    protected bool _LoseControl => isReading || !InputControl.IsOnTop(Object);

    /// <summary>A move or an animation of its own runs, or the key for help is held.</summary>
    protected bool _IsLock { get; set; }

    /// <summary>The player can play.</summary>
    protected bool TakesInput => !_IsLock && !_LoseControl && !IsSolved;

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        Open();
    }

    /// <summary>Called once its row is known.</summary>
    protected virtual void Open() => ShowFirstLine(null);

    /// <summary>Goes on at once where there is none.</summary>
    protected void ShowFirstLine(Action? then)
    {
        if (PlayerSys.Instance.TakeFirstLine(Config) is > 0 and var first)
            ShowLine(first, then);
        else
            then?.Invoke();
    }

    protected void ShowLine(int dialogID, Action? whenClosed = null)
    {
        afterLine = whenClosed;
        EventDispatcher.TriggerEvent(DisplayDialogView, dialogID);

        // A line that does not exist has ended already.
        isReading = LittleGameDialogManager.Instance?.GameDialogView is { Object.Active: true };
    }

    /// <summary>For a move that nobody may leave, or ask for help in.</summary>
    protected void SetLock(bool isLocked)
    {
        _IsLock = isLocked;
        EnableBtn(!isLocked);
    }

    /// <summary>For a button of its own to leave. That of the kit asks by itself.</summary>
    protected void OnExitButtonDown()
    {
        if (TakesInput)
            LittleGameViewEx.AskToLeave();
    }

    /// <summary>The short refusal of the child "Tips".</summary>
    protected void ShowTip()
    {
        var tip = Object.Need("Tips");
        tip.SetLast();
        tip.Active = true;
        tip.Need<Animator>().PlayFromStart("TipNewOpen");
    }

    /// <summary>Runs while the key for reset is held. The help has opened if the puzzle has lost control at the end.</summary>
    protected IEnumerator HoldForHelp(LittleGameTip tip)
    {
        _IsLock = true;
        while (!_LoseControl && !InputControl.GetResetKeyUpInUI())
        {
            tip.PressHelpKey();
            yield return null;
        }
        tip.HelpKeyUp();
        _IsLock = false;
    }

    protected override void OnListen()
    {
        Listen(OnDialogViewClose, () =>
        {
            isReading = false;
            var next = afterLine;
            afterLine = null;
            next?.Invoke();
        });
    }
}
