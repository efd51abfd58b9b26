/*
 * Leads the player through three leg targets in turn. Shoot tests the sight against the current
 * target, and a hit comes back through OnTargetSuccess, which damages the leg, moves on when it
 * broke, and waits for the next charge or ends the game.
 */
namespace Duskwharf;

/// <summary>A walking robot, which falls when its three legs are broken, one after the other.</summary>
[Needs("SightBead", "Robot", "ShootTargetList")]
public sealed class ShootRobotGame : BaseShootRobotGame
{
    private const float BlindSeconds = 1;
    private const int LastLeg = 2, Broken = 2;

    protected override ChargingRobot Opponent => Robot;

    private ShootRobotGameRobot Robot => field ??= Object.Need<ShootRobotGameRobot>("Robot");

    /// <summary>One for each leg, in the order of the legs.</summary>
    private SightedTargets TargetList => field ??= TargetsAt("SightBead", "ShootTargetList", OnTargetSuccess);

    protected override void Init()
    {
        TargetList.Reset();
        Robot.Init();
        ShowPlayer();
        TargetList.SetTarget(0);
        WaitForCharge();
    }

    protected override void ShowTarget(bool visible) => TargetList.Show(visible);

    protected override void Shoot()
    {
        var isHit = TargetList.Shoot(BlindSeconds, out var place);
        ShowShot(place, isHit);
    }

    private void OnTargetSuccess(int result)
    {
        StopShooting();
        var leg = TargetList.Index;
        // Targets count from 0 and legs from 1: breaking the first gives BreakLeg(1, 2) and then
        // target 1. A dent keeps the same target.
        Robot.BreakLeg(leg + 1, result);
        if (result == Broken && leg == LastLeg)
        {
            Succeed(EventState.InActivity);
            return;
        }
        if (result == Broken)
            TargetList.SetTarget(leg + 1);
        WaitForCharge();
    }
}
