/*
 * Shows one item and reports presses and clicks to its owner through events that carry the slot
 * itself. It does not select itself: Select only raises onSelected, and the highlight changes when
 * the owner sets IsSelected. Pointer handlers and outside callers share Select and Click, so both
 * take the same path.
 */
namespace Duskwharf;

/// <summary>A slot with one thing.</summary>
[Needs("Image", "Bg")]
[NeedsStates("", "PropArea_Press")]
public sealed class HandmodelItem : Component, IPointerDown, IPointerClick, IPointerPull
{
    public Sprite? HighlinghtSprite, WrongSprite;

    private const float WrongSeconds = 0.5f;

    public event Action<HandmodelItem>? onClick, onSelected;

    /// <summary>None in an empty slot.</summary>
    public ItemDefine? ItemDef { get; private set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            BGImage.OverrideSprite = value ? HighlinghtSprite : null;
        }
    }

    private Image BGImage => field ??= Object.Need<Image>("Bg");

    /// <summary>A slot without a thing is hidden.</summary>
    public void SetItem(ItemDefine? item)
    {
        ItemDef = item;
        // "UINone" stands in both for an empty slot and for an item whose icon is null.
        Object.Need<Image>("Image").Sprite = SpriteAltasManager.Find(item?.ItemIcon ?? "UINone");
        Object.Active = item is not null;
    }

    public void Click() => onClick?.Invoke(this);

    public void Select() => onSelected?.Invoke(this);

    public void PlayPressed() => Object.Need<Animator>().PlayFromStart("PropArea_Press");

    /// <summary>For a moment. Afterwards it looks as if it were not selected.</summary>
    public void SetWrong()
    {
        // Only the sprite changes and IsSelected keeps its value, so the highlight comes back when
        // IsSelected is next set to true.
        BGImage.OverrideSprite = WrongSprite;
        Later(WrongSeconds, () => BGImage.OverrideSprite = null, nameof(SetWrong));
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        // Selects on the press already, while the click is reported separately by OnPointerClick.
        if (pointer.Button == PointerButton.Left)
            Select();
    }

    /// <summary>Up to the hand.</summary>
    public bool GoesWith(Vector2 pull) => pull.Y > 0;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }
}
