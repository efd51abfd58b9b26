namespace Duskwharf.LevelEdit;

/// <summary>A trigger that acts on the key of its prompt, after her walk to its stand point if it has one.</summary>
public abstract class PromptTrigger : RestingTrigger, IOperationListener
{
    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    public virtual IReadOnlyList<int> Events => EventIDList;

    public bool CanBeUsed(OperationTip tip) => TriggerActive;

    public bool LeadsHer => NeedMove;

    protected abstract OperationTip? Tip { get; }

    public void SendOperationType(OperationType type) => OnTriggerPush(Act);

    public void ShowOperationTips(bool show) => Tip?.Offer(show);

    protected abstract void Act();

    protected override void BeginRest() => ShowOperationTips(false);

    protected override void OnTriggerDisable() => ShowOperationTips(false);

    protected override void OnStartup()
    {
        base.OnStartup();
        Outline.Follow(OutlineObject, Tip);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (!IsPlayerAtActive(contact))
            return;
        HideTriggerTask.Stop();
        ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (IsPlayerAtActive(contact))
            ShowOperationTips(false);
    }
}

/// <summary>A spot that the player examines.</summary>
public sealed class ResearchTrigger : PromptTrigger
{
    public OperationTip? MyOperationTip;

    protected override OperationTip? Tip => MyOperationTip;

    protected override void Act() => PushEvent();
}

/// <summary>Opens a short menu, and pushes the event of what is chosen.</summary>
public sealed class OptionTrigger : PromptTrigger
{
    public OperationTip? MyOperationTip;
    public List<OptionInfo> OptionInfoList = [];

    public override IReadOnlyList<int> Events => OptionInfoList.ConvertAll(static option => option.EventID);

    protected override OperationTip? Tip => MyOperationTip;

    protected override void Act()
    {
        OptionGroup.OpenAt(Object, OptionInfoList);
        HideTip();
    }
}

/// <summary>A place that takes an item. The event at each position of its list belongs to the item at that position.</summary>
public sealed class ItemUseTrigger : PromptTrigger
{
    [RefersTo<ItemDefine>] public List<int> ItemIDs = [];
    public OperationTip? ItemUseTip;

    /// <summary>Pushed while she has none of them. With 0 she is asked all the same.</summary>
    [RefersTo<EventExDefine>] public int NoRequiredItemEventID;

    private readonly ItemRequest request = new();

    protected override OperationTip? Tip => ItemUseTip;

    protected override void Act()
    {
        if (NoRequiredItemEventID != 0 && !ItemIDs.Exists(static item => ItemManager.Instance.GetItemCount(item) > 0))
        {
            NewEventListener.Push(NoRequiredItemEventID);
            return;
        }
        request.Ask(ItemIDs, EventIDList, () =>
        {
            if (!HideTriggerTask.Running)
                HideTip();
        });
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        request.Withdraw();
    }
}
