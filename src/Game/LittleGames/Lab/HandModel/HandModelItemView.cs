/*
 * Fills a fixed set of slots from the player's visible items once, on creation, and tracks which
 * slot is selected. Slots report through events: a selection ends in CurrentItem, which moves the
 * highlight and the description, while a click goes out through onItemClick. Keys take the same
 * path as the pointer, since a step calls Select on a neighbouring slot and confirm calls Click on
 * the current one.
 */
namespace Duskwharf;

/// <summary>What she can hand in: as much of her bag as there are slots.</summary>
[Needs("ItemInfo")]
public sealed class HandModelItemView : Component
{
    /// <summary>
    /// The first holds the slots found below this object, the second those that got an item in
    /// OnCreate, so its slots have an ItemDef.
    /// </summary>
    private List<HandmodelItem> MyItemList = [], ActiveItemList = [];

    public event Action<HandmodelItem>? onItemClick;

    public event Action? onBack, onItemSelect;

    public static bool CanOpen => ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo() is not [];

    [NotData]
    public bool Interactable
    {
        get => MyCanvasGroup.Interactable;
        set => MyCanvasGroup.Interactable = Object.Active = value;
    }

    [NotData]
    public HandmodelItem? CurrentItem
    {
        get;
        private set
        {
            // An empty slot, no slot and an item with an empty description all end in
            // ShowInfo(null), which hides the panel.
            if (Highlight.Move(ref field, value, static (slot, isLit) => slot.IsSelected = isLit))
                ShowInfo(value?.ItemDef is { Description: not [] } item ? item : null);
        }
    }

    private CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>();

    private ItemInfoAdapter ItemInfo => field ??= Object.Need<ItemInfoAdapter>("ItemInfo");

    /// <summary>0 for none; an item that is not shown changes nothing.</summary>
    public void SetSelected(int itemID) => CurrentItem = ActiveItemList.Find(slot => slot.ItemDef!.ID == itemID) ?? CurrentItem;

    protected override void OnCreate()
    {
        MyItemList = Object.AllBelow<HandmodelItem>(inactiveToo: true);
        var asked = Object.GetAbove<HandModel>()?.ItemID;
        var items = ItemModel.Offer(ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo(), MyItemList.Count, item => item == asked);
        foreach (var (index, slot) in MyItemList.Index())
        {
            slot.onClick += OnItemClick;
            slot.onSelected += OnItemSelected;
            // Past the end of the items this gives null: with 3 items and 8 slots, slots 3 to 7
            // are emptied and hidden.
            slot.SetItem(items.ElementAtOrDefault(index));
        }
        ActiveItemList = MyItemList.FindAll(slot => slot.ItemDef is not null);
        var page = Object.Need<Page>();
        (page.OnBack, page.OnConfirm) = (() => onBack?.Invoke(), () => CurrentItem?.Click());
    }

    protected override void OnFrame()
    {
        // Moves one slot however large the step is, and stops at both ends, where the index finds
        // nothing. If the current slot is null or empty, IndexOf gives -1, so a positive step
        // reaches slot 0 and a negative one does nothing.
        if (InputControl.HasKeys(Object) && InputControl.ReadStepInUI().X is var step && Math.Abs(step) > Menus.Push)
            ActiveItemList.ElementAtOrDefault(ActiveItemList.IndexOf(CurrentItem!) + Math.Sign(step))?.Select();
    }

    /// <summary>
    /// Replaces an earlier choice, so SetSelected must come after activation to have an effect.
    /// </summary>
    protected override void OnActivate() => CurrentItem = MyItemList.FirstOrDefault();

    protected override void OnDeactivate() => CurrentItem = null;

    private void OnItemClick(HandmodelItem slot)
    {
        // Confirm can reach an empty slot, since activation selects the first slot whether or not
        // it is filled.
        if (slot.ItemDef is not null)
            onItemClick?.Invoke(slot);
    }

    private void OnItemSelected(HandmodelItem slot)
    {
        CurrentItem = slot;
        onItemSelect?.Invoke();
    }

    private void ShowInfo(ItemDefine? item)
    {
        if (item is not null)
            ItemInfo.Show(item);
        ItemInfo.Object.Active = item is not null;
    }
}
