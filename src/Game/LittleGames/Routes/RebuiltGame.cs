namespace Duskwharf;

/// <summary>A plain puzzle that can start over by being made anew. Solved, it shows a sign and closes after a moment.</summary>
public abstract class RebuiltGame : PlainLittleGame
{
    public LittleGameVirtualButton? ResetButton;

    private const float SuccessSeconds = 2.5f;

    private static readonly PerWorld<bool> isRestart = new();

    // Nobody wants to hear it again with every try.
    protected override void Open()
    {
        if (!isRestart.Value)
            base.Open();
    }

    protected void Restart(int templateId)
    {
        isRestart.Value = true;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnResetLittleGame, Config, templateId);
        isRestart.Value = false;
    }

    /// <summary>For a try that has failed. It waits while she is asked whether she wants to leave, or reads the help.</summary>
    protected void RestartLater(float seconds, int templateId)
    {
        Run(StartOver());

        IEnumerator StartOver()
        {
            yield return Wait.Seconds(seconds);
            yield return Wait.Until(() => !_LoseControl);
            Restart(templateId);
        }
    }

    /// <param name="sign">Has a state "Right".</param>
    protected void Solve(Animator sign)
    {
        _IsSuccess = true;
        PuzzleSounds.Solved();
        sign.Object.Active = true;
        sign.Play("Right");
        Run(End());

        IEnumerator End()
        {
            yield return Wait.Seconds(SuccessSeconds);
            // She may have been asked meanwhile whether she wants to leave.
            yield return Wait.Until(() => !_LoseControl);
            Succeed();
        }
    }
}
