using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The spot from which a machine is worked. It offers its prompt while its events let it.</summary>
public abstract class MachineEntrance : PromptedObject
{
    /// <summary>The first gives its state when the level starts. With none it is always on.</summary>
    [RefersTo<EventExDefine>] public List<int> StateChangeEventIds = [];

    /// <summary>Switched off, it withdraws its prompt.</summary>
    [NotData]
    public virtual bool IsActive
    {
        get;
        set
        {
            field = value;
            if (!value)
                ShowOperationTips(false);
        }
    } = true;

    /// <summary>Switched on under the player's feet, it offers its prompt at once, and not only when she comes again.</summary>
    protected virtual bool ShowsAtOnce => false;

    protected sealed override bool CanBeUsed => IsActive;

    public sealed override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        Adopt(evtState);
        if (IsActive && ShowsAtOnce && IsTriggerEntered)
            ShowOperationTips(true);
    }

    public sealed override void SendOperationType(OperationType type) => Open();

    protected abstract void Open();

    protected override void OnListen() => Observe(StateChangeEventIds);

    protected override void OnStartup()
    {
        base.OnStartup();
        if (StateChangeEventIds is [var first, ..])
            Adopt(EventModel.Instance.GetEventState(first));
    }

    private void Adopt(EventState state)
    {
        if (ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(state) is not ObjectState_LevelEventTrigger.None and var meant)
            IsActive = meant == ObjectState_LevelEventTrigger.Active;
    }
}
