namespace Duskwharf.LevelEdit;

/// <summary>Pushes events when something happens at it. It is inactive until the state of one of its events makes it active.</summary>
public abstract class LevelEventTrigger : LevelObject
{
    private const float CloseEnough = 0.0005f;
    private const int StepsWithoutProgress = 25;

    /// <summary>With none, the box on its own object.</summary>
    public Shape? MyTrigger;

    public List<int> EventIDList = [], ExitEventIDList = [];

    /// <summary>She first walks to the x of <see cref="MoveTargetPos"/>.</summary>
    public bool NeedMove;

    public SceneObject? MoveTargetPos;

    /// <summary>Her facing after that walk: true is right.</summary>
    public bool LeftOrRight;

    private readonly Slot RefreshTask = new(), MoveTask = new();
    private bool Active;

    /// <summary>Becoming active takes a frame, in which the area is off: who stands in it enters anew.</summary>
    [NotData]
    public bool TriggerActive
    {
        get => Active;
        set
        {
            if (value && !Active)
                OnTriggerEnable();
            if (value)
                return;

            // Or a refresh that is under way would switch it on after all.
            StopRefresh();
            if (Active)
                OnTriggerDisable();
            Active = false;
        }
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (StateChangeIDs.Contains(evtId) && IsOn(ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(evtState)) is { } on)
            TriggerActive = on;
    }

    public virtual void PushEvent() => Push(EventIDList);

    public void PushExitEvent() => Push(ExitEventIDList);

    /// <summary>Acts at once, or after her walk to the stand point, during which she has no control.</summary>
    public void OnTriggerPush(Action action)
    {
        if (!NeedMove)
            action();
        else if (MoveTask.Running)
            Log.Error("多次执行让主角移动的操作", this);
        else
            InputControl.TakeControl(MoveTask.Routine = GameRoutines.RunUntilReset(PlayerMove(action), this));
    }

    protected bool IsPlayerAtActive(Contact contact) => Active && contact.Layer == Def.Layer.PlayerTrigger;

    protected virtual void OnTriggerDisable() { }

    protected virtual void OnTriggerEnable() => RefreshTask.Routine = Routines.Run(RefreshTrigger(() => Active = true), this);

    protected IEnumerator RefreshTrigger(Action? then = null)
    {
        MyTrigger?.Enabled = false;
        yield return null;
        MyTrigger?.Enabled = true;
        then?.Invoke();
    }

    protected override void LoadDataFromEvent() => Active = IsOn(LoadedState<ObjectState_LevelEventTrigger>()) ?? Active;

    protected override void OnStartup()
    {
        MyTrigger ??= Object.Get<BoxShape>();
        base.OnStartup();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        StopRefresh();
        MoveTask.Stop();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        OnTriggerDisable();
    }

    private static bool? IsOn(ObjectState_LevelEventTrigger state) =>
        state is ObjectState_LevelEventTrigger.Active or ObjectState_LevelEventTrigger.InActive ? state == ObjectState_LevelEventTrigger.Active : null;

    private static void Push(List<int> events)
    {
        foreach (var id in events)
        {
            NewEventListener.Push(id);
            Debugger.Log("Push Event ID:" + id);
        }
    }

    // A wall, or a way that the story forbids, ends the walk after half a second. She then acts from where she stands.
    private static IEnumerator WalkTo(Role role, float x)
    {
        for (var stalled = 0; stalled < StepsWithoutProgress && Math.Abs(x - role.GetPosition().X) is > CloseEnough and var before;)
        {
            yield return Wait.PhysicsStep;
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleMove, x, true);
            stalled = Math.Abs(x - role.GetPosition().X) < before - CloseEnough ? 0 : stalled + 1;
        }
        role.StopStepAudio();
    }

    private void StopRefresh()
    {
        if (RefreshTask.Running)
            MyTrigger?.Enabled = true;
        RefreshTask.Stop();
    }

    private IEnumerator PlayerMove(Action action)
    {
        var role = RoleManager.Instance!.GetRole()!;
        if (MoveTargetPos is null)
            Debugger.Log($"请设置Triger{MyLevelObjectID.ObjectID}让NPC移动到的位置");
        else
            yield return WalkTo(role, MoveTargetPos.Position.X);
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleDirection, LeftOrRight ? Vector3.UnitX : -Vector3.UnitX);
        role.PlayAnimation(Def.Animation.Player.Idle);
        action();
        yield return Def.Time.SECOND_0_1;
    }
}
