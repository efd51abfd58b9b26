using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>On a ladder. The events of the animation move her, so that hands and feet stay on the rungs at any speed.</summary>
public sealed class ClimbState : LedState
{
    private const float WAIT_TIME_AT_LADDER_BOTTOM = 0.4f, WAIT_TIME_AT_LADDER_Top = 0.8f;
    private const float Pace = 1.7f, HurriedPace = 2.5f;

    private bool isOnRungs;

    public static ClimbState Instance => Shared<ClimbState>();

    public Ladder.LadderOperationInfo NowLadderOperationInfo { get; set; } = null!;

    private bool GoesUp { get; set; }

    /// <summary>The move that would pass the end of the path puts her exactly there.</summary>
    public void MiddleMoveByAnimationEvent(float distance)
    {
        if (!isOnRungs)
            return;
        var left = NowLadderOperationInfo.End.Position.Y - Owner.GetPosition().Y;
        isOnRungs = GoesUp ? distance < left : distance > left;
        UpOrDownMoveByAnimationEvent(isOnRungs ? distance : left);
    }

    /// <summary>Between the floor and the path.</summary>
    public void UpOrDownMoveByAnimationEvent(float distance)
    {
        if (Owner?.StateMachine.CurrentState == this)
            Owner.SetBodyPosition(Owner.GetPosition() + new Vector3(0, distance, 0));
    }

    protected override void Begin()
    {
        var ladder = NowLadderOperationInfo;
        GoesUp = ladder.Begine.Position.Y < ladder.End.Position.Y;
        Owner.BodyInst.Sleep();
        Owner.ReverseBodyShape();
        TurnCorner(Role.CornerType.EnterLadder, new(ladder.Begine.Position.X, Owner.GetPosition().Y));
    }

    protected override IEnumerator Lead()
    {
        yield return Owner.WalkTo(NowLadderOperationInfo.Begine.Position.X);
        isOnRungs = true;
        Owner.PlayAnimation(GoesUp ? Def.Animation.Player.ClimbUp_Ready : Def.Animation.Player.ClimbDown_Ready);
        yield return Wait.Seconds(GoesUp ? WAIT_TIME_AT_LADDER_BOTTOM : WAIT_TIME_AT_LADDER_Top);
        while (isOnRungs)
        {
            Owner.GetAnimPlayer().Speed = InputControl.RunKeyIsPressed() ? HurriedPace : Pace;

            // A change of outfit has brought a figure that knows nothing of this climb.
            Owner.GetAnimPlayer().Play(GoesUp ? Def.Animation.Player.ClimbUp : Def.Animation.Player.ClimbDown);
            yield return null;
        }
        Owner.PlayAnimation(GoesUp ? Def.Animation.Player.ClimbUp_Over : Def.Animation.Player.ClimbDown_Over);
        yield return Wait.Seconds(GoesUp ? WAIT_TIME_AT_LADDER_Top : WAIT_TIME_AT_LADDER_BOTTOM);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
    }

    protected override void End()
    {
        (isOnRungs, Owner.GetAnimPlayer().Speed) = (false, 1);

        // The end of the path lies above the lower floor, and a follower is to stand on it.
        TurnCorner(Role.CornerType.OutLadder, GoesUp ? NowLadderOperationInfo.Top.Position.XY : new(NowLadderOperationInfo.End.Position.X, Owner.GetPosition().Y));
        Owner.ReverseBodyShape();
        NowLadderOperationInfo = null!;
    }
}

/// <summary>Beside an avatar's animator, for the events of its climbing states. Upwards is positive.</summary>
public sealed class ClimbEvent : Component
{
    public void MiddleMove(float distance) => ClimbState.Instance.MiddleMoveByAnimationEvent(distance);

    public void UpOrDownMove(float distance) => ClimbState.Instance.UpOrDownMoveByAnimationEvent(distance);
}
