/*
 * Runs the rounds of a shooting duel. Charge starts the robot's charge and opens the time in which
 * the shot button counts; Fire checks that time and passes the press on to the subclass's Shoot.
 * WaitForCharge leads to the next round after a pause. If the charge runs to its end, the robot
 * calls Failed, which closes the round and shows the death.
 */
namespace Duskwharf;

/// <summary>A gallery with a robot that shoots back: the player must hit it before it has gathered its strength.</summary>
[NeedsStatesIn("PlayerAnimator", "Ready", "Shoot", "ExplodeDie")]
public abstract class BaseShootRobotGame : ShootingSequence
{
    [RefersTo<EventExDefine>] public int StateChangeID;

    /// <summary>Seconds from a hit to its next charge.</summary>
    public float ChargeWaitTime = 2;

    public required Template HitEffect, MissEffect;

    private const float ShotFliesSeconds = 1.45f, FallsSeconds = 2, EffectSeconds = 0.6f;

    protected bool IsShooting { get; private set; }

    protected override int StartEventID => StateChangeID;

    protected abstract ChargingRobot Opponent { get; }

    protected override void Begin()
    {
        IsShooting = false;
        MyRestartView.SetOperViewActive(true);
        MyRestartView.SetShotBtn(Fire);
        Opponent.Object.Need<AudioSource>().Enabled = true;
        Init();
    }

    protected override void ExitGame()
    {
        base.ExitGame();
        MyRestartView.SetOperViewActive(false);

        // It stands there all the time, but stamps only for those who play. How it falls is heard to the end.
        Opponent.Object.Need<AudioSource>().Enabled = IsSuccess;
    }

    protected abstract void ShowTarget(bool visible);

    protected abstract void Shoot();

    protected void ShowShot(Vector3 place, bool isHit) => ShowEffect(isHit ? HitEffect : MissEffect, place, EffectSeconds);

    /// <summary>
    /// Closes the round for the player only: the robot's charge runs on until its own StopCharge is
    /// called.
    /// </summary>
    protected void StopShooting()
    {
        IsShooting = false;
        ShowTarget(false);
    }

    protected void Charge()
    {
        Opponent.PlayChargeAnim(Failed);
        IsShooting = true;
        ShowTarget(true);
    }

    protected void WaitForCharge() => NextStep.Routine = RunNow(ChargeLater());

    protected override void OnListen()
    {
        base.OnListen();
        Listen<bool>(GameEvent.DialogSystem.OnDialogShow, isShown => LoseControl = isShown);
    }

    /// <summary>
    /// The button is bound from Begin on, so presses before the first charge, between rounds,
    /// during a dialog or after the win must be dropped here.
    /// </summary>
    private void Fire()
    {
        if (!IsShooting || LoseControl || IsSuccess)
            return;
        PlayerAnimator.PlayFromStart("Shoot");
        Shoot();
    }

    private IEnumerator ChargeLater()
    {
        yield return Wait.Seconds(ChargeWaitTime);
        Charge();
    }

    private void Failed()
    {
        // Comes first, so that no shot counts in the 1.45 + 2 = 3.45 seconds until the restart
        // view appears.
        StopShooting();
        Debugger.Log("主角死亡");
        NextStep.Routine = RunNow(FailedAnim());
    }

    private IEnumerator FailedAnim()
    {
        yield return Wait.Seconds(ShotFliesSeconds);
        PlayerAnimator.Play("ExplodeDie");
        yield return Wait.Seconds(FallsSeconds);
        MyRestartView.SetDeadActive(true);
    }
}
