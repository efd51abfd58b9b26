using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Where she stands to work a <see cref="NumberAdjustmentConsole"/>.</summary>
public sealed class AdjustmentConsoleTrigger : EventObserver, IOperationListener
{
    public required NumberAdjustmentConsole GameContent;

    /// <summary>Their states open and shut it, the first one's from the start.</summary>
    [RefersTo<EventExDefine>] public List<int> StateChangeEventIds = [];

    public OperationTip? BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    /// <summary>Never for a console that has taken its number, whatever the events say.</summary>
    [NotData]
    public bool IsActive
    {
        get => field && !GameContent.IsPassed;
        set
        {
            field = value;
            if (!value)
                ShowOperationTips(false);
        }
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(evtState) is var state && state != ObjectState_LevelEventTrigger.None)
            IsActive = state == ObjectState_LevelEventTrigger.Active;
    }

    public void SendOperationType(OperationType type) => GameContent.Open();

    public void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    protected override void OnListen() => Observe(StateChangeEventIds);

    protected override void OnStartup()
    {
        GameContent.BindedTrigger = this;
        Outline.Follow(OutlineObject, BindingOperationTip);
        if (StateChangeEventIds is [var first, ..])
            AcceptGameEventEx(first, EventModel.Instance.GetEventState(first), null);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (IsActive && contact.IsPlayer)
            ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (IsActive && contact.IsPlayer)
            ShowOperationTips(false);
    }
}
