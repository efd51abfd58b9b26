namespace Engine2D;

public class Toggle : Selectable, IPointerClick, ISubmit
{
    /// <summary>Raised on a real change, even on one made by code.</summary>
    public Signal<bool> Changed { get; } = new();

    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                Group?.SwitchOthersOff(this);
            ShowMark();
            Changed.Raise(value);
        }
    }

    /// <summary>Active while the toggle is on.</summary>
    public SceneObject? Mark { get; set; }

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Members.Remove(this);
            field = value;
            value?.Members.Add(this);
        }
    }

    public virtual void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Flip();
    }

    public virtual void OnSubmit() => Flip();

    protected override void OnActivate()
    {
        base.OnActivate();
        if (IsOn)
            Group?.SwitchOthersOff(this);
        ShowMark();
    }

    protected override void OnTeardown() => Group = null;

    private void Flip()
    {
        if (CanInteract && !(IsOn && Group is { AllowNone: false }))
            IsOn = !IsOn;
    }

    private void ShowMark() => Mark?.Active = IsOn;
}

/// <summary>Of the toggles that name this group, at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>The player may switch off the one that is on.</summary>
    public bool AllowNone { get; set; }

    internal List<Toggle> Members { get; } = [];

    internal void SwitchOthersOff(Toggle chosen)
    {
        foreach (var other in Members.FindAll(member => member != chosen))
            other.IsOn = false;
    }
}
