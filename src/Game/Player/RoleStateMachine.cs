namespace Duskwharf;

/// <summary>The player character's states, her facing and her two probes. It also lets her ride moving platforms.</summary>
public sealed class RoleStateMachine : StateMachine<Role>
{
    public const float FrontReach = 0.15f;
    private const float DownReach = 0.2f;

    private Vector3 lastFirmPlace;

    public enum ParallelState
    {
        Idle,
        Walk,
    }

    public enum DirType
    {
        Left,
        Right,
    }

    [NotData]
    public DirType Dir { get; set; } = DirType.Right;

    /// <summary>Which of the two she was in last, and goes back to after a special state.</summary>
    [NotData]
    public ParallelState NowParallelState { get; set; }

    /// <summary>Where she can stand when a save is loaded: not half way up a ladder, in the air, or in a ride.</summary>
    public Vector3 FirmPlace => StandsFirm ? Owner_.GetPosition() : lastFirmPlace;

    private bool StandsFirm => CurrentState is not LedState && !(InputControl.IsLed && Object.Parent is not null);

    public Vector2 Facing => Dir == DirType.Right ? Vector2.UnitX : -Vector2.UnitX;

    public RayHit? GetFrontRay() => GetWallRay(Facing);

    public RayHit? GetWallRay(Vector2 direction, float reach = FrontReach) => Physics.Ray(Owner_.GetRayPosition(), direction, reach, Def.Mask.Obstacle | Def.Mask.AirWall);

    public RayHit? GetDownRay() => Physics.Ray(Owner_.GetRayPosition(), -Vector2.UnitY, DownReach, Def.Mask.Ground);

    public void ChangeIdleMoveMode(ParallelState state)
    {
        if (Enum.IsDefined(state))
            ChangeState(state == ParallelState.Idle ? IdleState.Instance : WalkState.Instance);
    }

    protected override State<Role> GetDefaultState() => IdleState.Instance;

    protected override void CustomUpdate() => lastFirmPlace = FirmPlace;

    protected override void CustomAreaEnter(Contact contact)
    {
        if (contact.Layer == Def.Layer.MoveTrigger && PortalRayGame.GetFireballFromCollision(contact.Other) is null)
            Object.SetParent(contact.OtherObject);
    }

    // Leaving one platform for the next, she belongs to the next already.
    protected override void CustomAreaExit(Contact contact)
    {
        if (contact.Layer == Def.Layer.MoveTrigger && Object.Parent == contact.OtherObject)
            Object.SetParent(null);
    }
}
