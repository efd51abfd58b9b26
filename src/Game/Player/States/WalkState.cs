namespace Duskwharf;

/// <summary>One step in each physics step, for as long as a direction is held.</summary>
public sealed class WalkState : OnFootState
{
    private int wayAtEntry;

    public static WalkState Instance => Shared<WalkState>();

    public override void OnEnter(Role owner)
    {
        base.OnEnter(owner);
        owner.StateMachine.NowParallelState = RoleStateMachine.ParallelState.Walk;
        wayAtEntry = WantedWay;
    }

    public override void OnPhysicsStep(Role owner)
    {
        // A tap may be over before the first step is due. It still turns her.
        var way = WantedWay is not 0 and var held ? held : wayAtEntry;
        wayAtEntry = 0;
        if (way == 0 || InputControl.ForceLoseControl)
        {
            owner.StateMachine.ChangeState(IdleState.Instance);
        }
        else if (owner.MayWalk(way))
        {
            owner.Move(way * Vector3.UnitX, null, stopAtObstacles: true);
            TakeDepthOfGround();
        }
        else
        {
            // Held while she was going the other way: she must not march on the spot.
            owner.StopStepAudio();
            owner.PlayAnimation(Def.Animation.Player.Idle);
        }
    }

    public override void OnAreaEnter(Contact contact)
    {
        NoteSoundArea(contact, inside: true);
        base.OnAreaEnter(contact);
    }

    public override void OnAreaStay(Contact contact) => NoteSoundArea(contact, inside: true);

    public override void OnAreaExit(Contact contact) => NoteSoundArea(contact, inside: false);

    public override void OnExit(Role owner)
    {
        owner.SetSprayActive(owner.NowInSoundArea = false);
        owner.StopStepAudio();
    }

    private void NoteSoundArea(Contact contact, bool inside)
    {
        if (contact.Layer == Def.Layer.SoundArea)
            _Owner.SetSprayActive(_Owner.NowInSoundArea = inside);
    }
}
