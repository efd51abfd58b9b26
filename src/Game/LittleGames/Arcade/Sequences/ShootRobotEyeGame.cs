/*
 * Joins the eye's target and its robot to the shooting game of the base class. Shoot passes to
 * MyTarget, which answers through onTargetHit with -1 or the number of the hit, and OnTargetHit
 * turns that into the robot's reaction and the next charge. A win is stored as Complate under
 * StateChangeID, and later visits then show the beaten robot and skip the base listeners.
 */
namespace Duskwharf;

/// <summary>One big eye. It takes three hits, and a miss wakes it.</summary>
[Needs("Robot", "ShootTargetList/Target1")]
public sealed class ShootRobotEyeGame : BaseShootRobotGame
{
    /// <summary>
    /// Both must agree with what ShootRobotEyeGameTarget sends.
    /// </summary>
    private const int Miss = -1, LastHit = 3;

    private ShootRobotEyeGameRobot Robot => field ??= Object.Need<ShootRobotEyeGameRobot>("Robot");

    private ShootRobotEyeGameTarget MyTarget => field ??= Object.Need<ShootRobotEyeGameTarget>("ShootTargetList/Target1");

    protected override ChargingRobot Opponent => Robot;

    private bool IsBeaten => EventModel.Instance.GetEventState(StateChangeID) == EventState.Complate;

    protected override void OnCreate()
    {
        base.OnCreate();
        MyTarget.onTargetHit += OnTargetHit;
        MyTarget.onTargetBreak += () => Succeed(EventState.Complate);
    }

    protected override void OnStartup()
    {
        if (IsBeaten)
            Robot.ShowBeaten();
    }

    protected override void OnListen()
    {
        if (!IsBeaten)
            base.OnListen();
    }

    protected override void Init()
    {
        MyTarget.Init();
        Robot.Init();
        ShowPlayer();
        Charge();
    }

    protected override void ExitGame()
    {
        base.ExitGame();
        PlayerAnimator.Object.Active = false;
    }

    protected override void ShowTarget(bool visible) => MyTarget.Show(visible);

    protected override void Shoot() => MyTarget.Shoot();

    private void OnTargetHit(int result)
    {
        ShowShot(MyTarget.Object.Position, result != Miss);
        if (result == Miss)
        {
            Robot.OnMiss();
            return;
        }
        StopShooting();
        Robot.PlayHitAnim(result);
        // After the third hit the target raises onTargetBreak next, which ends the game, so no new
        // charge may be started.
        if (result != LastHit)
            WaitForCharge();
    }
}
