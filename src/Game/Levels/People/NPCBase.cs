using Duskwharf.LevelEdit.Move;

namespace Duskwharf.LevelEdit;

public enum NPCMoveType
{
    Idel,
    Follow,
    Move,
    Follow_UseMoveData,
    MoveToPlayer,
}

/// <summary>
/// Somebody who stands or walks in a level and can be talked to. Each state of its events has a model. Its object also
/// carries a <see cref="PathAnimator"/>, an <see cref="NPCStateMachine"/> and the area in which its prompt shows.
/// </summary>
public sealed class NPCBase : LevelObject, IOperationListener
{
    public OperationTip? TalkTip;

    /// <summary>States of its animator.</summary>
    public string IdelAnimationAnim = "", FollowMoveAnim = "", FollowLadderUpAnim = "", FollowLadderDownAnim = "", FollowRunAnim = "";

    /// <summary>Where she stands to talk. One is enough, and with none she stays where she is.</summary>
    public SceneObject? LeftMoveTarget, RightMoveTarget;

    /// <summary>Entry i serves the state i.</summary>
    public List<NPCInfoModel> MyNPCModelList = [];

    public SceneObject? OutlineObject;

    private const double LongestWayToTheDialogue = 1;

    private readonly Slot _TalkTask = new();

    public NPCInfoModel MyNPCModel { get => field ??= MyNPCModelList.FirstOrDefault() ?? new(); private set; }

    /// <summary>By which lines name whoever stands here; 0 for somebody who never says a word.</summary>
    public int NpcId => field != 0 ? field : field = MyNPCModelList.Select(static model => DialogModel.WhoAnswers(model.TalkEventID)).FirstOrDefault(static id => id != 0);

    /// <summary>All that it may be told to play.</summary>
    public IEnumerable<string> Animations =>
        [IdelAnimationAnim, FollowMoveAnim, FollowLadderUpAnim, FollowLadderDownAnim, FollowRunAnim, .. MyNPCModelList.Select(static model => model.TalkAnim)];

    public PathAnimator MyPathAnimator => field ??= Object.Need<PathAnimator>();

    public NPCStateMachine MyStateMachine => field ??= Object.Need<NPCStateMachine>();

    public bool CanBeUsed(OperationTip tip) => MyNPCModel.TalkEventID != 0;

    public bool LeadsHer => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) =>
        Adopt(ObjectStateAsset.Map<ObjectState_NPCBase>(evtState), isLoading: false);

    public void SendOperationType(OperationType type)
    {
        if (type != OperationType.Research || _TalkTask.Running)
            return;
        (MyStateMachine.CurrentState as NPC_MoveState)?.StopForTheTalk();
        InputControl.TakeControl(_TalkTask.Routine = GameRoutines.RunUntilReset(Talk(), this));
    }

    public void ShowOperationTips(bool show) => TalkTip?.Offer(show);

    public void ChangeToIdel() => MyStateMachine.ChangeState(new NPC_IdelState());

    public void ChangeToMove(int pathIndex, int eventId = 0) => MyStateMachine.ChangeState(new NPC_MoveState(pathIndex, eventId));

    /// <summary>At her pace, unless its model says that it has one of its own.</summary>
    public void ChangeToFollow() => MyStateMachine.ChangeState(new NPC_FolowState(useMoveData: MyNPCModel.MyMoveType != NPCMoveType.Follow));

    /// <summary>The talk that begins with that line is one for which she has come to this one.</summary>
    public bool BeginsWith(int line) => line != 0 && MyNPCModelList.Exists(model => EventModel.GetNormalEventEx(model.TalkEventID) is { } row && EventModel.FirstLineOf(row) == line);

    /// <summary>They look at each other, by where she stands: with only one stand point she may have walked past.</summary>
    public void MeetHer()
    {
        (MyStateMachine.CurrentState as NPC_MoveState)?.StopForTheTalk();
        EventDispatcher.TriggerEvent(GameEvent.Player.TransformFromDoor, !FaceHer());
    }

    public void InitializeDirection()
    {
        if (MyNPCModel.NeedChangeDirection)
            MyPathAnimator.Direction = MyNPCModel.TurnLeft ? MoveDirection.Left : MoveDirection.Right;
    }

    // A frame later, when the player has been placed.
    protected override void LoadDataFromEvent() => Later(0, () => Adopt(LoadedState<ObjectState_NPCBase>(), isLoading: true));

    protected override void OnStartup()
    {
        MyStateMachine.SetOwner(this);
        base.OnStartup();
        Outline.Follow(OutlineObject, TalkTip);
    }

    /// <summary>Gives whether she is on his right.</summary>
    internal bool FaceHer()
    {
        var isOnTheRight = RoleManager.Instance?.GetRole()?.GetPosition().X >= Object.Position.X;
        MyPathAnimator.Direction = isOnTheRight ? MoveDirection.Right : MoveDirection.Left;
        return isOnTheRight;
    }

    private void Adopt(ObjectState_NPCBase state, bool isLoading)
    {
        if (MyNPCModelList.ElementAtOrDefault((int)state) is not { } model)
            return;
        MyNPCModel = model;
        if (model.NeedChangePosition)
            Object.Position = Object.Position.WithXY(model.Position);
        if (!model.NeedChangeMoveType || model.MyMoveType is NPCMoveType.Idel or NPCMoveType.Move)
            InitializeDirection();
        else if (isLoading)
            StandBesideHer();

        if (!model.NeedChangeMoveType)
            return;
        if (model.MyMoveType == NPCMoveType.Idel)
            ChangeToIdel();
        else if (model.MyMoveType == NPCMoveType.Move)
            ChangeToMove(model.MovePathIndex, model.MoveEndEventID);
        else
            ChangeToFollow();
    }

    /// <summary>Where its model says; one that has to come to her stays where it is.</summary>
    internal void StandBesideHer()
    {
        if (MyNPCModel.MyMoveType == NPCMoveType.MoveToPlayer || RoleManager.Instance?.GetRole() is not { } role)
            return;
        var side = role.StateMachine.Facing.X * (MyNPCModel.PositionOnLoad - NPCInfoModel.NPCFollowPosition.middle);
        Object.Position = new(role.GetPosition().XY + new Vector2(side * MyNPCModel.FollowMaxDistance.X, 0), 0);
        if (side != 0)
            MyPathAnimator.Direction = side > 0 ? MoveDirection.Left : MoveDirection.Right;
    }

    private IEnumerator Talk()
    {
        var role = RoleManager.Instance!.GetRole()!;
        if ((role.GetPosition().X >= Object.Position.X ? RightMoveTarget ?? LeftMoveTarget : LeftMoveTarget ?? RightMoveTarget) is { } standPoint)
        {
            yield return role.WalkTo(standPoint.Position.X);
            role.PlayAnimation(Def.Animation.Player.Idle);
        }

        MeetHer();
        MyPathAnimator.Play(MyNPCModel.TalkAnim);
        NewEventListener.PushUnlessRunning(MyNPCModel.TalkEventID);

        // Until the event and what it leads to have had their turn, so that no key slips in before the dialogue.
        yield return null;
        yield return null;
        for (var latest = Clock.Now + LongestWayToTheDialogue; Clock.Now < latest && EventTreeManager.Instance.IsFilterEvent(MyNPCModel.TalkEventID);)
            yield return null;
    }

    public sealed class NPCInfoModel
    {
        /// <summary>With 0 there is no talking.</summary>
        [RefersTo<EventExDefine>] public int TalkEventID;

        /// <summary>A state of its animator, played as the talk begins.</summary>
        public string TalkAnim = "";

        public bool NeedChangeMoveType = true;
        public NPCMoveType MyMoveType;

        /// <summary>Which path of its path animator it walks, and the event at that path's end.</summary>
        public int MovePathIndex;
        [RefersTo<EventExDefine>] public int MoveEndEventID;

        /// <summary>Switch it off, or give a position: else it is put at the world's origin.</summary>
        public bool NeedChangePosition = true;

        public Vector2 Position;
        public bool NeedChangeDirection = true, TurnLeft = true;

        /// <summary>How far a follower keeps from her: on foot, and on a ladder.</summary>
        public Vector2 FollowMaxDistance = new(0.5f, 0.2f);

        public float FollowIntervelTime = 0.5f;
        public NPCFollowPosition PositionOnLoad = NPCFollowPosition.front;

        public enum NPCFollowPosition
        {
            back,
            middle,
            front,
        }
    }
}
