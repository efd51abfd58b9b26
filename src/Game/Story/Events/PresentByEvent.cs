/*
 * Keeps its object's active flag in step with one event: the state is read once at start-up, and
 * later changes arrive through AcceptGameEventEx.
 */
namespace Duskwharf;

/// <summary>Something that is there while its event is not inactive; with 0, always.</summary>
public abstract class PresentByEvent : EventObserver
{
    [RefersTo<EventExDefine>] public int ActiveStatusEventID;

    protected override bool ListensWhileInactive => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        // Other states, such as Complate, leave the object as it was.
        if (evtState is EventState.Activity or EventState.InActivity)
            Object.Active = evtState == EventState.Activity;
    }

    protected override void OnListen() => Observe(ActiveStatusEventID);

    protected override void OnStartup()
    {
        if (EventModel.IsIn(ActiveStatusEventID, EventState.InActivity))
            Object.Active = false;
    }
}
