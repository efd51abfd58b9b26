using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The spot from which a machine is worked. It offers its prompt while its events let it.</summary>
public abstract class MachineEntrance : EventObserver, IOperationListener
{
    /// <summary>The first gives its state when the level starts. With none it is always on.</summary>
    [RefersTo<EventExDefine>] public List<int> StateChangeEventIds = [];

    public OperationTip? BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    private bool _IsActive = true;

    /// <summary>Switched on under the player's feet, it offers its prompt at once, and not only when she comes again.</summary>
    protected abstract bool ShowsAtOnce { get; }

    /// <summary>She stands in it.</summary>
    protected bool IsTriggerd { get; private set; }

    public sealed override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        Adopt(evtState);
        if (!_IsActive || (ShowsAtOnce && IsTriggerd))
            ShowOperationTips(_IsActive);
    }

    public void SendOperationType(OperationType type) => Open();

    public void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    protected abstract void Open();

    protected override void OnListen() => Observe(StateChangeEventIds);

    protected override void OnStartup()
    {
        if (StateChangeEventIds is [var first, ..])
            Adopt(EventModel.Instance.GetEventState(first));
        Outline.Follow(OutlineObject, BindingOperationTip);
    }

    protected override void OnAreaEnter(Contact contact) => Note(contact, isInside: true);

    protected override void OnAreaExit(Contact contact) => Note(contact, isInside: false);

    // Its area reports no exit when it is switched off.
    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        IsTriggerd = false;
    }

    private void Adopt(EventState state)
    {
        if (ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(state) is not ObjectState_LevelEventTrigger.None and var meant)
            _IsActive = meant == ObjectState_LevelEventTrigger.Active;
    }

    private void Note(Contact contact, bool isInside)
    {
        if (!contact.IsPlayer)
            return;
        IsTriggerd = isInside;
        if (_IsActive)
            ShowOperationTips(isInside);
    }
}
