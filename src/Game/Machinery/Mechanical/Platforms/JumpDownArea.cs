using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A surface on which she can stand and land. Its own height is that of the surface; its box reaches over it.</summary>
public sealed class JumpDownArea : Component
{
    public Type AreaType;

    /// <summary>What is there only while she stands here: its jump points.</summary>
    public SceneObject? ManageableComponents;

    /// <summary>The floor itself, where it is firm only for her who jumps there: elsewhere it would bar the way of other jumps.</summary>
    public SceneObject? Surface;

    private const float SameHeight = 0.075f;

    private BoxShape _AreaCollider = null!;

    public enum Type
    {
        Ground,
        Platform,

        /// <summary>A box on a gripper, which registers it while it is carried.</summary>
        BoxGround,
    }

    /// <summary>The jump under way ends here.</summary>
    [NotData]
    public bool IsRolesTarget
    {
        get;
        set
        {
            field = value;
            SetSurface();
        }
    }

    /// <summary>She has left it since she was last here.</summary>
    public bool IsTriggerExited { get; private set; }

    [NotData]
    public bool IsLeaveByJump { get; set; }

    /// <summary>No jump starts or ends here.</summary>
    [NotData]
    public bool IsJumpDisable
    {
        get;
        set
        {
            field = value;

            // It may have been offered to her, and she has stayed where she was.
            IsRolesTarget &= !value;
        }
    }

    public LevelRoot? LevelRoot => field ??= Object.GetAbove<LevelRoot>();

    public float LeftEdge => Object.Position.X + _AreaCollider.Offset.X - _AreaCollider.Size.X / 2;
    public float RightEdge => Object.Position.X + _AreaCollider.Offset.X + _AreaCollider.Size.X / 2;
    public float Height => Object.Position.Y;

    /// <summary>It hangs still for a break, and whoever is on it then falls.</summary>
    public bool GoesOnSoon => AreaType == Type.BoxGround && Object.GetAbove<GripperLine>()?.SecondsOfRest is < float.PositiveInfinity;

    private static RepairPlatformManager? Manager => RepairPlatformManager.Instance;

    // A box under way goes right through the ledge on which she stands.
    private bool PassesBy => AreaType == Type.BoxGround && IsJumpDisable;

    /// <summary>Its surface is.</summary>
    public bool IsIn(Bounds rect) => LeftEdge <= rect.Max.X && RightEdge >= rect.Min.X && Height <= rect.Max.Y && Height >= rect.Min.Y;

    public bool IsUnder(Vector2 feet) => Object.ActiveInScene && feet.X >= LeftEdge && feet.X <= RightEdge && IsLevelWith(feet.Y);

    /// <summary>The place is in the room above it, or at its edge.</summary>
    public bool IsBelow(Vector2 place) => Object.ActiveInScene && place.X >= LeftEdge && place.X <= RightEdge && place.Y - Height is > -FloorPlan.Edge and < FloorPlan.HeightOfARoom;

    public void OnRoleGetInto()
    {
        if (Manager is not { } manager || manager.RoleStandingJumpDownArea == this)
            return;
        IsLeaveByJump = IsTriggerExited = false;
        manager.OnRoleGetIntoNewArea(this);
        IsRolesTarget = false;
        ManageableComponents?.Active = true;
    }

    public void OnRoleLeaved()
    {
        if (IsTriggerExited)
            return;
        IsTriggerExited = true;
        ManageableComponents?.Active = false;
        Manager?.OnRoleLeaveArea(this);
        SetSurface();
    }

    protected override void OnCreate()
    {
        _AreaCollider = Object.Need<BoxShape>();
        if (AreaType == Type.BoxGround)
            return;
        if (LevelRoot is { } root)
            Manager?.LevelObjectModual.RegisteJumpDownArea(root.LevelID, this);
        if (AreaType == Type.Platform)
            ManageableComponents?.Active = false;
    }

    protected override void OnStartup() => SetSurface();

    protected override void OnTeardown()
    {
        if (AreaType != Type.BoxGround)
            Manager?.LevelObjectModual.UnRegisteJumpDownArea(this);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (IsHer(contact) && Manager is { IsGamePlaying: false } manager && IsReached(manager))
            OnRoleGetInto();
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (IsHer(contact) && Manager is { IsGamePlaying: false })
            OnRoleLeaved();
    }

    // She keeps standing where she is while she is hidden.
    private static bool IsHer(Contact contact) => contact.IsPlayer || contact.Layer == Def.Layer.IgnorePlayerRender;

    private void SetSurface() => Surface?.Active = !IsJumpDisable && (IsRolesTarget || Manager?.RoleStandingJumpDownArea == this);

    private bool IsReached(RepairPlatformManager manager)
    {
        if (IsRolesTarget)
            return true;
        if (manager.RoleStandingJumpDownArea is { } standing)
            return IsLevelWith(standing.Height) && !PassesBy;
        if (manager.LastStandingJumpDownArea is null)
            manager.LevelObjectModual.HideOtherArea(this);
        return manager.LastStandingJumpDownArea is not { IsLeaveByJump: true };
    }

    private bool IsLevelWith(float height) => Math.Abs(height - Height) <= SameHeight;
}
