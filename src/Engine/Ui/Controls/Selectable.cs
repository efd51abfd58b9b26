namespace Engine2D;

public enum SelectableState
{
    Normal,
    Hovered,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>How a selectable shows its state.</summary>
public enum Look
{
    None,
    Color,
    Sprite,
}

/// <summary>Something for each state of a selectable.</summary>
public abstract class ByState<T>
{
    public T? Normal { get; set; }
    public T? Hovered { get; set; }
    public T? Pressed { get; set; }
    public T? Selected { get; set; }
    public T? Disabled { get; set; }

    public T? For(SelectableState state) => state switch
    {
        SelectableState.Hovered => Hovered,
        SelectableState.Pressed => Pressed,
        SelectableState.Selected => Selected,
        SelectableState.Disabled => Disabled,
        _ => Normal,
    };
}

/// <summary>Multiplied into the graphic's colour. A state without one looks like the normal state.</summary>
public sealed class StateColors : ByState<Color?>;

/// <summary>A state without one shows the image's own sprite.</summary>
public sealed class StateSprites : ByState<Sprite>;

/// <summary>The base of all controls: it follows pointer and selection, and shows its state.</summary>
public class Selectable : Component, IUiElement, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelected, IDeselected, IMove
{
    private const float FadeSeconds = 0.1f;

    private bool hovered, pressed, selected;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    } = true;

    public Look Look { get; set; }

    /// <summary>What shows the state; with none, the graphic on this object.</summary>
    public Graphic? Graphic { get; set; }

    public StateColors Colors { get; set; } = new();
    public StateSprites Sprites { get; set; } = new();

    /// <summary>Where the selection goes when the player steers. Without a link it stays.</summary>
    public Selectable? Left { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Right { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Up { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Down { get; set; }

    /// <summary>Active, interactable, and locked by no canvas group.</summary>
    public bool CanInteract => Interactable && ActiveAndEnabled && CanvasGroup.AllowInteraction(Object);

    public SelectableState State =>
        !CanInteract ? SelectableState.Disabled
        : pressed ? SelectableState.Pressed
        : selected ? SelectableState.Selected
        : hovered ? SelectableState.Hovered
        : SelectableState.Normal;

    public void Select() => Selection.Current = Object;

    public virtual void OnPointerEnter(PointerInfo pointer) => Note(ref hovered, true);

    public virtual void OnPointerExit(PointerInfo pointer) => Note(ref hovered, false);

    public virtual void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button != PointerButton.Left || !CanInteract)
            return;
        Select();
        Note(ref pressed, true);
    }

    public virtual void OnPointerUp(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Note(ref pressed, false);
    }

    public virtual void OnSelected() => Note(ref selected, true);

    public virtual void OnDeselected() => Note(ref selected, false);

    public virtual void OnMove(MoveDirection direction)
    {
        var next = direction switch
        {
            MoveDirection.Left => Left,
            MoveDirection.Right => Right,
            MoveDirection.Up => Up,
            _ => Down,
        };
        if (next is { CanInteract: true })
            next.Select();
    }

    protected override void OnActivate() => ShowState(seconds: 0);

    protected override void OnGroupChanged() => ShowState();

    protected override void OnDeactivate()
    {
        hovered = pressed = false;
        Selection.DropInactive();
    }

    /// <summary>Called whenever the state may have changed. Override it for a look of your own.</summary>
    protected virtual void Show(SelectableState state, float seconds)
    {
        var graphic = Graphic ?? Object.Get<Graphic>();
        if (Look == Look.Color)
            graphic?.FadeTint(Colors.For(state) ?? Colors.Normal ?? Color.White, seconds);
        else if (Look == Look.Sprite && graphic is Image image)
            image.OverrideSprite = Sprites.For(state);
    }

    private void Note(ref bool flag, bool value)
    {
        flag = value;
        ShowState();
    }

    private void ShowState(float seconds = FadeSeconds)
    {
        if (ActiveAndEnabled)
            Show(State, seconds);
    }
}
