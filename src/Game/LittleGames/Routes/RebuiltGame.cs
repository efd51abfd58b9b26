namespace Duskwharf;

/// <summary>A plain puzzle that can start over by being made anew.</summary>
public abstract class RebuiltGame : PlainLittleGame
{
    public LittleGameVirtualButton? ResetButton;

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
        RunNow(StartOver());

        IEnumerator StartOver()
        {
            yield return Wait.Seconds(seconds);
            yield return Wait.Until(() => !_LoseControl);
            Restart(templateId);
        }
    }
}
