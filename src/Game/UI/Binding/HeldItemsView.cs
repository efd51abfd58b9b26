/*
 * Compares the player's item records with its own collection in every frame and adds, updates or
 * removes entries to match. The collection's events make and destroy the views in the list, while
 * a changed count travels through the item's bindable property and leaves its view in place.
 */
namespace Duskwharf;

/// <summary>What she carries, as a list that is bound to it: a small example of the binding kit.</summary>
public sealed class HeldItemsView : Component
{
    public required ListControl List;

    private readonly ObservableCollection<int, HeldItem> held = new();

    /// <summary>
    /// Binding only subscribes to later changes, so it has to come before the first item is added.
    /// </summary>
    protected override void OnStartup() => BindingUtility.BindCollection<int, HeldItem, HeldItemView>(held, List);

    protected override void OnFrame()
    {
        foreach (var record in PlayerSys.Instance.Archive?.GameItem?.DataList ?? [])
        {
            if (held.Get(record.ItemId) is { } known)
                known.Count.Value = record.Count;
            else if (record.Count > 0 && ItemModel.GetNormalItemInfoDefine(record.ItemId) is { IsHide: false } row)
                held.Add(record.ItemId, new(row, record.Count));
            else
                continue;
            // A count that falls from 3 to 0 is written first, then the entry goes. An unknown
            // item with none left has already been skipped.
            if (record.Count == 0)
                held.Remove(record.ItemId);
        }
    }

    private sealed class HeldItem(ItemDefine row, int count) : BaseModel
    {
        public readonly BindableProperty<string> Name = new(LocalizationManager.Instance.GetCurLocal(row.Name)), Icon = new(row.ItemIcon);
        public readonly BindableProperty<int> Count = new(count);
    }

    private sealed class HeldItemView : BaseItemView
    {
        public override void Bind(BaseModel model)
        {
            var item = (HeldItem)model;
            item.Name.AddBinder(new TextBinder(Object.Need<Text>("Name")));
            item.Count.AddBinder(new TextBinder(Object.Need<Text>("Count")));
            item.Icon.AddBinder(new SpriteBinder(Object.Need<Image>("Icon")));
        }
    }
}
