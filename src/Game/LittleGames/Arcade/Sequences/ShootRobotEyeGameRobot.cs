namespace Duskwharf;

/// <summary>Blinks at whoever shoots it, until it blinks for good.</summary>
[NeedsStatesIn("RobotAnimator", "A_Ready", "B_Ready", "C_Ready", "A_Shot", "B_Shot", "C_Shot", "A_Hit", "B_Hit", "C_Hit")]
public sealed class ShootRobotEyeGameRobot : ChargingRobot
{
    /// <summary>How it lies there when the player comes back after winning.</summary>
    public string FinalAnimHold = "";

    private const int Fresh = 3;

    /// <summary>The last hit, or 3 when there was none.</summary>
    public int HP { get; private set; } = Fresh;

    /// <summary>A miss: it shoots at once.</summary>
    public bool ShootFail { get; private set; }

    public override void Init()
    {
        StopCharge();
        (HP, ShootFail) = (Fresh, false);
    }

    public void ShowBeaten() => RobotAnimator.Play(FinalAnimHold);

    public void OnMiss() => ShootFail |= IsCharging;

    public void PlayHitAnim(int result)
    {
        StopCharge();
        HP = result;
        RobotAnimator.Play(result switch { 1 => "A_Hit", 2 => "B_Hit", 3 => "C_Hit", _ => "A_Ready" });
    }

    protected override IEnumerator ChargeAnimIE(Action overCallback)
    {
        RobotAnimator.Play(HP switch { 1 => "B_Ready", 2 => "C_Ready", _ => "A_Ready" });
        for (var charged = 0f; charged <= ChargeTime && !ShootFail; charged += Clock.Step)
            yield return null;
        ShootFail = false;
        overCallback();
        RobotAnimator.Play(HP switch { 1 => "B_Shot", 2 => "C_Shot", _ => "A_Shot" });
        Rest();
    }
}
