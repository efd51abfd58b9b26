namespace Duskwharf;

/// <summary>After the second stage the crane sets its load down by itself, while the player looks on.</summary>
public sealed class CraneDelivery : EventObserver
{
    public required ElectromagneticSukingDisc Crane;

    /// <summary>Where the load ends up.</summary>
    public required SceneObject Place;

    /// <summary>Active from the pass until the load stands.</summary>
    [RefersTo<EventExDefine>] public int UnderWayEventID;

    /// <summary>The first puts the load there, and the second is pushed when the crane is back up.</summary>
    [RefersTo<EventExDefine>] public int StandsEventID, DoneEventID;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Activity)
            InputControl.TakeControl(GameRoutines.RunUntilReset(Deliver(), this));
    }

    protected override void OnListen() => Observe(UnderWayEventID);

    // Cut short, it counts as done: a load cannot hang in the air for ever.
    protected override void OnStartup()
    {
        if (EventModel.Instance.GetEventState(UnderWayEventID) == EventState.Activity)
            NewEventListener.Push(StandsEventID);
    }

    private IEnumerator Deliver()
    {
        yield return Crane.Deliver(Place.Position.XY, () => NewEventListener.Push(StandsEventID));
        NewEventListener.PushIfAny(DoneEventID);
    }
}
