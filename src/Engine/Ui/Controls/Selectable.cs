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

    private static readonly PerWorld<List<Selectable>> active = new(() => []);

    private bool hovered, pressed, selected;

    /// <summary>Switched off, it loses the selection too.</summary>
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            if (!value && selected)
                Selection.Drop(Object);
            ShowState();
        }
    } = true;

    public Look Look { get; set; }

    /// <summary>What shows the state; with none, the graphic on this object.</summary>
    public Graphic? Graphic { get; set; }

    public StateColors Colors { get; set; } = new();
    public StateSprites Sprites { get; set; } = new();

    /// <summary>Where the selection goes when the player steers. Without a link it finds its way by itself.</summary>
    public Selectable? Left { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Right { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Up { get; set; }

    /// <inheritdoc cref="Left"/>
    public Selectable? Down { get; set; }

    /// <summary>The selection comes and goes by the links alone.</summary>
    public bool LinksOnly { get; set; }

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
        next ??= LinksOnly ? null : Nearest(direction);
        if (next is { CanInteract: true })
            next.Select();
    }

    /// <summary>The control that lies nearest and most straight in a direction, seen from this one's edge.</summary>
    public Selectable? Nearest(MoveDirection direction)
    {
        var way = direction switch
        {
            MoveDirection.Left => -Vector2.UnitX,
            MoveDirection.Right => Vector2.UnitX,
            MoveDirection.Up => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        var own = Object.Rect.Bounds;
        var edge = own.Center + way * own.Size / 2;
        return active.Value.Towards(edge, way, other => other != this && !other.LinksOnly && other.CanInteract ? other.Object.Rect.Bounds.Center : null);
    }

    protected override void OnActivate()
    {
        active.Value.Add(this);
        ShowState(seconds: 0);
    }

    protected override void OnGroupChanged() => ShowState();

    protected override void OnDeactivate()
    {
        active.Value.Remove(this);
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
