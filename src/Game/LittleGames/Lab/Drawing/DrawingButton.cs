/*
 * Supplies the widgets of a drawing menu: buttons that can be held, a row that relays choices,
 * options that stand for drawings, and item cells with a remaining count. They turn pointer input
 * or direct calls into events and leave the consequences to subscribers. What they show is derived
 * in property setters, so assigning focus, selection or a count redraws the widget at once.
 */
namespace Duskwharf;

/// <summary>A button that can also be held. Its child "Eff" shows that it has the focus, and "Choose", if there is one, that it is selected.</summary>
[Needs("Eff")]
public sealed class DrawingButton : Component, IPointerClick, IPointerDown, IPointerUp, IPointerEnter
{
    private const float SelectedAlpha = 0.5f;

    /// <summary>
    /// Running means the button is down. ButtonDown and ButtonUp both check it, so downs and ups
    /// are reported in pairs.
    /// </summary>
    private readonly Slot PressTask = new();

    public event Action? onClick, onButtonDown, onButtonUp, onPress, onSelected;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    [NotData]
    public bool IsFocus
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    private CanvasGroup EffCanvasGroup => field ??= Object.Need<CanvasGroup>("Eff");

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            ButtonDown();
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            ButtonUp();
    }

    public void OnPointerEnter(PointerInfo pointer) => Select();

    /// <summary>
    /// This and the methods after it are public, so other code can raise the same events without a
    /// pointer.
    /// </summary>
    public void Click() => onClick?.Invoke();

    public void Press() => onPress?.Invoke();

    public void Select() => onSelected?.Invoke();

    public void ButtonDown()
    {
        // A second down during a hold is ignored; otherwise it would start another hold and report
        // the press twice.
        if (PressTask.Running)
            return;
        PressTask.Routine = Routines.Run(Hold(), this);
        onButtonDown?.Invoke();

        IEnumerator Hold()
        {
            // Has no end of its own: onPress is raised on every round until ButtonUp stops the
            // slot.
            while (true)
            {
                Press();
                yield return null;
            }
        }
    }

    public void ButtonUp()
    {
        // An up without a down before it, as when the press began elsewhere, raises nothing.
        if (!PressTask.Running)
            return;
        PressTask.Stop();
        onButtonUp?.Invoke();
    }

    private void Refresh()
    {
        // Focus outranks selection in both forms. With "Choose", exactly one of the two objects is
        // shown, or neither; without it, "Eff" alone fades to 1 for focus, 0.5 for selection and 0
        // for neither.
        if (Object.Find("Choose") is { } choose)
            (EffCanvasGroup.Object.Active, choose.Active) = (IsFocus, IsSelected && !IsFocus);
        else
            EffCanvasGroup.Alpha = IsFocus ? 1 : IsSelected ? SelectedAlpha : 0;
    }
}

/// <summary>A row of buttons, one for each drawing.</summary>
public sealed class DrawingButtonView : Component
{
    public event Action? onSelectDrawing;

    public event Action<int>? onEnterDrawing;

    public CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>();
    public List<DragItem> ButtonList { get; } = [];
    public List<DragItem> OptionList { get; } = [];

    public void SelectDrawing() => onSelectDrawing?.Invoke();

    public void EnterDrawing(int drawing) => onEnterDrawing?.Invoke(drawing);
}

/// <summary>Stands for a drawing in such a row. Its child "Tips_Ok" says that the thing has been built.</summary>
public sealed class DrawingOption : Component
{
    [RefersTo<ItemDefine>] public int ItemID;
    [RefersTo<EventExDefine>] public int EventID, StateEventD;

    public event Action<DrawingOption>? onClick, onSelect;

    public DrawingButton MyButton => field ??= Object.Need<DrawingButton>();

    public void OnClick() => onClick?.Invoke(this);

    public void Select() => onSelect?.Invoke(this);

    protected override void OnActivate()
    {
        // An ID of 0 means that no event is tied to the option, and the tip stays as it was set
        // up. Otherwise the state is read again on each activation.
        if (StateEventD != 0)
            Object.Find("Tips_Ok")?.Active = EventModel.Instance.GetEventState(StateEventD) == EventState.Activity;
    }
}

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

    /// <summary>
    /// How many units are already placed. Like Count, it redraws the cell when assigned.
    /// </summary>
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

    /// <summary>
    /// Not clamped: it drops to 0 or below once as much is placed as is owned.
    /// </summary>
    public int Surplus => Count - Occupy;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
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
        // A null item gets the "UINone" sprite, a count of 0 and a hidden cell, so a cell can be
        // emptied with the same call that fills it.
        Icon.Sprite = SpriteAltasManager.Find(item?.ItemIcon ?? "UINone");
        // Goes through the setter, which rewrites the text and the icon's alpha.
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
        // Only the alpha changes, so a tint survives. With Count 2 and Occupy 2 the text is "0"
        // and the icon half transparent.
        Icon.Color = Icon.Color with { A = Surplus >= 1 ? 1 : UsedUpAlpha };
    }
}

/// <summary>
/// Ties an item's ID to the cell that shows it; InstanceItem is null until one is assigned.
/// </summary>
public sealed class DrawingParts : Component
{
    [RefersTo<ItemDefine>] public int ItemID;
    public DrawingItem? InstanceItem;
}
