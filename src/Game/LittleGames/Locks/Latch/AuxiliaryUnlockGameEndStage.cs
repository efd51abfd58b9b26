using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Shows the opened lock once more, says its line, and gives the reward.</summary>
public sealed class AuxiliaryUnlockGameEndStage : GameComponent, IStartLittleGame
{
    /// <summary>Has the state "End_Loop".</summary>
    public required Animator ViewAnimator;

    private const float ShownSeconds = 4.183f;

    private LittleGameDefine GameDefine = new();
    private bool isWaitingForLine;

    public Debt? Owed { get; private set; }

    public void StartLittleGame(LittleGameDefine def, int templateId)
    {
        GameDefine = def;
        Owed = EventTreeManager.Instance.Owe(def.SuccTriggerEvent);
        Routines.Run(OnGamePassed(), this);
    }

    protected override void OnListen() => Listen(OnDialogViewClose, () =>
    {
        if (isWaitingForLine)
            OnGameComplate();
    });

    private IEnumerator OnGamePassed()
    {
        ViewAnimator.Object.Active = true;
        ViewAnimator.Play("End_Loop");
        yield return Wait.Seconds(ShownSeconds);
        if (GameDefine.DialogTextList is [> 0 and var line, ..])
        {
            isWaitingForLine = true;
            EventDispatcher.TriggerEvent(DisplayDialogView, line);
        }
        else
        {
            OnGameComplate();
        }
    }

    private void OnGameComplate()
    {
        isWaitingForLine = false;
        Owed!.Pay();
        LittleGameViewEx.ClosePuzzle();
    }
}
