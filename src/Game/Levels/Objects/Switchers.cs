namespace Duskwharf.LevelEdit;

/// <summary>Shows at most one of some objects, by the plain state of an event.</summary>
public sealed class MultiStateObjectSwither : EventObserver
{
    /// <summary>With 0 the objects stay as they were placed.</summary>
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>The first entry of a state counts. InActivity shows none.</summary>
    public List<StateSwitchInfo> EventStateList = [];

    protected override bool ListensWhileInactive => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        var shown = evtState == EventState.InActivity ? null : EventStateList.Find(entry => entry.EventState == evtState)?.BindingObject;
        EventStateList.ForEach(entry => entry.BindingObject.Active = entry.BindingObject == shown);
    }

    protected override void OnListen() => Observe(EventID);

    protected override void OnStartup()
    {
        if (EventID != 0)
            AcceptGameEventEx(EventID, EventModel.Instance.GetEventState(EventID), null);
    }

    public sealed class StateSwitchInfo
    {
        public EventState EventState;
        public required SceneObject BindingObject;
    }
}

/// <summary>Switches a component on or off when the bus calls its number.</summary>
public sealed class SwithableObject : GameComponent
{
    public int ObjectID;
    public Component? Target;

    protected override bool ListensWhileInactive => true;

    public void SetEnable(int id, bool enable)
    {
        if (id == ObjectID)
            Target?.Enabled = enable;
    }

    protected override void OnListen() => Listen<int, bool>(GameEvent.LevelItem.SetEnableTargetObject, SetEnable);
}
