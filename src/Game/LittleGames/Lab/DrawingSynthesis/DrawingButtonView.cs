namespace Duskwharf;

/// <summary>A row of buttons, one for each drawing.</summary>
public sealed class DrawingButtonView : Component
{
    public Action? onSelectDrawing;
    public Action<int>? onEnterDrawing;

    public CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>();
    public List<DragItem> ButtonList { get; } = [];
    public List<DragItem> OptionList { get; } = [];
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
        if (StateEventD != 0)
            Object.Find("Tips_Ok")?.Active = EventModel.Instance.GetEventState(StateEventD) == EventState.Activity;
    }
}
