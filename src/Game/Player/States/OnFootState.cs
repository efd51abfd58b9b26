using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>What standing and walking share. Only in these does she take the orders of ladders, boxes and the like.</summary>
public abstract class OnFootState : State<Role>
{
    protected Role _Owner { get; private set; } = null!;

    /// <summary>1 right, -1 left, or 0. With both held, right wins.</summary>
    protected static int WantedWay => InputControl.RightKeyIsPressed() ? 1 : InputControl.LeftKeyIsPressed() ? -1 : 0;

    public override void OnEnter(Role owner) => _Owner = owner;

    /// <summary>So that she does not slide.</summary>
    public override void OnHitStay(Contact contact)
    {
        if (contact.Layer == Def.Layer.Ground)
            _Owner.BodyInst.Sleep();
    }

    public override void OnAreaEnter(Contact contact)
    {
        if (PortalRayGame.Instance is { } game && PortalRayGame.GetFireballFromCollision(contact.Other) is { } fireball)
            game.OnRoleGetShoot(fireball);
    }

    public void RespondOrder(OperationInfo? order)
    {
        if (order?.HandOver() is { } special)
            _Owner.StateMachine.ChangeState(special);
    }

    protected void TakeDepthOfGround()
    {
        if (_Owner.StateMachine.GetDownRay() is { } ground && ground.Object.Position.Z != _Owner.GetPosition().Z)
            _Owner.Root.Position = _Owner.GetPosition() with { Z = ground.Object.Position.Z };
    }
}
