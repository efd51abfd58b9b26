namespace Duskwharf.LevelEdit;

public sealed class NPCStateMachine : StateMachine<NPCBase>
{
    protected override State<NPCBase> GetDefaultState() => new NPC_IdelState();
}

/// <summary>In these it offers to talk, but not up to a crate: she would have to walk to it, and its prompt would hide the one that gets her down.</summary>
public abstract class NPC_TalkableState : State<NPCBase>
{
    private const float Step = 0.3f, FarthestTalk = 2;

    protected NPCBase MyOwner { get; private set; } = null!;

    public override void OnEnter(NPCBase owner) => MyOwner = owner;

    public override void OnExit(NPCBase owner) => owner.ShowOperationTips(false);

    public override void OnAreaStay(Contact contact)
    {
        if (contact.IsPlayer)
            MyOwner.ShowOperationTips(MyOwner.MyNPCModel.TalkEventID != 0 && !StandsAbove(RoleManager.Instance?.GetRole()));
    }

    public override void OnAreaExit(Contact contact)
    {
        if (contact.IsPlayer)
            MyOwner.ShowOperationTips(false);
    }

    // While both walk, her exit is not always told, and the prompt would then call her across the whole level.
    public override void OnPhysicsStep(NPCBase owner)
    {
        if (RoleManager.Instance?.GetRole() is { } role && Math.Abs(role.GetPosition().X - owner.Object.Position.X) > FarthestTalk)
            owner.ShowOperationTips(false);
    }

    private bool StandsAbove(Role? role) => role?.GetPosition().Y > MyOwner.Object.Position.Y + Step;
}

public sealed class NPC_IdelState : NPC_TalkableState
{
    public override void OnEnter(NPCBase owner)
    {
        base.OnEnter(owner);
        OnActivate(owner);
    }

    public override void OnActivate(NPCBase owner) => owner.MyPathAnimator.Play(owner.IdelAnimationAnim);
}

public sealed class NPC_MoveState(int pathIndex, int eventId) : NPC_TalkableState
{
    private int _EventID = eventId;
    private Courtesy courtesy = null!;
    private bool isTalking, isWaiting;

    public override void OnEnter(NPCBase owner)
    {
        base.OnEnter(owner);
        courtesy = new(owner.TalkTip);
        owner.MyPathAnimator.OnMoveOver += OnMoveOver;
        MoveWithPathIndex(pathIndex);
    }

    public override void OnExit(NPCBase owner)
    {
        base.OnExit(owner);
        owner.MyPathAnimator.OnMoveOver -= OnMoveOver;
        owner.MyPathAnimator.StopMove();
    }

    // For a talk anybody stops. What stands at the end of his way may be the story's next step, so he does not for less unless he strolls.
    public override void OnPhysicsStep(NPCBase owner)
    {
        base.OnPhysicsStep(owner);
        if (isTalking && !InputControl.ForceLoseControl)
        {
            isTalking = false;
            courtesy.End();
        }
        if (isTalking)
            return;
        if (owner.MyPathAnimator.Strolls && courtesy.IsDue)
        {
            WaitForHer();
            owner.FaceHer();
        }
        else if (isWaiting)
        {
            isWaiting = false;
            UnPauseMove();
        }
    }

    public void StopForTheTalk()
    {
        isTalking = true;
        WaitForHer();
    }

    /// <summary>In place of the path that it is on.</summary>
    public void MoveWithPathIndex(int index) => MyOwner.MyPathAnimator.StartMoveByPathIndex(index);

    /// <param name="eventAtEnd">In place of the one that it would have pushed.</param>
    public void MoveWithPathIndex(int index, int eventAtEnd)
    {
        MoveWithPathIndex(index);
        _EventID = eventAtEnd;
    }

    public void PauseMove() => MyOwner.MyPathAnimator.Pause();

    public void UnPauseMove() => MyOwner.MyPathAnimator.UnPause();

    private void WaitForHer()
    {
        if (isWaiting)
            return;
        isWaiting = true;
        PauseMove();
        MyOwner.MyPathAnimator.Play(MyOwner.IdelAnimationAnim);
    }

    private void OnMoveOver()
    {
        NewEventListener.PushIfAny(_EventID);
        MyOwner.ChangeToIdel();
        MyOwner.InitializeDirection();
    }
}
