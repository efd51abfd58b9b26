namespace Duskwharf;

/// <summary>Walks on three legs. Each takes a dent before it breaks, and is what its animations are named after.</summary>
[NeedsStatesIn("RobotAnimator", "A1_Ready", "A2_Ready", "B1_Ready", "B2_Ready", "C1_Ready", "C2_Ready")]
[NeedsStatesIn("RobotAnimator", "A1_Shot", "A2_Shot", "B1_Shot", "B2_Shot", "C1_Shot", "C2_Shot")]
[NeedsStatesIn("RobotAnimator", "A1_Hit", "A2_Hit", "B1_Hit", "B2_Hit", "C1_Hit", "C2_Hit")]
public sealed class ShootRobotGameRobot : ChargingRobot
{
    private const int Legs = 3, HitsEach = 2;

    // By how many hits it has taken.
    private static readonly string[] charge = ["A1_Ready", "A2_Ready", "B1_Ready", "B2_Ready", "C1_Ready", "C2_Ready"];
    private static readonly string[] shoot = ["A1_Shot", "A2_Shot", "B1_Shot", "B2_Shot", "C1_Shot", "C2_Shot"];
    private static readonly string[] hit = ["A1_Hit", "A2_Hit", "B1_Hit", "B2_Hit", "C1_Hit", "C2_Hit"];

    /// <summary>The leg that was hit last: 1 to 3, and 0 for none.</summary>
    public int Level { get; private set; }

    /// <summary>What that hit did: 1 for a dent, 2 when the leg broke.</summary>
    public int HP { get; private set; }

    /// <summary>A leg that breaks at once counts as hit twice. None for a hit that does not exist.</summary>
    private int? Hits => Level is < 1 or > Legs ? 0 : HP is 1 or HitsEach ? (Level - 1) * HitsEach + HP : null;

    public override void Init() => BreakLeg(0, 0);

    public void BreakLeg(int leg, int hitResult)
    {
        StopCharge();
        (Level, HP) = (leg, hitResult);
        if (Hits is { } hits)
            RobotAnimator.Play(hits == 0 ? charge[0] : hit[hits - 1]);
    }

    protected override IEnumerator ChargeAnimIE(Action overCallback)
    {
        Play(charge);
        yield return Wait.Seconds(ChargeTime);
        overCallback();
        Play(shoot);
        Rest();
    }

    private void Play(string[] states)
    {
        if (Hits is { } hits && hits < states.Length)
            RobotAnimator.Play(states[hits]);
    }
}
