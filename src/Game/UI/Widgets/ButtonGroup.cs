namespace Duskwharf;

/// <summary>While a control on this object or below it is selected, the engine's own navigation moves the selection.</summary>
public interface ISteered;

/// <summary>Keeps one of the controls below it selected, so that keys and pads always have a place to go on from.</summary>
public class ButtonGroup : Component, ISteered
{
    /// <summary>Lies over the selected control.</summary>
    public SceneObject? FocusHandle;

    private readonly List<Selectable> AllSelectableList = [];
    private Selectable? _LastSelect;

    /// <summary>Gets none when the selection is cleared.</summary>
    public event Action<Selectable?>? OnSelectChange;

    public Selectable[] AllSelectables => [.. AllSelectableList];

    [NotData]
    public Selectable? CurrentSelect
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnSelectChange?.Invoke(value);
        }
    }

    /// <summary>For groups whose mark takes time to reach the control.</summary>
    protected Slot _LerpTask { get; } = new();

    protected override void OnActivate()
    {
        DropDead();
        foreach (var control in Object.AllBelow<Selectable>(inactiveToo: true).Where(control => !AllSelectableList.Contains(control)))
        {
            AllSelectableList.Add(control);
            var trigger = control.Object.Get<EventTrigger>() ?? control.Object.Add<EventTrigger>();
            trigger.On(UiEvent.Selected, () => OnSelectButton(control));
            trigger.On(UiEvent.Deselected, () => OnDeSelectButton(control));
            trigger.On(UiEvent.PointerEnter, () => OnFocusButton(control));
        }
        _LastSelect = CurrentSelect is { CanInteract: true } ? CurrentSelect : null;
        CurrentSelect = null;
    }

    protected override void OnStartup() => Selection.Current = null;

    protected override void OnFrame()
    {
        if (Selection.Current is not null || CurrentSelect is { CanInteract: true })
            return;
        DropDead();
        if (_LastSelect is { CanInteract: true } last)
            last.Select();
        else
            (AllSelectableList.Find(control => control.CanInteract) ?? AllSelectableList.FirstOrDefault())?.Select();
    }

    private void DropDead() => AllSelectableList.RemoveAll(control => !Is.Alive(control));

    private void OnSelectButton(Selectable control)
    {
        CurrentSelect = control;
        FocusHandle?.Position = UIUtility.GetCenter(control.Object.Rect);
    }

    private void OnDeSelectButton(Selectable control)
    {
        _LastSelect = control;
        if (ActiveAndEnabled)
            CurrentSelect = null;
    }

    private void OnFocusButton(Selectable control)
    {
        // With an open list the pointer also enters the dropdown around it, which must not take the selection back.
        var isAroundSelected = Selection.Current?.Parent?.AllAbove<Selectable>().Contains(control) == true;
        if (control.CanInteract && !isAroundSelected)
            control.Select();
    }
}
