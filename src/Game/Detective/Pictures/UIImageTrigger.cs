/*
 * Shows pictures through ImageTextHintManager in two ways. UIImageTrigger makes itself the
 * manager's CurrentTrigger and offers an operation tip when the player enters its area, and
 * withdraws both when she leaves, when it is deactivated or when an event turns it off.
 * UIImageObject needs no area: the state of its event opens or closes the picture. Both turn event
 * states into their own through ObjectStateAsset.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A picture at a place: she walks up to it and looks.</summary>
public sealed class UIImageTrigger : UIImage, IOperationListener
{
    /// <summary>The first of them says at the start whether it can be looked at.</summary>
    [RefersTo<EventExDefine>] public List<int> StateChangeEventIds = [];

    public OperationTip? BindingOperationTip;
    public SceneObject? OutlineObject;

    private bool _IsActive = true;

    private static ImageTextHintManager? View => ImageTextHintManager.Instance;

    public bool CanBeUsed(OperationTip tip) => _IsActive;

    public void ShowOperationTips(bool active) => BindingOperationTip?.Offer(active);

    public void SendOperationType(OperationType operationType) => View?.OpenTrigger();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (!StateChangeEventIds.Contains(evtId))
            return;
        Follow(evtState);
        // Without this, a trigger switched off while she stands in it would keep its tip, since
        // OnAreaExit does nothing once _IsActive is false.
        if (!_IsActive)
            StepAway();
    }

    protected override void OnListen() => Observe(StateChangeEventIds);

    protected override void Init()
    {
        LoadDataFromEvent();
        Outline.Follow(OutlineObject, BindingOperationTip);
    }

    protected override void LoadDataFromEvent()
    {
        // Only the first id sets the starting state, and with an empty list _IsActive stays true.
        // Later any listed id can change it, through AcceptGameEventEx.
        if (StateChangeEventIds is [var first, ..])
            Follow(EventModel.Instance.GetEventState(first));
        base.LoadDataFromEvent();
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (!_IsActive || !contact.IsPlayer)
            return;
        View?.CurrentTrigger = this;
        ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (_IsActive && contact.IsPlayer)
            StepAway();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        StepAway();
    }

    private void Follow(EventState state)
    {
        var asTrigger = ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(state);
        // Any other mapped state leaves _IsActive as it was.
        if (asTrigger is ObjectState_LevelEventTrigger.Active or ObjectState_LevelEventTrigger.InActive)
            _IsActive = asTrigger == ObjectState_LevelEventTrigger.Active;
    }

    private void StepAway()
    {
        ShowOperationTips(false);
        // Another trigger may have taken the place since. If she enters A, then an overlapping B,
        // then leaves A, B must stay current, so A clears only itself.
        if (View?.CurrentTrigger == this)
            View.CurrentTrigger = null;
    }
}

/// <summary>A picture that the story opens and closes.</summary>
public sealed class UIImageObject : UIImage
{
    [RefersTo<EventExDefine>] public int StateChangeEventId;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId != StateChangeEventId || ImageTextHintManager.Instance is not { } view)
            return;
        var state = ObjectStateAsset.Map<ObjectState_ShowHideObject>(evtState);
        // Hide closes the view only while this picture is the open one, so it cannot shut
        // another's.
        if (state == ObjectState_ShowHideObject.Show)
            view.OpenImage(this);
        else if (state == ObjectState_ShowHideObject.Hide && view.CurOpenImage == this)
            view.CloseHint();
    }

    protected override void OnListen() => Observe(StateChangeEventId);

    protected override void Init() => LoadDataFromEvent();
}
