/*
 * Turns the player's arrival at an edge into an offer to jump, and the accepted offer into a
 * corrected flight. OnAreaEnter either handles the edge at once or leaves it with
 * RepairPlatformManager, which calls HandleTriggerEnter when she comes to stand on the area. That
 * call closes the way over the edge, looks for a target and lets Prepare work out the arc before
 * the tip appears. SendOperationType opens both ways again, orders the jump and starts a routine
 * that corrects her sideways speed. Leaving, switching off or a closed area takes the offer back.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>An edge of a surface. It keeps her from walking over it, and offers her a jump if there is something in reach.</summary>
public sealed class PlatformJumpPoint : Component, IOperationListener
{
    private const float HeightOfHeads = 5.5f, AboveTheFloor = 0.075f;

    public PlatformJumpDirection PointJumpDirection;

    /// <summary>In this rectangle she looks for a place to land.</summary>
    public float JumpDetermineAreaWidth, JumpDetermineAreaHeight;

    /// <summary>Its gap from the point, and how far it is lifted.</summary>
    public float JumpDetermineXAxisOffset = 0.125f, JumpDetermineYAxisOffset;

    public required OperationTip BindingOperationTip;

    /// <summary>Pushed when one may jump from here, and has nowhere to go.</summary>
    [RefersTo<EventExDefine>] public int NothingInReachEventID;

    /// <summary>
    /// Holds the routine that corrects the present jump; it is stopped before another jump begins.
    /// </summary>
    private readonly Slot revision = new();
    /// <summary>
    /// This and target are written by Prepare alone and keep their last values when the tip goes,
    /// so they count only while _IsTipShow is set.
    /// </summary>
    private JumpArc arc;
    private JumpDownArea? target;
    private bool _IsTipShow, _IsTriggerEntered, wasClosed;

    /// <summary>
    /// None until a jump has been prepared, and again when the target found has no landing. Hiding
    /// the tip leaves it, so CanBeUsed goes by _IsTipShow.
    /// </summary>
    [NotData]
    public JumpPoint.JumpPointInfo? JumpPointInfo { get; private set; }

    public bool CanBeUsed(OperationTip tip) => _IsTipShow;

    public JumpDownArea? BelongToArea => field ??= Object.GetAbove<JumpDownArea>();

    private bool IsToTheRight => PointJumpDirection == PlatformJumpDirection.Right;

    private static RepairPlatformManager? Manager => RepairPlatformManager.Instance;

    /// <summary>A jump from here is possible now, and brings her nearer to that place. She is off the crates again before the line goes on.</summary>
    public bool LeadsTo(float x)
    {
        const float SecondsOnACrate = 1.4f, SecondsToLookAround = 4, LastMoment = 0.3f;
        if (!_IsTipShow || Math.Abs(arc.Landing.X - x) >= Math.Abs(Object.Position.X - x))
            return false;
        var crates = 0;
        // Follows the open crates from the target in the direction of the jump. If the row breaks
        // off, only a place on its last crate will do.
        for (var next = target; next is { AreaType: JumpDownArea.Type.BoxGround } crate; crates++)
        {
            next = NextTo(crate, static area => !area.IsJumpDisable);
            if (next is null && (x < crate.LeftEdge || x > crate.RightEdge))
                return false;
        }
        // Standing on the target crate itself takes more than 4 seconds of rest. Otherwise each
        // crate counts 1.4: two crates need more than 2.8, and a ledge reached directly needs more
        // than 0.3. From a crate, or to a target without a line, the time isn't asked.
        var stays = target is { AreaType: JumpDownArea.Type.BoxGround } goal && x > goal.LeftEdge && x < goal.RightEdge;
        return BelongToArea is { AreaType: JumpDownArea.Type.BoxGround } || target!.Object.GetAbove<GripperLine>() is not { } line
            || line.SecondsOfRest > (stays ? SecondsToLookAround : Math.Max(LastMoment, crates * SecondsOnACrate));
    }

    /// <summary>What she needs there comes and goes. None if it doesn't hold her up on that way.</summary>
    public Obstacle? HoldsUp(float way) =>
        !_IsTriggerEntered || IsToTheRight != way > 0 || NothingInReachEventID == 0 ? null : WouldLeadOn() ? Obstacle.NoBreak : Obstacle.CratesHangElsewhere;

    /// <summary>The crates come only in a break, and nobody has rung for one.</summary>
    public bool WaitsInVain(float way) => HoldsUp(way) is not null && BelongToArea?.Object.GetAbove<GripperLine>() is { IsAtWork: true };

    /// <summary>
    /// The rectangle starts at its lower left corner. At (10, 5), with width 3, height 2 and the
    /// default offsets, it spans 10.125 to 13.125 to the right, or 6.875 to 9.875 to the left, and
    /// 3.075 to 5.075 in height.
    /// </summary>
    public Bounds GetJumpDetermineRect()
    {
        var at = Object.Position;
        return new(
            IsToTheRight ? at.X + JumpDetermineXAxisOffset : at.X - JumpDetermineAreaWidth - JumpDetermineXAxisOffset,
            at.Y - JumpDetermineAreaHeight + JumpDetermineYAxisOffset + AboveTheFloor, JumpDetermineAreaWidth, JumpDetermineAreaHeight);
    }

    public bool Reaches(JumpDownArea area) => area != BelongToArea && area.IsIn(GetJumpDetermineRect());

    /// <param name="target">With none it is looked for.</param>
    public void HandleTriggerEnter(JumpFallPoint? target)
    {
        // Only the edge of the area she stands on may act, or it would close her ways while she is
        // elsewhere.
        if (Manager is not { } manager || manager.RoleStandingJumpDownArea is not { } standing || standing != BelongToArea)
            return;
        target ??= FindTarget(manager);
        // A right edge leaves only the way left, and the reverse. This comes before the checks
        // below, so an edge without a possible jump holds her too.
        Allow(IsToTheRight ? Role.MoveDirMode.Left : Role.MoveDirMode.Right);
        if (standing.IsJumpDisable || target is not { } found)
            return;
        if (found is { FallPoint: { } landing, FallGround: { } ground })
        {
            Prepare(standing, ground, landing);
            _IsTipShow = true;
            ShowOperationTips(true);
            return;
        }
        // Without a landing there is nothing to order, so SendOperationType must find none. A
        // target she can walk to opens both ways; otherwise the event is pushed only if no edge of
        // this area has a row of crates to a ledge.
        JumpPointInfo = null;
        if (found.IsCanWalkThrow)
            Allow(Role.MoveDirMode.Left | Role.MoveDirMode.Right);
        else if (BelongToArea.Object.AllBelow<PlatformJumpPoint>().TrueForAll(static edge => edge.CratesToALedge() is null))
            NewEventListener.PushUnlessRunning(NothingInReachEventID);
    }

    public void SendOperationType(OperationType type)
    {
        if (JumpPointInfo is null)
            return;
        // The edge had closed the way in which she is about to jump.
        Allow(Role.MoveDirMode.Left | Role.MoveDirMode.Right);
        EventDispatcher.TriggerEvent<OperationInfo?>(GameEvent.Player.RespondOrder, JumpPointInfo);
        // The manager reads this mark to find the ground under her if the jump ends somewhere
        // other than its target.
        BelongToArea?.IsLeaveByJump = true;
        revision.Stop();
        if (arc.Revision != JumpRevision.None && RoleManager.Instance?.GetRole() is { } role)
            revision.Routine = GameRoutines.RunUntilReset(arc.Revision == JumpRevision.OverTheEdge ? PassTheEdge(role, arc.Landing) : StopAbove(role, arc.Landing.X), role.Root);
    }

    public void ShowOperationTips(bool show) => BindingOperationTip.Offer(show);

    protected override void OnAreaEnter(Contact contact)
    {
        if (!contact.IsPlayer || Manager is not { } manager)
            return;
        _IsTriggerEntered = true;
        // Her feet may not have reached this area yet. The manager keeps the point and calls
        // HandleTriggerEnter once she stands on an area.
        if (manager.RoleStandingJumpDownArea != BelongToArea)
            manager.CacheTriggerdJumpPoint(this);
        if (FindTarget(manager) is { } target)
            HandleTriggerEnter(target);
        else
            manager.CacheTriggerdJumpPoint(this);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (!contact.IsPlayer)
            return;
        _IsTriggerEntered = false;
        // A point that was still waiting is merely forgotten, and her ways stay as they are.
        if (Manager?.ClearCacheTriggerdJumpPoint(this) == true)
            return;
        Allow(Role.MoveDirMode.Left | Role.MoveDirMode.Right);
        HideTip();
    }

    // A gripper whose box she stands on sets off; or she has waited at the edge until the line stands.
    protected override void OnFrame()
    {
        var isClosed = BelongToArea is { IsJumpDisable: true };
        // When the area opens again while she is at the edge, no new contact comes, so the change
        // from closed to open starts a fresh search.
        if (isClosed)
            HideTip();
        else if (wasClosed && _IsTriggerEntered)
            HandleTriggerEnter(null);
        wasClosed = isClosed;
    }

    protected override void OnDeactivate()
    {
        HideTip();
        // Only the point she is in may open her ways; another one being switched off must not undo
        // its limit.
        if (_IsTriggerEntered)
            Allow(Role.MoveDirMode.Left | Role.MoveDirMode.Right);
        _IsTriggerEntered = false;
    }

    private static void Allow(Role.MoveDirMode ways) => EventDispatcher.TriggerEvent(GameEvent.Player.MoveDirMode, ways);

    private JumpFallPoint? FindTarget(RepairPlatformManager manager) =>
        manager.GetTargetJumpPosition(PointJumpDirection, Object.Position.XY, GetJumpDetermineRect());

    /// <summary>None where they don't hang side by side up to one, whether they stand or not.</summary>
    private List<JumpDownArea>? CratesToALedge()
    {
        // An empty list means that a ledge is next without crates between; none means that the row
        // ends before one.
        var crates = new List<JumpDownArea>();
        var next = BelongToArea is { } ledge ? NextTo(ledge, static _ => true) : null;
        for (; next is { AreaType: JumpDownArea.Type.BoxGround } crate; next = NextTo(crate, static _ => true))
            crates.Add(crate);
        return next is null ? null : crates;
    }

    /// <summary>
    /// Measures the gap between facing edges: from a right edge at 10 to a left edge at 12 it is 2,
    /// which counts if JumpDetermineAreaWidth is more. Touching or overlapping areas don't count,
    /// and the nearest of the rest is taken.
    /// </summary>
    private JumpDownArea? NextTo(JumpDownArea one, Func<JumpDownArea, bool> counts) => Manager!.LevelObjectModual.GetJumpDownAreaByLevelID(LevelManager.Instance.LevelId)
        .Where(area => counts(area) && (IsToTheRight ? area.LeftEdge - one.RightEdge : one.LeftEdge - area.RightEdge) is var gap && gap > 0 && gap < JumpDetermineAreaWidth
            && Math.Abs(area.Height - one.Height) < JumpDetermineAreaHeight)
        .MinBy(area => Math.Abs(area.LeftEdge - one.LeftEdge));

    // The line is at work, and would have to stand just now.
    private bool WouldLeadOn() => CratesToALedge() is { } crates && !crates.Exists(static crate =>
        crate.Object.GetAbove<ElectromagneticGripper>() is { IsUnderWay: true } || crate.Object.GetAbove<GripperLine>() is { IsSystemPaused: true });

    private void HideTip()
    {
        // The landing mark is shared through the manager, so a point that shows no tip must leave
        // it alone.
        if (!_IsTipShow)
            return;
        _IsTipShow = false;
        ShowOperationTips(false);
        Manager?.HideLandingTip();
    }

    private void Prepare(JumpDownArea standing, JumpDownArea ground, Vector2 landing)
    {
        var role = RoleManager.Instance!.GetRole()!;
        target = ground;
        // Headroom is her height from position to head, divided by HeightOfHeads: a height of 11
        // gives 2.
        arc = JumpArc.Find(
            Object.Position.XY, landing, (standing.LeftEdge, standing.RightEdge), (ground.LeftEdge, ground.RightEdge), IsToTheRight,
            headroom: (role.GetHeadPosition().Y - role.GetPosition().Y) / HeightOfHeads);
        JumpPointInfo = new() { StartPoint = Object, JumpForce = arc.Velocity };
        // The mark goes where the arc ends, which is also where the correcting routines aim.
        Manager?.ShowLandingTip(arc.Landing);
        BindingOperationTip.Framed = Manager?.LandingPointTip;
    }

    private IEnumerator PassTheEdge(Role role, Vector2 landing)
    {
        // The jump has only been ordered, so she may not be rising yet. Without this wait the next
        // loop would end at once and take the start for the top.
        while (role.BodyInst.Velocity.Y <= 0)
            yield return Wait.EndOfFrame;
        while (role.BodyInst.Velocity.Y > 0)
            yield return Wait.EndOfFrame;
        // From the top she falls for the root of 2h / g: with h = 5 and g = 10 that is 1 second,
        // so a landing 3 units away needs a speed of 3. At or below the landing's height the
        // result may not be finite, and her speed then stays.
        var time = MathF.Sqrt(2 * (role.GetPosition().Y - landing.Y) / Physics.Gravity);
        if ((landing.X - role.GetPosition().X) / time is var speed && float.IsFinite(speed))
            role.BodyInst.Velocity = role.BodyInst.Velocity with { X = speed };
    }

    private IEnumerator StopAbove(Role role, float x)
    {
        // Once she is level with x or past it, her sideways speed ends and she comes straight
        // down; her upright speed is kept.
        while (IsToTheRight ? role.GetPosition().X < x : role.GetPosition().X > x)
            yield return Wait.EndOfFrame;
        role.BodyInst.Velocity = role.BodyInst.Velocity with { X = 0 };
    }
}
