using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A puzzle that runs itself. It does not wait for its first line; it has no control while anything lies over it; and its
/// reward follows its last line.
/// </summary>
public abstract class PlainLittleGame : BaseHelpGame
{
    private Action? afterLine;
    private bool isLose;

    /// <summary>Something lies over the puzzle.</summary>
    protected bool _LoseControl => isLose || HelpPanel.IsShown || CommonlyUseExitView.Instance is { IsOpening: true };

    /// <summary>It is solved, and its ending runs.</summary>
    protected bool _IsSuccess { get; set; }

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
        if (Config.DialogTextList is [> 0 and var first, ..])
            ShowLine(first, then);
        else
            then?.Invoke();
    }

    /// <summary>Shows the last line, if there is one besides the first, and then gives the reward. Happens once.</summary>
    protected void Succeed()
    {
        _IsSuccess = true;
        if (Config.DialogTextList is [_, .., > 0 and var last])
            ShowLine(last, Reward);
        else
            Reward();
    }

    protected void ShowLine(int dialogID, Action? whenClosed)
    {
        afterLine = whenClosed;
        EventDispatcher.TriggerEvent(DisplayDialogView, dialogID);
    }

    /// <summary>Asks to leave.</summary>
    protected void Leave() => EventDispatcher.TriggerEvent(OnCloseLittleGame);

    protected override void OnListen()
    {
        Listen(LoseGameControl, () => isLose = true);
        Listen(RecoverGameControl, () => isLose = false);
        Listen(OnDialogViewClose, () =>
        {
            var next = afterLine;
            afterLine = null;
            next?.Invoke();
        });
    }

    /// <summary>The host closes inside its call. Mostly the story then goes on in the world.</summary>
    protected virtual void Reward()
    {
        var events = Config.SuccTriggerEvent;
        if (RewardsBeforeClosing)
            events.ForEach(NewEventListener.Push);
        EventDispatcher.TriggerEvent(OnComplateLittleGame);
        if (!RewardsBeforeClosing)
            events.ForEach(NewEventListener.Push);
    }
}
