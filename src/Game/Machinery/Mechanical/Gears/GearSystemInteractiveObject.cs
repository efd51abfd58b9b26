using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A part of the gear train that she works where it stands.</summary>
public abstract class GearSystemInteractiveObject : PromptedObject
{
    /// <summary>It can be used while this event is active. With 0 it always can.</summary>
    [RefersTo<EventExDefine>] public int StatusChangeEventID;

    private bool _IsActive = true;

    protected sealed override bool CanBeUsed => _IsActive;

    /// <summary>A prompt that is shown stays until she goes.</summary>
    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == StatusChangeEventID && evtState is EventState.Activity or EventState.InActivity)
            _IsActive = evtState == EventState.Activity;
    }

    protected abstract void Initialize();

    protected override void OnListen() => Observe(StatusChangeEventID);

    protected override void OnStartup()
    {
        base.OnStartup();
        _IsActive = StatusChangeEventID == 0 || EventModel.Instance.GetEventState(StatusChangeEventID) == EventState.Activity;
        Initialize();
    }
}
