namespace Engine2D;

/// <summary>Shows the one that is chosen of several texts. A click opens a list of them all.</summary>
public class Dropdown : Selectable, IPointerClick, ISubmit
{
    private SceneObject? opened, backdrop;

    /// <summary>Raised on a real change, even on one made by code.</summary>
    public Signal<int> Changed { get; } = new();

    public List<string> Options
    {
        get;
        set
        {
            field = value;
            ShowChoice();
        }
    } = [];

    /// <summary>The place of the chosen option.</summary>
    public int Value
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            if (field == value)
                return;
            field = value;
            ShowChoice();
            Changed.Raise(value);
        }
    }

    public Text? Label { get; set; }

    /// <summary>An inactive object, of which a copy is shown while the list is open. The first toggle in it is copied for each option.</summary>
    public SceneObject? List { get; set; }

    public bool IsOpen => opened is not null;

    public virtual void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Open();
    }

    public virtual void OnSubmit() => Open();

    public void Open()
    {
        if (IsOpen || !CanInteract || List is null || Options is [])
            return;
        opened = Templates.Clone(List, List.Parent);
        var pattern = opened.GetBelow<Toggle>(inactiveToo: true) ?? throw new InvalidOperationException($"{List.Path} has no Toggle.");
        var toggles = Options.Select((option, index) => Add(option, index, pattern)).ToList();
        pattern.Object.DestroyNow();
        for (var i = 0; i < toggles.Count; i++)
            (toggles[i].Up, toggles[i].Down) = (toggles.ElementAtOrDefault(i - 1), toggles.ElementAtOrDefault(i + 1));
        backdrop = MakeBackdrop(opened);
        opened.Active = true;
        toggles[Value].Select();
    }

    public void Close()
    {
        if (opened is null)
            return;
        backdrop?.Destroy();
        opened.Destroy();
        opened = null;
        Select();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowChoice();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Close();
    }

    private Toggle Add(string option, int index, Toggle pattern)
    {
        var toggle = Templates.Clone(pattern.Object, pattern.Object.Parent).Need<Toggle>();
        toggle.Object.Name = option;
        toggle.Object.GetBelow<Text>()?.Content = option;
        (toggle.IsOn, toggle.LinksOnly, toggle.Object.Active) = (index == Value, true, true);
        toggle.Changed.Add(_ => Choose(index));
        (toggle.Object.Get<EventTrigger>() ?? toggle.Object.Add<EventTrigger>()).On(UiEvent.Cancel, Close);
        return toggle;
    }

    private void Choose(int index)
    {
        Value = index;
        Close();
    }

    // A click beside the list only closes it.
    private SceneObject MakeBackdrop(SceneObject list)
    {
        var made = new SceneObject("Backdrop", list.Parent) { SiblingIndex = list.SiblingIndex };
        made.Add(new Image { Color = Color.Clear });
        made.Rect.Size = Screen.Size * 2;
        made.Add<EventTrigger>().On(UiEvent.PointerClick, Close);
        return made;
    }

    private void ShowChoice() => Label?.Content = Options.ElementAtOrDefault(Value) ?? "";
}
