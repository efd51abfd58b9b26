using Stage = Duskwharf.GameEvent.QTE.State;

namespace Duskwharf.LevelEdit;

/// <summary>Scenery that acts a QTE out with the player, and notes in its first event that the deed is done.</summary>
public sealed class QTEObject : BackGroundObject
{
    public string ReadyAnimName = "", HoldAnimName = "", SuccessAnimName = "";

    /// <summary>For a level that starts after the deed.</summary>
    public string SuccessHoldAnimName = "";

    /// <summary>Any report of this event says that the next QTE is this object's.</summary>
    [RefersTo<EventExDefine>] public int QTEStartEventID;

    private bool isFollowing;

    public bool IsSuccess { get; private set; }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (StateChangeIDs.Contains(evtId))
            ChangeMyState(ObjectStateAsset.Map<ObjectState_QTE>(evtState));
        isFollowing |= evtId == QTEStartEventID;
    }

    public void ChangeMyState(ObjectState_QTE state) =>
        PlayState(state switch { ObjectState_QTE.Success => SuccessAnimName, ObjectState_QTE.First => ReadyAnimName, _ => "" });

    protected override void OnListen() => Listen<Stage>(GameEvent.QTE.QTEState, OnQTEStateChange);

    protected override void LoadDataFromEvent()
    {
        IsSuccess = LoadedState<ObjectState_QTE>() == ObjectState_QTE.Success;
        PlayState(IsSuccess ? SuccessHoldAnimName : ReadyAnimName);
    }

    protected override void AttachEventListener() => EventSubject.Instance.Attach(this, [.. StateChangeIDs.Union([QTEStartEventID])]);

    protected override void UnAttachEventListener()
    {
        EventSubject.Instance.Detach(this, [.. StateChangeIDs, QTEStartEventID]);
        isFollowing = false;
    }

    private void OnQTEStateChange(Stage stage)
    {
        if (!isFollowing)
            return;
        PlayState(stage switch { Stage.Hold => HoldAnimName, Stage.Success => SuccessAnimName, _ => ReadyAnimName });
        isFollowing = stage is not (Stage.Success or Stage.Quit);
        if (stage != Stage.Success)
            return;
        IsSuccess = true;
        KeepState(ObjectState_QTE.Success);
    }
}
