using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A puzzle that runs itself. It does not wait for its first line; it has no control while anything lies over it; and its
/// reward follows its last line.
/// </summary>
public abstract class PlainLittleGame : BaseHelpGame
{
    private Action? afterLine;
    private bool isReading;

    public override bool IsMoving => _IsLock;

    /// <summary>Something lies over the puzzle.</summary>
    protected bool _LoseControl => isReading || !InputControl.IsOnTop(Object);

    /// <summary>It is solved, and its ending runs.</summary>
    protected bool _IsSuccess
    {
        get;
        set
        {
            if (field = value)
                Owe();
        }
    }

    /// <summary>A move or an animation of its own runs, or the key for help is held.</summary>
    protected bool _IsLock { get; set; }

    /// <summary>The player can play.</summary>
    protected bool TakesInput => !_IsLock && !_LoseControl && !_IsSuccess;

    /// <summary>The story hears of it while the puzzle is still open.</summary>
    protected virtual bool RewardsBeforeClosing => false;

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
        if (FirstLine is > 0 and var first)
            ShowLine(first, then);
        else
            then?.Invoke();
    }

    /// <summary>Shows the last line, if there is one besides the first, and then gives the reward. Happens once.</summary>
    protected void Succeed()
    {
        _IsSuccess = true;
        PuzzleSounds.Solved();
        if (Config.DialogTextList is [_, .., > 0 and var last])
            ShowLine(last, Reward);
        else
            Reward();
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

    /// <summary>Pushes what the solved puzzle is worth, if that has not happened yet.</summary>
    protected void PushReward()
    {
        Owe();
        Owed!.Pay();
    }

    /// <summary>Mostly the story goes on in the world, once the host has closed.</summary>
    protected virtual void Reward()
    {
        if (RewardsBeforeClosing)
            PushReward();
        LittleGameViewEx.ClosePuzzle();
    }
}
