using Duskwharf.LevelEdit;
using static Duskwharf.GameEvent;

namespace Duskwharf;

/// <summary>What a gripper carries. In an order list None stands for any scrap.</summary>
public enum GarbageType
{
    None,
    Offscum_1,
    Offscum_2,
    Offscum_3,
    Offscum_4,
    Box,
    Oil,
}

/// <summary>
/// Grippers travel along a rail, one path at each step, and let their loads go over a furnace. For a while an event stops them:
/// then one can jump across on the boxes that they carry, and should be off them again in time.
/// </summary>
public abstract class GripperLine : EventObserver
{
    /// <summary>Pushed as the line goes on after a pause.</summary>
    private const int GoesOnEvent = 100626;

    private const float FastStageSeconds = 3, LastMomentSeconds = 0.1f, JustSetOff = 0.6f;
    private static readonly Vector3 besideHer = new(-0.115f, 0, -0.4f);

    /// <summary>Falls in her place.</summary>
    public required SceneObject FakeRole;

    public required GripperPool GripperPool;

    /// <summary>Warning lights.</summary>
    public Animator? Light1Animator, Light2Animator;

    /// <summary>Ledges of the line itself, from which one jumps only while it stands.</summary>
    public List<JumpDownArea> SystemJumpGroundList = [];

    public required SceneObject RailStartPoint, RailEndPoint;

    /// <summary>In the order of travel.</summary>
    public List<GripperMovePath> RailTranslatePaths = [];

    /// <summary>Where they let go.</summary>
    public int DropPointIndex;

    /// <summary>Seconds before they do. The next step of the line comes a second later.</summary>
    public float GripperDropDelay;

    /// <summary>In units a second.</summary>
    public float GripperMoveSpeed;

    /// <summary>The length of a pause, in seconds.</summary>
    public float ColdDownInterval;

    /// <summary>A pause begins when the first becomes inactive. The second stops the line for as long as it is inactive.</summary>
    [RefersTo<EventExDefine>] public int SystemPauseEventID, SystemStopEventID;

    private readonly List<ElectromagneticGripper> _GripperList = [];
    private readonly Dictionary<int, List<ElectromagneticGripper>> _PointTouchedDic = [];
    private readonly Slot _SystemRunningTask = new(), _SystemPauseTask = new();
    private readonly Timer _GripperGenerateTimer = new(), _SystemPauseTimer = new();
    private int _GripperIndex, _LatestGroupIndex, pauses;
    private double _PauseStartTime, _JumpStartTime, setOffAt;
    private float _PauseRemainTime;

    public IReadOnlyList<ElectromagneticGripper> Grippers => _GripperList;

    /// <summary>It stands, for a while or until it is started again.</summary>
    public bool IsSystemPaused { get; private set; }

    /// <summary>Nobody has rung.</summary>
    public bool IsAtWork => !IsSystemPaused && !_SystemPauseTask.Running;

    /// <summary>For which it still stands.</summary>
    public float SecondsOfRest => !IsSystemPaused ? 0 : _SystemPauseTask.Running && pauses == 1 ? _SystemPauseTimer.GetRemain() : float.PositiveInfinity;

    /// <summary>Where grippers take their loads. They do so in groups, once the whole group has come by.</summary>
    public abstract int PickUpIndex { get; }

    protected abstract int GroupSize { get; }

    protected abstract List<GarbageType> Order { get; }

    /// <summary>At the start a gripper stands on each path before this one.</summary>
    protected abstract int PlacedAtStart { get; }

    /// <summary>False if grippers begin their way with a load.</summary>
    protected virtual bool PicksUp => true;

    /// <summary>A pause runs, and has not run out. One that waits for her to land counts.</summary>
    private bool IsCountingDown => _SystemPauseTimer.IsEnable() && !_SystemPauseTimer.IsTimeOut();

    /// <summary>Any scrap.</summary>
    public static GarbageType GetGarbageRandomly() => Random.Shared.Next(1, 1000) switch
    {
        <= 250 => GarbageType.Offscum_1,
        <= 500 => GarbageType.Offscum_2,
        <= 750 => GarbageType.Offscum_3,
        _ => GarbageType.Offscum_4,
    };

    /// <summary>Whether the boxes bear anybody now.</summary>
    public virtual bool IsBoxValid => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == SystemPauseEventID && evtState == EventState.InActivity)
            PauseSystem(isTimeSet: true);
        else if (evtId == SystemStopEventID && evtState == EventState.Activity)
            RecoverSystem();
        else if (evtId == SystemStopEventID && evtState == EventState.InActivity)
            PauseSystem(isTimeSet: false);
    }

    public void PauseSystem(bool isTimeSet)
    {
        // What rests already has no break to take, and its first minute of work should not begin with one.
        if (isTimeSet && (_SystemPauseTask.Running || EventModel.IsIn(SystemStopEventID, EventState.InActivity)))
            return;
        Signal(isTimeSet ? "Sing03" : "Sing01");
        PlayLights("Slow");
        if (isTimeSet)
            _SystemPauseTask.Routine = GameRoutines.RunUntilReset(PauseForAWhile(), this);
        else
            Stand();
    }

    /// <summary>Ends a stop.</summary>
    public void RecoverSystem() => GoOn();

    public void ResetTime() => (_PauseStartTime, _PauseRemainTime, _JumpStartTime) = (0, 0, 0);

    /// <summary>Shows the figure that falls in her place, where she stands, and hides her.</summary>
    public void ShowFakeRole()
    {
        if (RoleManager.Instance?.GetRole() is not { } role)
            return;
        (FakeRole.Position, FakeRole.LocalScale, FakeRole.Active) = (role.GetPosition() + besideHer, role.Root.LocalScale, true);
        if (role.GetAnimPlayer().Object.Get<Avatar>() is { } worn)
            FakeRole.Get<Avatar>()?.DressLike(worn);
        EventDispatcher.TriggerEvent(Player.RoleFakeHide, 1);
    }

    public void OnGripperArriveToGrabPoint(ElectromagneticGripper gripper)
    {
        _GripperGenerateTimer.Startup(GripperDropDelay + 1);
        if (!PicksUp)
            return;
        if (!_PointTouchedDic.TryGetValue(gripper.GroupIndex, out var group))
            _PointTouchedDic[gripper.GroupIndex] = group = [];
        group.Add(gripper);
        if (group.Count < GroupSize)
            return;
        for (var i = 0; i < group.Count; i++)
            group[i].GrabTargetGarbage(GarbageOf(_GripperIndex - 3 + i), isInit: false);
        _PointTouchedDic.Remove(gripper.GroupIndex);
    }

    public void OnGripperArriveToEndPoint(ElectromagneticGripper gripper)
    {
        _GripperList.Remove(gripper);
        GripperPool.OnGripperRecycle(gripper);
    }

    protected abstract bool StartsGroup(int gripperIndex);

    protected virtual void Signal(string state) { }

    /// <param name="isFast">None stops it.</param>
    protected virtual void Tick(bool? isFast) { }

    protected override void OnListen()
    {
        Observe(SystemPauseEventID, SystemStopEventID);
        Listen(LittleGameSystem.OnRoleTouchedJumpableArea, OnRoleTouchedJumpableArea);
        Listen<OperationInfo?>(Player.RespondOrder, RespondOrder);
    }

    protected override void OnStartup()
    {
        GenerateInitialGripper();
        _SystemRunningTask.Routine = GameRoutines.RunUntilReset(RunLine(), this);
        _GripperGenerateTimer.Startup(GripperDropDelay + 1);
        SetLedgesOpen(false);
        if (EventModel.IsIn(SystemStopEventID, EventState.InActivity))
            PauseSystem(isTimeSet: false);
    }

    /// <summary>The grippers stay where they are.</summary>
    protected void Reset()
    {
        _SystemRunningTask.Stop();
        _SystemPauseTask.Stop();
        Tick(null);
    }

    private GarbageType GarbageOf(int number) =>
        Order[(number % Order.Count + Order.Count) % Order.Count] is not GarbageType.None and var ordered ? ordered : GetGarbageRandomly();

    private IEnumerator RunLine()
    {
        while (true)
        {
            yield return Wait.Until(_GripperGenerateTimer.TimeOver);
            GenerateGripper();
            ContinueTranslate();
        }
    }

    private void GenerateInitialGripper()
    {
        for (var path = PlacedAtStart - 1; path >= 0; path--)
        {
            var gripper = GripperPool.GetGripper(RailTranslatePaths[path].PointList[^1].Position);
            gripper.GrabTargetGarbage(GarbageOf(_GripperIndex++), isInit: true);
            gripper.CurTargetPointIndexValue = path;
            _GripperList.Add(gripper);
        }
    }

    private void GenerateGripper()
    {
        if (StartsGroup(_GripperIndex))
            _LatestGroupIndex = _LatestGroupIndex == int.MaxValue ? 1 : _LatestGroupIndex + 1;
        var gripper = GripperPool.GetGripper(RailStartPoint.Position);
        if (!PicksUp)
            gripper.GrabTargetGarbage(GarbageOf(_GripperIndex), isInit: true);
        _GripperIndex = _GripperIndex == int.MaxValue ? 1 : _GripperIndex + 1;
        gripper.GroupIndex = _LatestGroupIndex;
        _GripperList.Add(gripper);
        gripper.CurTargetPointIndex = 0;
    }

    // All but the one that has just come.
    private void ContinueTranslate()
    {
        setOffAt = Clock.Now;
        for (var i = 0; i < _GripperList.Count - 1; i++)
        {
            if (_GripperList[i].CurTargetPointIndex < RailTranslatePaths.Count)
                _GripperList[i].CurTargetPointIndex++;
        }
    }

    private void Stand()
    {
        if (pauses++ > 0)
            return;
        _GripperGenerateTimer.Pause();
        SetPaused(true);
    }

    // A stop may outlast a pause, or the other way round.
    private void GoOn()
    {
        if (pauses == 0 || --pauses > 0)
            return;
        _GripperGenerateTimer.UnPause();
        PlayLights("Transition");
        Signal("Sing02");
        Tick(null);
        SetPaused(false);
    }

    private void SetPaused(bool isPaused)
    {
        IsSystemPaused = isPaused;
        _GripperList.ForEach(gripper => gripper.IsPaused = isPaused);
        SetLedgesOpen(isPaused);
    }

    private void SetLedgesOpen(bool areOpen) => SystemJumpGroundList.ForEach(ledge => ledge.IsJumpDisable = !areOpen);

    private void PlayLights(string state)
    {
        Light1Animator?.Play(state);
        Light2Animator?.Play(state);
    }

    private IEnumerator PauseForAWhile()
    {
        Tick(isFast: false);

        // Between two places, a box hangs too far from any ledge. Whoever rings as they set off still means the boxes that she has seen.
        yield return Clock.Now - setOffAt < JustSetOff ? Wait.Until(() => _GripperList.Count(static gripper => gripper.GoBack()) == _GripperList.Count)
            : Wait.Until(() => !_GripperList.Exists(static gripper => gripper.IsUnderWay));
        Stand();
        _SystemPauseTimer.Startup(ColdDownInterval);
        _PauseStartTime = Clock.Now;
        yield return Wait.Until(() => IsPauseDownTo(FastStageSeconds));
        PlayLights("Fast");
        Signal("Sing04");
        Tick(isFast: true);
        yield return Wait.Until(() => IsPauseDownTo(0) && _SystemPauseTimer.TimeOver());
        GoOn();
        ResetTime();
        NewEventListener.PushIfAny(GoesOnEvent);
    }

    // Asked once in a frame. While a thought of hers or a menu has the keys, the pause grows by each of them.
    private bool IsPauseDownTo(float seconds)
    {
        if (InputControl.InputPlan is UIInput)
        {
            _SystemPauseTimer.IncInterval(Clock.Step, floor: 0);
            _PauseStartTime += Clock.Step;
        }
        return _SystemPauseTimer.GetRemain() <= seconds;
    }

    // While she is in the air the pause waits for her.
    private void RespondOrder(OperationInfo? order)
    {
        if (order is not JumpPoint.JumpPointInfo)
            return;
        _JumpStartTime = Clock.Now;
        if (!IsCountingDown)
            return;
        _PauseRemainTime = ColdDownInterval - (float)(Clock.Now - _PauseStartTime);
        _SystemPauseTimer.Pause();
    }

    // Where a crate touches the ledge she walks onto it, and no jump has kept the pause waiting.
    private void OnRoleTouchedJumpableArea()
    {
        if (!IsCountingDown || _JumpStartTime == 0)
            return;
        _SystemPauseTimer.UnPause();
        if (_PauseRemainTime <= 0 || _PauseRemainTime <= Clock.Now - _JumpStartTime)
            _SystemPauseTimer.Startup(LastMomentSeconds);
    }

    public sealed class GripperMovePath
    {
        /// <summary>One, or two.</summary>
        public List<SceneObject> PointList = [];
    }
}
