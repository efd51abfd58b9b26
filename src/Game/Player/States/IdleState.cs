/*
 * Turns the camera and her head by the look keys in each update, then keeps her at the depth of
 * the ground and watches for a wish to walk. A free way hands over to WalkState; orders and
 * contacts come in through OnFootState.
 */
namespace Duskwharf;

/// <summary>She stands, and may look up and down.</summary>
public sealed class IdleState : OnFootState
{
    private const float LookingFrom = 0.9f;

    private static readonly int lookUp = Animator.Hash("Look_Up"), lookDown = Animator.Hash("Look_Down");

    public static IdleState Instance => Shared<IdleState>();

    public override void OnEnter(Role owner)
    {
        // Keeps the owner that TakeDepthOfGround and the contact hooks use.
        base.OnEnter(owner);
        owner.StateMachine.NowParallelState = RoleStateMachine.ParallelState.Idle;
        owner.PlayAnimation(Def.Animation.Player.Idle);
    }

    public override void OnUpdate(Role owner)
    {
        // Up wins if both are held, and a value of exactly 0.9 is not enough.
        var look = InputControl.GetUpKeyValue() > LookingFrom ? 1 : InputControl.GetDownKeyValue() > LookingFrom ? -1 : 0;
        TurnCamera(owner, look);
        TurnHead(owner, look);
        if (InputControl.ForceLoseControl)
            return;
        TakeDepthOfGround();
        var (way, machine) = (WantedWay, owner.StateMachine);
        // The front ray looks only where she faces, so a wall there bars only that way: facing
        // right against it, 1 is refused but -1 may still turn her round.
        if (way != 0 && owner.MayWalk(way) && !(way == machine.Facing.X && machine.GetFrontRay() is not null))
            machine.ChangeState(WalkState.Instance);
    }

    public override void OnExit(Role owner) => EventDispatcher.TriggerEvent(GameEvent.Camera.ReturnCameraLookAt);

    private static void TurnCamera(Role owner, int look)
    {
        if (look == 0 || CameraControl.Instance is not { } rig)
        {
            EventDispatcher.TriggerEvent(GameEvent.Camera.ReturnCameraLookAt);
            return;
        }
        // With her at 2 and a gain of 1 this is 3. Looking up with MaxBottom 4 and an offset of 2
        // aims at 6; looking down with MaxTop 10 and an offset of 1 aims at 2.
        var framed = owner.GetPosition().Y + rig.NowYGain;
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraLookAt, look > 0
            ? Math.Max(rig.MaxBottom, framed) + rig.NowCameraLookAtTopOffset
            : Math.Min(rig.MaxTop, framed) - rig.NowCameraLookAtBottomOffset);
    }

    // Not out of a pose that the story has given her.
    private static void TurnHead(Role owner, int look)
    {
        var figure = owner.GetAnimPlayer();
        var wanted = look > 0 ? lookUp : look < 0 ? lookDown : Def.Animation.Player.Idle;
        // The first test keeps an animation that already plays from being started again in each
        // frame.
        if (!figure.IsIn(wanted) && (figure.IsIn(Def.Animation.Player.Idle) || figure.IsIn(lookUp) || figure.IsIn(lookDown)))
            owner.PlayAnimation(wanted);
    }
}
