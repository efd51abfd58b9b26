/*
 * Shows one bottle of the bag and tells the game when its panel is clicked. Assigning ItemDefine,
 * directly or through Initialize, fills the icon and the details, while ViewStatus switches the
 * look between focused and not.
 */
namespace Duskwharf;

/// <summary>A panel with one bottle of her bag.</summary>
[NeedsStates("", "PropArea_Press")]
public sealed class WineBottleItemView : Component, IPointerClick
{
    public required Animator ViewAnimator;
    public required SceneObject ArrowTipGO;
    public required Image IconGraphic, BorderGraphic;
    public Sprite? SpriteNormal, SpriteSelect;
    public required ItemInfoAdapter ItemInfo;

    /// <summary>Told of clicks.</summary>
    public PlaceWinebottleGame? HostGame;

    public enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public ItemDefine? ItemDefine
    {
        get;
        set
        {
            field = value;
            Object.Active = value is not null;
            // Null only hides the panel: the old icon and details stay in it until the next item
            // overwrites them.
            if (value is null)
                return;
            IconGraphic.Sprite = SpriteAltasManager.Find(value.ItemIcon);
            ItemInfo.Show(value);
        }
    }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            // The first value is Normal, so assigning Normal to a new panel changes nothing and
            // its arrow, details and border stay as the scene has them.
            if (value == field)
                return;
            field = value;
            ItemInfo.Object.Active = ArrowTipGO.Active = value == Status.Focus;
            BorderGraphic.Sprite = value == Status.Focus ? SpriteSelect : SpriteNormal;
        }
    }

    public void Initialize(ItemDefine? item) => ItemDefine = item;

    public void OnClicked() => ViewAnimator.Play("PropArea_Press");

    public void OnPointerClick(PointerInfo pointer) => HostGame?.OnItemViewClicked();
}
