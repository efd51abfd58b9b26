namespace Duskwharf;

/// <summary>What the player carries. It has no view yet.</summary>
public sealed class ItemManager : ASingleTonClass<ItemManager>
{
    private static List<ItemStruct> Held => (PlayerSys.Instance.Archive!.GameItem ??= new()).DataList;

    public void Init() { }

    public void OpenItemView() { }

    public void MinimumItemView() => EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseFail);

    public int GetItemCount(int itemId) => Held.Find(item => item.ItemId == itemId)?.Count ?? 0;

    /// <summary>A negative count takes away. Refused when it is 0, or more than she has.</summary>
    public bool GainItem(int itemId, int count)
    {
        if (count == 0 || GetItemCount(itemId) + count < 0)
            return false;
        if (Held.Find(item => item.ItemId == itemId) is { } held)
            held.Count += count;
        else
            Held.Add(new() { ItemId = itemId, Count = count });
        return true;
    }
}
