namespace Duskwharf;

/// <summary>What she can hand in: as much of her bag as there are slots.</summary>
[Needs("ItemInfo")]
public sealed class HandModelItemView : Component
{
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
            if (value == field)
                return;
            field?.IsSelected = false;
            field = value;
            value?.IsSelected = true;
            ShowInfo(value?.ItemDef is { Description: not [] } item ? item : null);
        }
    }

    private CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>();

    private ItemInfoAdapter ItemInfo => field ??= Object.Need<ItemInfoAdapter>("ItemInfo");

    /// <summary>Called by its puzzle in every frame in which it has the keys.</summary>
    public void ReadKeys()
    {
        var step = InputControl.ReadStepInUI().X;
        if (InputControl.GetAKeyDownInUI())
            CurrentItem?.Click();
        else if (InputControl.GetBKeyDownInUI())
            onBack?.Invoke();
        else if (Math.Abs(step) > Menus.Push)
            ActiveItemList.ElementAtOrDefault(ActiveItemList.IndexOf(CurrentItem!) + Math.Sign(step))?.Select();
    }

    /// <summary>0 for none; an item that is not shown changes nothing.</summary>
    public void SetSelected(int itemID) => CurrentItem = ActiveItemList.Find(slot => slot.ItemDef!.ID == itemID) ?? CurrentItem;

    protected override void OnCreate()
    {
        MyItemList = Object.AllBelow<HandmodelItem>(inactiveToo: true);
        var items = ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo();
        foreach (var (index, slot) in MyItemList.Index())
        {
            slot.onClick += OnItemClick;
            slot.onSelected += OnItemSelected;
            slot.SetItem(items.ElementAtOrDefault(index));
        }
        ActiveItemList = MyItemList.FindAll(slot => slot.ItemDef is not null);
    }

    protected override void OnActivate() => CurrentItem = MyItemList.FirstOrDefault();

    protected override void OnDeactivate() => CurrentItem = null;

    private void OnItemClick(HandmodelItem slot)
    {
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
        ItemInfo.SetName(item is { Name: > 0 } ? LocalizationManager.Instance.GetCurLocal(item.Name) : "");
        ItemInfo.SetDescription(item is null ? "" : LocalizationManager.Instance.GetCurLocal(item.Description[0]));
        ItemInfo.Object.Active = item is not null;
    }
}

/// <summary>A slot with one thing.</summary>
[Needs("Image", "Bg")]
[NeedsStates("", "PropArea_Press")]
public sealed class HandmodelItem : Component, IPointerDown, IPointerClick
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
        Object.Need<Image>("Image").Sprite = SpriteAltasManager.Find(item?.ItemIcon ?? "UINone");
        Object.Active = item is not null;
    }

    public void Click() => onClick?.Invoke(this);

    public void Select() => onSelected?.Invoke(this);

    public void PlayPressed() => Object.Need<Animator>().PlayFromStart("PropArea_Press");

    /// <summary>For a moment. Afterwards it looks as if it were not selected.</summary>
    public void SetWrong()
    {
        BGImage.OverrideSprite = WrongSprite;
        Later(WrongSeconds, () => BGImage.OverrideSprite = null, nameof(SetWrong));
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Select();
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }
}

/// <summary>Asks for something to read.</summary>
[Needs("ArrowTip")]
public sealed class HandModelTipButton : Component, IPointerEnter, IPointerClick
{
    public Sprite? FocusSprite;

    public event Action? onClick, onFocus;

    [NotData]
    public bool IsFocus
    {
        get;
        set
        {
            field = value;
            MyImage.OverrideSprite = value ? FocusSprite : null;
            Object.Need("ArrowTip").Active = value;
        }
    }

    private Image MyImage => field ??= Object.Need<Image>();

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();

    public void OnPointerEnter(PointerInfo pointer) => onFocus?.Invoke();
}
