/*
 * Plays a closing scene as one routine. StartLittleGame registers the success event as a debt
 * before it starts Show, so Owed is set by the time Show saves; closing the puzzle comes last,
 * after the wait and the line.
 */
namespace Duskwharf;

/// <summary>Shows the opened lock once more, says its line, and gives the reward.</summary>
public sealed class AuxiliaryUnlockGameEndStage : GameComponent, IStartLittleGame
{
    /// <summary>Has the state "End_Loop".</summary>
    public required Animator ViewAnimator;

    private const float ShownSeconds = 4.183f;

    public Debt? Owed { get; private set; }

    public void StartLittleGame(LittleGameDefine def, int templateId)
    {
        Owed = EventTreeManager.Instance.Owe(def.SuccTriggerEvent);
        RunNow(Show(def));
    }

    private IEnumerator Show(LittleGameDefine def)
    {
        ViewAnimator.Object.Active = true;
        ViewAnimator.Play("End_Loop");
        PlayerSys.Instance.SaveInPassing(isSafe: false);
        yield return Wait.Seconds(ShownSeconds);
        // An empty list, or a first entry of 0, goes straight to closing.
        if (def.DialogTextList is [> 0 and var line, ..])
            yield return LittleGameDialogManager.Instance!.Say(line);
        LittleGameViewEx.ClosePuzzle();
    }
}
