namespace Duskwharf;

/// <summary>What the crane is there for in the end. An event shows and hides it; without one it stays hidden.</summary>
[NeedsStates("", READY_ANIM, SHOT_ANIM, SUCK_UP_ANIM, StandsState)]
public sealed class ElectromagneticSystemRobot : ElectromagneticObject, IObserver
{
    public const string READY_ANIM = "Ready", SHOT_ANIM = "Shot", SUCK_UP_ANIM = "SuckUp";

    private const string StandsState = "Stands";

    [RefersTo<EventExDefine>] public int ShowHideEventID;

    private List<int> _StateChangeEventIds => ShowHideEventID == 0 ? [] : [ShowHideEventID];

    protected override bool ListensWhileInactive => true;

    public void PlayReadyAnim() => TargetAnimator.Play(READY_ANIM);

    public void PlayShotAnim() => TargetAnimator.Play(SHOT_ANIM);

    public void PlaySuckUpAnim() => TargetAnimator.Play(SUCK_UP_ANIM);

    /// <summary>Stays where the crane has set it down, whether anything is below it or not.</summary>
    public void Stand()
    {
        (AdsorbedDisc, Body.Kind) = (null, BodyKind.Kinematic);
        TargetAnimator.Play(StandsState);
    }

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == ShowHideEventID && evtState is EventState.Activity or EventState.InActivity)
            Object.Active = evtState == EventState.Activity;
    }

    public void LoadStatusFromEvent() => AcceptGameEventEx(ShowHideEventID, EventModel.Instance.GetEventState(ShowHideEventID), null);

    protected override void OnListen()
    {
        var (subject, ids) = (EventSubject.Instance, _StateChangeEventIds);
        subject.Attach(this, ids);
        UndoWithListening(() => subject.Detach(this, ids));
    }

    // Not as it is created: hidden then, it would never begin to listen.
    protected override void OnStartup()
    {
        if (ShowHideEventID == 0)
            Object.Active = false;
        else
            LoadStatusFromEvent();
    }
}
