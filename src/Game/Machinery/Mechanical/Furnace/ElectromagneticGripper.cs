namespace Duskwharf;

/// <summary>
/// A carriage of a line. She can stand on the box that it carries while the line stands still. When it goes on with her, she falls.
/// </summary>
[NeedsStatesIn(nameof(TargetAnimator), READY_EMPTY_ANIM, UP_ANIM, MOVE_EMPTY_ANIM, MOVE_HOLD_ANIM, MOVE_ANIM, DOWN_ANIM, PREHEAT_ANIM)]
public class ElectromagneticGripper : Component
{
    public const string READY_EMPTY_ANIM = "Ready_Empty", UP_ANIM = "Up", MOVE_EMPTY_ANIM = "Move_Empty", MOVE_HOLD_ANIM = "MoveHold";
    public const string MOVE_ANIM = "Move", DOWN_ANIM = "Down", PREHEAT_ANIM = "Preheat";

    private const float FallDelay = 0.2f, FallDepth = 7.5f, FallSpeed = 2, FallAcceleration = 15;

    public required Animator TargetAnimator;

    /// <summary>One for each load.</summary>
    public AnimatorController? BoxAnimatorController, OilAnimatorController;

    public AnimatorController? Offscum1AnimatorController, Offscum2AnimatorController, Offscum3AnimatorController, Offscum4AnimatorController;

    /// <summary>What the player is told when she has fallen.</summary>
    [RefersTo<LocalizationDefineDefine>] public int FailureID;

    /// <summary>Her word about a load beside her that she can neither take nor step onto.</summary>
    [RefersTo<EventExDefine>] public int HeldEventID;

    private readonly Slot _CurRuningTask = new();
    private readonly Timer _DropTimer = new();
    private GripperLine _BelongToSystem = null!;
    private OilTank? _CarriedOilTank;
    private JumpDownArea? _BoxGround;
    private int _PausedTime;
    private Vector3 setOffFrom;
    private bool _IsHaveGarbage;

    [NotData]
    public int GroupIndex { get; set; } = -1;

    /// <summary>The path on which it stands or to which it goes. Writing it moves nothing.</summary>
    [NotData]
    public int CurTargetPointIndexValue { get; set; } = -1;

    /// <summary>Writing it sets the gripper on its way.</summary>
    [NotData]
    public int CurTargetPointIndex
    {
        get => CurTargetPointIndexValue;
        set
        {
            if (value == CurTargetPointIndexValue)
                return;
            CurTargetPointIndexValue = value;
            setOffFrom = Object.Position;
            _CurRuningTask.Routine = GameRoutines.RunUntilReset(TranlateByTargetPath(), this);
        }
    }

    /// <summary>Counted: it goes on after as many ends as there were beginnings.</summary>
    [NotData]
    public bool IsPaused
    {
        get => _PausedTime > 0;
        set
        {
            var before = IsPaused;
            _PausedTime = Math.Max(0, _PausedTime + (value ? 1 : -1));
            if (IsPaused == before)
                return;

            // Also that of a gripper which stands until the line's next step: whoever jumped there would fall with it.
            _BoxGround?.IsJumpDisable = !value;
            if (value)
            {
                _DropTimer.Pause();
                _CurRuningTask.Routine?.Pause();
                return;
            }
            _DropTimer.UnPause();
            DropHer();
            if (_CurRuningTask.Routine is { Paused: true } move)
            {
                TargetAnimator.Play(_IsHaveGarbage ? MOVE_ANIM : MOVE_EMPTY_ANIM);
                move.Resume();
            }
        }
    }

    public bool IsUnderWay => _CurRuningTask.Running;

    /// <summary>What it carries is seen there.</summary>
    public bool Shows(Vector2 place) => _IsHaveGarbage && Object.Find("Load")?.Need<SpriteRenderer>().SeenBounds.Contains(place) == true;

    /// <summary>It is no crate, and no tank that could be taken.</summary>
    public bool HoldsForGood => HeldEventID != 0 && _BoxGround is { Object.Active: false };

    /// <summary>From a ledge one might step onto it, from below not.</summary>
    public bool HangsOver(Vector2 feet) => _BoxGround?.Height - feet.Y > 1;

    private static RepairPlatformManager? Platforms => RepairPlatformManager.Instance;

    /// <summary>In each frame of its way, takes it nearer to where that began. True once it is there.</summary>
    public bool GoBack()
    {
        const float TimesAsFast = 3;
        if (IsUnderWay)
            Object.Position = Mathx.MoveTowards(Object.Position, setOffFrom, TimesAsFast * _BelongToSystem.GripperMoveSpeed * Clock.Step);
        return !IsUnderWay || Object.Position == setOffFrom;
    }

    public void GrabTargetGarbage(GarbageType garbageType, bool isInit)
    {
        if (garbageType == GarbageType.Box)
            SetBoxFirm(_BelongToSystem.IsBoxValid);
        else if (garbageType == GarbageType.Oil)
            _CarriedOilTank?.Object.Active = true;
        _IsHaveGarbage = true;
        TargetAnimator.Controller = garbageType switch
        {
            GarbageType.Offscum_1 => Offscum1AnimatorController,
            GarbageType.Offscum_2 => Offscum2AnimatorController,
            GarbageType.Offscum_3 => Offscum3AnimatorController,
            GarbageType.Offscum_4 => Offscum4AnimatorController,
            GarbageType.Box => BoxAnimatorController,
            GarbageType.Oil => OilAnimatorController,
            _ => null,
        };
        TargetAnimator.Play(isInit ? MOVE_HOLD_ANIM : UP_ANIM);
    }

    public void DropGarbage()
    {
        if (!_IsHaveGarbage)
            return;
        TargetAnimator.Play(DOWN_ANIM);
        _IsHaveGarbage = false;
        _CarriedOilTank?.OnHeatStop();
        _CarriedOilTank?.Object.Active = false;
        SetBoxFirm(false);
    }

    public void PlayPreheatAnim() => TargetAnimator.Play(PREHEAT_ANIM);

    public void OnCarriedOilTankExplode()
    {
        // Its picture is part of the gripper's, and would hang there whole.
        TargetAnimator.Play(READY_EMPTY_ANIM);
        _IsHaveGarbage = false;
        _CarriedOilTank?.Object.Active = false;
    }

    public void OnCarriedOilTankRemoved() => OnCarriedOilTankExplode();

    public void Reuse() => Object.Active = true;

    public virtual void Recycle()
    {
        _DropTimer.Disable();
        (GroupIndex, _PausedTime) = (-1, 0);
        _CurRuningTask.Stop();
        Object.Active = false;
        Object.Position = Object.Position.WithXY(_BelongToSystem.RailStartPoint.Position.XY);
    }

    protected void LoseLoad()
    {
        _IsHaveGarbage = false;
        SetBoxFirm(false);
    }

    protected override void OnCreate()
    {
        _BelongToSystem = Object.GetAbove<GripperLine>()!;
        _CarriedOilTank = Object.GetBelow<OilTank>(inactiveToo: true);
        _CarriedOilTank?.BelongToGripper = this;
        _CarriedOilTank?.Object.Active = false;
        _BoxGround = Object.GetBelow<JumpDownArea>(inactiveToo: true);
        _BoxGround?.Object.Active = false;
        _BoxGround?.IsJumpDisable = true;
    }

    protected override void OnPhysicsStep()
    {
        if (_DropTimer.TimeOver())
            DropGarbage();
    }

    protected override void OnTeardown()
    {
        if (_BoxGround is not null)
            Platforms?.LevelObjectModual.UnRegisteJumpDownArea(_BoxGround);
    }

    private void SetBoxFirm(bool isFirm)
    {
        if (_BoxGround is not { } box)
            return;
        box.Object.Active = isFirm;
        if (isFirm && box.LevelRoot is { } level)
            Platforms?.LevelObjectModual.RegisteJumpDownArea(level.LevelID, box);
        else
            Platforms?.LevelObjectModual.UnRegisteJumpDownArea(box);
    }

    private IEnumerator TranlateByTargetPath()
    {
        TargetAnimator.Play(_IsHaveGarbage ? MOVE_ANIM : MOVE_EMPTY_ANIM);
        DropHer();
        var (index, line) = (CurTargetPointIndexValue, _BelongToSystem);
        if (index >= line.RailTranslatePaths.Count)
        {
            yield return MoveTo(line.RailEndPoint, isLevel: true);
            line.OnGripperArriveToEndPoint(this);
            yield break;
        }

        // It slopes once: to the first point, or from that to the second.
        var points = line.RailTranslatePaths[index].PointList;
        var isLevel = Mathx.Approximately(Object.Position.Y, points[0].Position.Y);
        yield return MoveTo(points[0], isLevel);
        if (points.Count > 1)
            yield return MoveTo(points[1], !isLevel);
        if (index == line.PickUpIndex)
            line.OnGripperArriveToGrabPoint(this);
        if (index != line.DropPointIndex)
            yield break;
        _DropTimer.UnPause();
        _DropTimer.Startup(line.GripperDropDelay);
    }

    private IEnumerator MoveTo(SceneObject target, bool isLevel)
    {
        var way = Vector2.Abs(target.Position.XY - Object.Position.XY);
        var rise = isLevel || way.X == 0 ? 0 : way.Y / way.X * _BelongToSystem.GripperMoveSpeed;
        while (!Mathx.Approximately(Object.Position.X, target.Position.X))
        {
            var (at, to) = (Object.Position, target.Position);
            Object.Position = new(
                Mathx.MoveTowards(at.X, to.X, _BelongToSystem.GripperMoveSpeed * Clock.Step), Mathx.MoveTowards(at.Y, to.Y, rise * Clock.Step), at.Z);
            yield return null;
        }
    }

    // Once: after that she stands nowhere.
    private void DropHer()
    {
        if (_BoxGround is not { } box || Platforms is not { } platforms || platforms.RoleStandingJumpDownArea != box)
            return;
        InputControl.ForceLoseControl = true;
        box.Object.Active = false;
        platforms.RoleStandingJumpDownArea = null;
        _BelongToSystem.ShowFakeRole();
        GameRoutines.RunUntilReset(RoleDeathTask(_BelongToSystem.FakeRole), _BelongToSystem);
    }

    private IEnumerator RoleDeathTask(SceneObject figure)
    {
        yield return Wait.Seconds(FallDelay);
        var (from, speed) = (figure.Position.Y, FallSpeed);
        while (from - figure.Position.Y < FallDepth)
        {
            figure.Position -= new Vector3(0, speed * Clock.Step, 0);
            yield return null;
            speed += FallAcceleration * Clock.Step;
        }
        ChapterProcessUI.ChapterProcessViewManager.Instance!.OpenViewByType(ChapterProcessUI.ViewType.Failure, FailureID);
    }
}

/// <summary>That of the smaller line comes back empty.</summary>
public sealed class SpecialElectromagneticGripper : ElectromagneticGripper
{
    public override void Recycle()
    {
        base.Recycle();
        LoseLoad();
    }
}

/// <summary>Keeps a gripper's carriage on the rail, and stretches the rod between them.</summary>
public sealed class GripperRod : Component
{
    public required SceneObject Carriage, Rod;
    public float RailHeight;

    /// <summary>How long the rod is drawn.</summary>
    public float Length = 0.5f;

    protected override void OnLateFrame()
    {
        var top = RailHeight - Object.Position.Y;
        (Carriage.LocalPosition, Rod.LocalPosition) = (Carriage.LocalPosition with { Y = top }, Rod.LocalPosition with { Y = top });
        Rod.LocalScale = new(1, Math.Max(0, top) / Length);
    }
}
