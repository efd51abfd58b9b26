namespace Duskwharf;

/// <summary>Gathers its strength, and shoots when it has enough.</summary>
[NeedsStatesIn("ChargeAnimator", "Rest", "Charge")]
public abstract class ChargingRobot : Component
{
    /// <summary>Seconds that the player has.</summary>
    public float ChargeTime = 5;

    public required Animator RobotAnimator;

    /// <summary>Shows how far it is. Its state "Charge" lasts one second, and is slowed down to the time that the charge takes.</summary>
    public required Animator ChargeAnimator;

    private readonly Slot ChargeTask = new();

    protected bool IsCharging => ChargeTask.Running;

    /// <summary>It has not been hit yet.</summary>
    public abstract void Init();

    /// <param name="overCallback">Called when it shoots. Stopping the charge takes that back.</param>
    public void PlayChargeAnim(Action overCallback)
    {
        ChargeAnimator.Speed = 1 / ChargeTime;
        ChargeAnimator.PlayFromStart("Charge");
        ChargeTask.Routine = RunNow(ChargeAnimIE(overCallback));
    }

    public void StopCharge()
    {
        ChargeTask.Stop();
        Rest();
    }

    protected abstract IEnumerator ChargeAnimIE(Action overCallback);

    protected void Rest()
    {
        ChargeAnimator.Speed = 1;
        ChargeAnimator.Play("Rest");
    }
}
