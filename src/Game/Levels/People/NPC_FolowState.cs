using Duskwharf.LevelEdit.Move;

namespace Duskwharf.LevelEdit;

/// <summary>Plans a short way to the player again and again. The path animator walks it, and stops a little short of her.</summary>
/// <param name="useMoveData">It walks and runs at its own speeds, not at hers.</param>
public sealed class NPC_FolowState(bool useMoveData) : State<NPCBase>
{
    private const float Tolerance = 0.1f;

    private readonly Slot FollowTask = new();

    /// <summary>Where she has changed floors: a climber takes the same way.</summary>
    private readonly Queue<(Role.CornerType Type, Vector2 At)> playerCornerList = [];

    private NPCBase MyOwner = null!;
    private Action? undo;

    private PathAnimator Legs => MyOwner.MyPathAnimator;

    private Vector2 Position => MyOwner.Object.Position.XY;

    public override void OnEnter(NPCBase owner)
    {
        MyOwner = owner;
        Legs.OnMoveOver += PlayIdelAnim;
        if (owner.Object.ActiveInScene)
            Start();
    }

    // A move that is under way runs to its end.
    public override void OnExit(NPCBase owner)
    {
        Stop();
        Legs.OnMoveOver -= PlayIdelAnim;
    }

    // Wherever it was hidden, she may have changed floors since.
    public override void OnActivate(NPCBase owner)
    {
        if (FollowTask.Running)
            return;
        playerCornerList.Clear();
        Legs.CurrentMoveType = MoveType.NormalHorizontal;
        owner.StandBesideHer();
        Start();
    }

    public override void OnDeactivate(NPCBase owner)
    {
        Stop();
        Legs.StopMove();
    }

    private void AddPlayerCorner(Role.CornerType type, Vector2 at) => playerCornerList.Enqueue((type, at));

    private void PlayIdelAnim() => Legs.Play(MyOwner.IdelAnimationAnim);

    private void Start()
    {
        FollowTask.Routine = Routines.Run(StartFollowPlayer(), MyOwner);
        if (Legs.MyMoveData.Ladder_UpSpeed > 0)
            undo = EventDispatcher.Lend(GameEvent.Player.TurnCorner, AddPlayerCorner);
    }

    // Also when its level goes, or the bus would keep that in memory.
    private void Stop()
    {
        FollowTask.Stop();
        undo?.Invoke();
        undo = null;
    }

    private IEnumerator StartFollowPlayer()
    {
        while (true)
        {
            if (playerCornerList.TryPeek(out var corner))
            {
                Legs.StartMoveByPath(PathRound(corner.Type, corner.At), isFollow: true);
                yield return Wait.Until(() => !Legs.IsMoving);
                Legs.CurrentMoveType = corner.Type == Role.CornerType.EnterLadder ? MoveType.Ladder : MoveType.NormalHorizontal;
                playerCornerList.Dequeue();
            }
            else if (RoleManager.Instance?.GetRole() is { } role)
            {
                RefreshPathToPlayer(role);
            }
            yield return Wait.Seconds(MyOwner.MyNPCModel.FollowIntervelTime);
        }
    }

    // Both ends of an escalator are corners, and the straight line between them is its slope.
    private MovePath PathRound(Role.CornerType type, Vector2 at) => type switch
    {
        Role.CornerType.EnterLadder => Path(MoveType.NormalHorizontal, at, MyOwner.FollowMoveAnim),
        Role.CornerType.OutLadder => Climb(at),
        _ => Path(MoveType.SpecialDirection, at, MyOwner.FollowMoveAnim),
    };

    private void RefreshPathToPlayer(Role role)
    {
        if ((Legs.CurrentMoveType == MoveType.Ladder ? GetVirticalPathToPlayer(role) : GetHorizentalPathToPlayer(role)) is { } path)
            Legs.StartMoveByPath(path, isFollow: true, useMoveData);
    }

    private MovePath? GetHorizentalPathToPlayer(Role role)
    {
        var (goal, distance) = (role.GetPosition().XY, MyOwner.MyNPCModel.FollowMaxDistance.X);
        var way = goal.X - Position.X;
        if (Math.Abs(way) < distance + Tolerance)
            return null;
        var beside = goal - new Vector2(way > 0 ? distance : -distance, 0);
        return role.IsRunning ? Path(MoveType.RunHorizontal, beside, MyOwner.FollowRunAnim) : Path(MoveType.NormalHorizontal, beside, MyOwner.FollowMoveAnim);
    }

    private MovePath? GetVirticalPathToPlayer(Role role)
    {
        var (goal, distance) = (role.GetPosition().XY, MyOwner.MyNPCModel.FollowMaxDistance.Y);
        var way = goal.Y - Position.Y;
        return Math.Abs(way) <= distance ? null : Climb(goal - new Vector2(0, way > 0 ? distance : -distance));
    }

    private MovePath Climb(Vector2 to) => Path(MoveType.Ladder, to, to.Y > Position.Y ? MyOwner.FollowLadderUpAnim : MyOwner.FollowLadderDownAnim);

    private static MovePath Path(MoveType type, Vector2 to, string animation) =>
        new() { Parts = [new() { MyMoveType = type, TargetValue = to, AnimationName = animation }] };
}
