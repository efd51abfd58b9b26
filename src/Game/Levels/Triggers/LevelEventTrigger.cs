namespace Duskwharf.LevelEdit;

/// <summary>Pushes events when something happens at it. It is inactive until the state of one of its events makes it active.</summary>
public abstract class LevelEventTrigger : LevelObject
{
    /// <summary>With none, the box on its own object.</summary>
    public Shape? MyTrigger;

    [RefersTo<EventExDefine>] public List<int> EventIDList = [], ExitEventIDList = [];

    /// <summary>She first walks to the x of <see cref="MoveTargetPos"/>.</summary>
    public bool NeedMove;

    public SceneObject? MoveTargetPos;

    /// <summary>Her facing after that walk: true is right.</summary>
    public bool LeftOrRight;

    private readonly Slot RefreshTask = new(), MoveTask = new();
    private bool Active;

    /// <summary>Becoming active takes a frame, in which the area is off: whoever stands in it enters again.</summary>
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

    public virtual void PushEvent() => NewEventListener.PushAll(EventIDList);

    public void PushExitEvent() => NewEventListener.PushAll(ExitEventIDList);

    /// <summary>Acts at once, or after her walk to the stand point.</summary>
    public void OnTriggerPush(Action action)
    {
        if (NeedMove)
            this.WalkHerTo(MoveTask, MoveTargetPos, LeftOrRight, action);
        else
            action();
    }

    protected bool IsPlayerAtActive(Contact contact) => Active && contact.IsPlayer;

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

    private void StopRefresh()
    {
        if (RefreshTask.Running)
            MyTrigger?.Enabled = true;
        RefreshTask.Stop();
    }
}
