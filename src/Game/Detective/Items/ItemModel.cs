namespace Duskwharf;

/// <summary>What the player holds, in the order in which she first got it. A record stays when its count falls to 0.</summary>
public sealed class ItemModel : ASingleTonClass<ItemModel>
{
    private static List<ItemStruct> ItemDataList => PlayerSys.Instance.Archive is { } state ? (state.GameItem ??= new()).DataList : [];

    public static ItemDefine? GetNormalItemInfoDefine(int itemid) => DataConfigContainer.Tables.GetItemByID(itemid);

    public static List<ItemDefine> GetAllNormalItemInfoDefine() => DataConfigContainer.Tables.Item;

    /// <summary>As many of them as there are slots. What fits is never among those left out; what has no use anywhere goes first.</summary>
    public static List<ItemDefine> Offer(List<ItemDefine> items, int slots, Func<int, bool> fits) =>
        [.. items.Index().OrderBy(entry => fits(entry.Item.ID) ? 0 : entry.Item.IsNotUse ? 2 : 1)
            .Take(slots).OrderBy(static entry => entry.Index).Select(static entry => entry.Item)];

    /// <summary>Two records of one item become one.</summary>
    public void LoadItem()
    {
        if (PlayerSys.Instance.Archive is null)
            Debugger.LogError("ItemModel : LoadItem => GetArchiveData is Null");
        foreach (var again in ItemDataList.Where(record => Find(record.ItemId) != record).ToList())
        {
            ItemDataList.Remove(again);
            GainItem(again.ItemId, again.Count);
        }
    }

    public int GetItemCount(int itemid) => Find(itemid)?.Count ?? 0;

    /// <summary>A negative count takes away, but never more than there is.</summary>
    public void GainItem(int itemId, int count)
    {
        if (Find(itemId) is not { } record)
            ItemDataList.Add(record = new() { ItemId = itemId });
        record.Count = Math.Max(0, record.Count + count);
    }

    public List<ItemDefine> GetPlayerAllItemsToItemDefInfo() =>
        [.. ItemDataList.Where(record => record.Count > 0).Select(record => GetNormalItemInfoDefine(record.ItemId)).OfType<ItemDefine>()];

    public List<ItemDefine> GetPlayerAllVisibleItemsToItemDefInfo() => GetPlayerAllItemsToItemDefInfo().FindAll(item => !item.IsHide);

    /// <summary>What the cat carries.</summary>
    public List<ItemDefine> GetTempoaryItemsToItemDefInfo() => GetPlayerAllVisibleItemsToItemDefInfo().FindAll(item => item.IsBroughtInto);

    private static ItemStruct? Find(int itemId) => ItemDataList.Find(record => record.ItemId == itemId);
}
