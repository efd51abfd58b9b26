namespace Duskwharf;

/// <summary>Tells the scanning robots where it is so cold that they break down.</summary>
public sealed class FogFrozenPoint : EventObserver
{
    /// <summary>The point is there while this event is not inactive; with 0, always.</summary>
    public int ActiveStatusEventID;

    protected override bool ListensWhileInactive => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState is EventState.Activity or EventState.InActivity)
            Object.Active = evtState == EventState.Activity;
    }

    protected override void OnListen() => Observe(ActiveStatusEventID);

    protected override void OnStartup()
    {
        if (ActiveStatusEventID != 0 && EventModel.Instance.GetEventState(ActiveStatusEventID) == EventState.InActivity)
            Object.Active = false;
    }

    protected override void OnFrame() => EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnRobotFrozen, Object.Position);
}
