namespace Duskwharf;

public sealed partial class RepairPlatformManager
{
    /// <summary>Platforms that hang beside each other: so far apart, and nearly as high.</summary>
    private const float NeighbourWidth = 2.5f, NeighbourHeight = 0.3f;

    /// <summary>Shows where a jump will end.</summary>
    public SceneObject? LandingPointTip;

    private JumpDownArea? _CacheStandingJumpDownArea;
    private PlatformJumpPoint? _TriggerdCachePoint;
    private Vector2 _CurLandingPoint;

    /// <summary>What she stands on. Whoever writes it tells nobody.</summary>
    [NotData]
    public JumpDownArea? RoleStandingJumpDownArea
    {
        get => Is.Alive(field) ? field : null;
        set;
    }

    [NotData]
    public JumpDownArea? LastStandingJumpDownArea
    {
        get => Is.Alive(field) ? field : null;
        private set;
    }

    public void OnRoleGetIntoNewArea(JumpDownArea area)
    {
        if (RoleStandingJumpDownArea is { IsTriggerExited: false } left && left != area)
            _CacheStandingJumpDownArea = left;
        RoleStandingJumpDownArea = area;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnRoleTouchedJumpableArea);
        HandleWaitingPoint();
    }

    public void OnRoleLeaveArea(JumpDownArea area)
    {
        if (area == RoleStandingJumpDownArea)
        {
            RoleStandingJumpDownArea = _CacheStandingJumpDownArea;
            if (RoleStandingJumpDownArea is not null)
                HandleWaitingPoint();
            _CacheStandingJumpDownArea = null;
        }
        else if (area == _CacheStandingJumpDownArea)
        {
            _CacheStandingJumpDownArea = null;
        }
        LastStandingJumpDownArea = area;
    }

    /// <summary>She has come to its edge before she has come to stand there.</summary>
    public void CacheTriggerdJumpPoint(PlatformJumpPoint point) => _TriggerdCachePoint = point;

    /// <summary>False if another one waits, or none.</summary>
    public bool ClearCacheTriggerdJumpPoint(PlatformJumpPoint point)
    {
        if (_TriggerdCachePoint != point)
            return false;
        _TriggerdCachePoint = null;
        return true;
    }

    /// <summary>With none she stands on nothing from which one jumps.</summary>
    public JumpFallPoint? GetTargetJumpPosition(PlatformJumpDirection direction, Vector2 jumpPoint, Bounds jumpDetermineRect) =>
        RoleStandingJumpDownArea is { } standing
            ? JumpFallPoint.Find(standing, LevelObjectModual.GetJumpDownAreaByLevelID(LevelManager.Instance.LevelId), direction, jumpPoint, jumpDetermineRect)
            : null;

    public MobilePlatform? GetAdjacentPlatform(MobilePlatform platform, Vector2 referencePoint) => _CurDataConfig?.PlatformList.Find(other =>
        other != platform && Math.Abs(other.Object.Position.X - platform.Object.Position.X) <= NeighbourWidth
        && Math.Abs(other.Object.Position.Y - referencePoint.Y) <= NeighbourHeight);

    public void ShowLandingTip(Vector2 point)
    {
        _CurLandingPoint = point;
        LandingPointTip?.Active = true;
    }

    public void HideLandingTip() => LandingPointTip?.Active = false;

    protected override void OnLateFrame()
    {
        if (LandingPointTip is { Active: true } mark)
            mark.Position = mark.Position.WithXY(_CurLandingPoint);
    }

    private void HandleWaitingPoint()
    {
        var waiting = Is.Alive(_TriggerdCachePoint) ? _TriggerdCachePoint : null;
        _TriggerdCachePoint = null;
        waiting?.HandleTriggerEnter(null);
    }

    // After a jump only its target counts as reached. One that was broken off, or came down beside it, would leave her
    // standing on nothing for good, and without a way to jump.
    private void FindHerFeet()
    {
        if (RoleStandingJumpDownArea is null && LastStandingJumpDownArea is { IsLeaveByJump: true }
            && RoleManager.Instance?.GetRole() is { StateMachine.CurrentState: OnFootState, BodyInst.Velocity.Y: 0 } role)
            LevelObjectModual.FindAreaUnder(role.GetPosition().XY)?.OnRoleGetInto();
    }
}
