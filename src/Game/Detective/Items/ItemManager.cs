using static Duskwharf.UserOperView;

namespace Duskwharf;

/// <summary>The door to the inventory: it refuses what cannot be, decides about uses, and opens the item panel.</summary>
public sealed class ItemManager : ASingleTonClass<ItemManager>
{
    private readonly List<int> NewAddItems = [];
    private List<int> CanUseItems = [], TriggerEvts = [];

    public ItemManager() => EventDispatcher.RegEventListener<RoleClothes>(GameEvent.Player.ChangeClothes, ChangeItemViewType);

    public void Init()
    {
        (CanUseItems, TriggerEvts) = ([], []);
        ItemModel.Instance.LoadItem();
    }

    public int GetItemCount(int itemId) => ItemModel.Instance.GetItemCount(itemId);

    /// <summary>A negative count takes away. Refused when it is 0, or more than she has.</summary>
    public bool GainItem(int itemId, int count)
    {
        if (count == 0 || GetItemCount(itemId) + count < 0)
            return false;
        ItemModel.Instance.GainItem(itemId, count);
        NewAddItems.Add(itemId);
        return true;
    }

    /// <summary>On whatever has asked last.</summary>
    public bool UseItem(int itemId)
    {
        var succeeds = ItemModel.GetNormalItemInfoDefine(itemId) is { IsNotUse: false } && GetItemCount(itemId) >= 1 && CanUseItems.Contains(itemId);
        UseItemResult(succeeds, itemId);
        return succeeds;
    }

    public void UseItemResult(bool succ, int itemId)
    {
        Debugger.Log($"道具: {itemId}{(succ ? "使用成功" : "使用失败")}");
        if (!succ)
            return;
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccess, itemId);
        if (ItemModel.GetNormalItemInfoDefine(itemId) is { IsNotConsume: false })
        {
            GainItem(itemId, -1);
            MinimumItemView();
        }
        NewEventListener.PushIfAny(TriggerEvts.ElementAtOrDefault(CanUseItems.IndexOf(itemId)));
    }

    public void OpenItemView() => Open(isUse: false);

    /// <param name="triggerEvts">The event of each item, by position.</param>
    public void OpenUseItemView(List<int>? canUseItems, List<int>? triggerEvts)
    {
        (CanUseItems, TriggerEvts) = ([.. canUseItems ?? []], [.. triggerEvts ?? []]);
        Open(isUse: true);
    }

    /// <summary>Also tells whoever has asked for an item that this is over.</summary>
    public void MinimumItemView()
    {
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseFail);
        UIManager.Instance?.UpdateUIByType(UIType.UI_USEROPERVIEW, null, OperCode.Root, false, false);
    }

    public void HideItemView() => UIManager.Instance?.HideUI(UIType.UI_USEROPERVIEW, isDestroy: false);

    public void ChangeItemViewType(RoleClothes roleClothes) =>
        UIManager.Instance?.UpdateUIByType(UIType.UI_USEROPERVIEW, null, OperCode.Root, false, false, roleClothes == RoleClothes.Cat);

    /// <summary>Those whose count has changed since the panel last showed them, once for each change.</summary>
    public List<int> GetNewAddItems() => NewAddItems;

    public void RemoveNewAddItems(int itemId) => NewAddItems.Remove(itemId);

    /// <summary>Only the visible ones.</summary>
    public List<ItemDefine> GetPlayerAllItemsToItemDefInfo() => ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo();

    private static void Open(bool isUse) => UIManager.Instance?.OpenUI(UIType.UI_USEROPERVIEW, null, false, true, OperCode.Root, true, isUse);
}
