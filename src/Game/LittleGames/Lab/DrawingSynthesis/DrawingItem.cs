/*
 * Binds one inventory item to an icon, a number and a highlight. SetItem fills or hides the slot,
 * and the setters of Count and Occupy both end in RefreshCount, so the number and the icon follow
 * Surplus. A left click or an entering pointer goes out as an event that carries this slot.
 */
namespace Duskwharf;

/// <summary>An item with its count, less what lies on a drawing already.</summary>
[Needs("Icon", "Count", "Eff")]
public sealed class DrawingItem : Component, IPointerClick, IPointerEnter
{
    private const float UsedUpAlpha = 0.5f;

    public event Action<DrawingItem>? onClick, onSelected;

    public ItemDefine? ItemDef { get; private set; }

    [NotData]
    public int Count
    {
        get;
        set
        {
            field = value;
            RefreshCount();
        }
    }

    [NotData]
    public int Occupy
    {
        get;
        set
        {
            field = value;
            RefreshCount();
        }
    }

    public int Surplus => Count - Occupy;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            // Selection only shows or hides the "Eff" group.
            field = value;
            MyCanvasGroup.Alpha = value ? 1 : 0;
        }
    }

    private Image Icon => field ??= Object.Need<Image>("Icon");
    private Text CountText => field ??= Object.Need<Text>("Count");
    private CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>("Eff");

    public void SetItem(ItemDefine? item)
    {
        ItemDef = item;
        CountText.Object.Active = item is not null;
        Icon.Sprite = SpriteAltasManager.Find(item?.ItemIcon ?? "UINone");
        // The count is read once here, so a later change in the bag shows only after another call
        // or a new Count.
        Count = item is null ? 0 : ItemManager.Instance.GetItemCount(item.ID);
        Object.Active = item is not null;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            onClick?.Invoke(this);
    }

    public void OnPointerEnter(PointerInfo pointer) => onSelected?.Invoke(this);

    private void RefreshCount()
    {
        CountText.Content = Surplus.ToString();
        // With Count 3 and Occupy 3 the Surplus is 0 and the icon is half transparent; with Occupy
        // 2 it is opaque.
        Icon.Color = Icon.Color with { A = Surplus >= 1 ? 1 : UsedUpAlpha };
    }
}

public sealed class DrawingParts : Component
{
    [RefersTo<ItemDefine>] public int ItemID;
    public DrawingItem? InstanceItem;
}
