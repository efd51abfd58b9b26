/*
 * Turns pointer events and the selection set by a view into one of four looks, and raises the
 * button's events. The pointer handlers store their flags through Note, which derives
 * currentSelectionState; ShowState then puts Disabled over it where needed, and DoStateTransition
 * and Apply bring it to the graphic as a tint, a sprite or an animator trigger. Setters of the
 * look go through Change, which redraws only on a real difference. Selection and pointer flags are
 * cleared when the button is deactivated.
 */
namespace Duskwharf;

/// <summary>
/// The button of most views. Keys and pads do not reach it: its view marks the current one with <see cref="SetSelected"/>.
/// Not being interactable changes only its look; the handlers still run.
/// </summary>
public class LittleGameVirtualButton : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>Active while the button is the selected one. Unlike the look, it outlasts a click of the mouse.</summary>
    public SceneObject? FocusMark;

    private bool m_GroupsAllowInteraction = true;
    /// <summary>
    /// These hold the raw facts, from which currentSelectionState is derived. They are also kept up
    /// while the button is not interactable.
    /// </summary>
    private bool isPointerInside, isPointerDown, hasSelection;

    public event Action? onClick;

    /// <summary>Raised in every frame while the button is held.</summary>
    public event Action? onPress;

    /// <summary>Raised when the pointer enters, and at each press.</summary>
    public event Action? onFocus;

    public enum Transition
    {
        None,
        ColorTint,
        SpriteSwap,
        Animation,
    }

    public enum SelectionState
    {
        Normal,
        Highlighted,
        Pressed,
        Disabled,
    }

    public Transition transition
    {
        get;
        set => Change(ref field, value);
    } = Transition.ColorTint;

    public ColorBlock colors
    {
        get;
        set => Change(ref field, value);
    } = new();

    public SpriteState spriteState
    {
        get;
        set => Change(ref field, value);
    } = new();

    public AnimationTriggers animationTriggers
    {
        get;
        set => Change(ref field, value);
    } = new();

    /// <summary>With none, the graphic on this object.</summary>
    public Graphic? targetGraphic
    {
        get;
        set => Change(ref field, value);
    }

    public bool interactable
    {
        get;
        set
        {
            // Note has left the state alone while the button was not interactable, so it is
            // derived afresh from the flags before Change shows it.
            if (value && !field)
                UpdateSelectionState(null);
            Change(ref field, value);
        }
    } = true;

    public SelectionState currentSelectionState { get; private set; }
    public Image? image => targetGraphic as Image;
    public Animator? animator => Object.Get<Animator>();
    public bool IsPressed => ActiveAndEnabled && isPointerInside && isPointerDown;

    /// <summary>The point of a rectangle's edge that lies in a direction from its middle.</summary>
    public static Vector2 GetPointOnRectEdge(Rect? rect, Vector2 direction)
    {
        var larger = Math.Max(Math.Abs(direction.X), Math.Abs(direction.Y));
        // Dividing by the larger part puts the longer axis on the edge. For a size of 200 by 100
        // and direction (3, 1), the scaled direction is (1, 0.33) and the point lies about (100,
        // 16.7) from the centre. A zero direction gives the centre itself, and no rectangle gives
        // zero.
        return rect is null ? Vector2.Zero : rect.Box.Center + rect.Box.Size * (larger == 0 ? direction : direction / larger) / 2;
    }

    public static void Navigate(Component? target)
    {
        if (target is { ActiveAndEnabled: true })
            Selection.Current = target.Object;
    }

    public virtual bool IsInteractable() => m_GroupsAllowInteraction && interactable;

    /// <summary>Drops the handlers of clicks and presses. Those of the focus stay.</summary>
    public void ClearEvent() => onClick = onPress = null;

    /// <summary>Ignored while the button's own object is switched off.</summary>
    public void SetSelected(bool isSelect)
    {
        if (!Object.Active)
            return;
        (hasSelection, currentSelectionState) = (isSelect, isSelect ? SelectionState.Highlighted : SelectionState.Normal);
        FocusMark?.Active = isSelect;
        ShowState(instant: true);
    }

    public virtual void OnPointerEnter(PointerInfo pointer)
    {
        Note(ref isPointerInside, true, pointer);
        onFocus?.Invoke();
    }

    public virtual void OnPointerExit(PointerInfo? pointer) => Note(ref isPointerInside, false, pointer);

    public virtual void OnPointerDown(PointerInfo pointer)
    {
        // A press counts as an entry too. After a release OnFrame has dropped isPointerInside
        // although the pointer may still be there, and without this a second click on the spot
        // would not make IsPressed true.
        OnPointerEnter(pointer);
        Note(ref isPointerDown, true, pointer);
    }

    public virtual void OnPointerUp(PointerInfo pointer) => Note(ref isPointerDown, false, pointer);

    public virtual void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();

    protected override void OnCreate() => targetGraphic ??= Object.Get<Graphic>();

    protected override void OnActivate()
    {
        m_GroupsAllowInteraction = CanvasGroup.AllowInteraction(Object);
        // Deactivation has cleared hasSelection, so a button that was hidden comes back normal
        // until its view selects it again.
        SetSelected(hasSelection);
    }

    protected override void OnFrame()
    {
        if (IsPressed)
            onPress?.Invoke();
        if (!Mouse.Up(0))
            return;
        // There is no pointer event to pass on here, so overrides of OnPointerExit must accept
        // null.
        if (isPointerInside)
            OnPointerExit(null);
        // Any release of the left button resets the look, wherever the pointer is. hasSelection
        // and FocusMark are left as they are, so the next pointer event can light a selected
        // button again.
        currentSelectionState = SelectionState.Normal;
        ShowState(instant: false);
    }

    protected override void OnAnimated() => ShowState(instant: false);

    protected override void OnGroupChanged() => Change(ref m_GroupsAllowInteraction, CanvasGroup.AllowInteraction(Object));

    protected override void OnDeactivate() => InstantClearState();

    protected virtual void InstantClearState()
    {
        isPointerInside = isPointerDown = hasSelection = false;
        FocusMark?.Active = false;
        // Goes straight to Apply, because DoStateTransition applies nothing once the object is no
        // longer active in the scene. White at zero seconds takes the tint off at once.
        Apply(Color.White, seconds: 0, null, animationTriggers.normalTrigger);
    }

    protected virtual void DoStateTransition(SelectionState state, bool instant)
    {
        var (color, sprite, trigger) = state switch
        {
            SelectionState.Normal => (colors.normalColor, null, animationTriggers.normalTrigger),
            SelectionState.Highlighted => (colors.highlightedColor, spriteState.highlightedSprite, animationTriggers.highlightedTrigger),
            SelectionState.Pressed => (colors.pressedColor, spriteState.pressedSprite, animationTriggers.pressedTrigger),
            SelectionState.Disabled => (colors.disabledColor, spriteState.disabledSprite, animationTriggers.disabledTrigger),
            _ => (Color.Black, null, ""),
        };
        if (Object.ActiveInScene)
            Apply(new Color(color.Channels * colors.colorMultiplier), instant ? 0 : colors.fadeDuration, sprite, trigger);
    }

    private void Apply(Color tint, float seconds, Sprite? sprite, string trigger)
    {
        if (transition == Transition.ColorTint)
            targetGraphic?.FadeTint(tint, seconds);
        else if (transition == Transition.SpriteSwap)
            image?.OverrideSprite = sprite;
        else if (transition == Transition.Animation && trigger != "" && animator is { ActiveAndEnabled: true, Controller: not null } player)
            animationTriggers.SetOnly(trigger, player);
    }

    private void Note(ref bool flag, bool value, PointerInfo? pointer)
    {
        // The flag is stored before the check, so that the state can be derived correctly when the
        // button becomes interactable again.
        flag = value;
        if (!ActiveAndEnabled || !IsInteractable())
            return;
        UpdateSelectionState(pointer);
        ShowState(instant: false);
    }

    /// <summary>
    /// Pressed goes before Highlighted, and Highlighted before Normal. A button held with the
    /// pointer dragged off has isPointerDown without isPointerInside, so it is not pressed, but it
    /// stays highlighted.
    /// </summary>
    private void UpdateSelectionState(PointerInfo? pointer) =>
        currentSelectionState = IsPressed ? SelectionState.Pressed : IsHighlighted(pointer) ? SelectionState.Highlighted : SelectionState.Normal;

    // Held and dragged off, it stays lit; passed over during somebody else's press, it does not light up.
    private bool IsHighlighted(PointerInfo? pointer) => ActiveAndEnabled && (hasSelection || (pointer is null
        ? isPointerInside
        : isPointerDown ? pointer.Pressed == Object : isPointerInside && (pointer.Pressed is null || pointer.Pressed == Object)));

    /// <summary>
    /// Disabled is only put over the look; currentSelectionState keeps its value beneath it.
    /// </summary>
    private void ShowState(bool instant) => DoStateTransition(ActiveAndEnabled && !IsInteractable() ? SelectionState.Disabled : currentSelectionState, instant);

    private void Change<T>(ref T stored, T value)
    {
        // The blocks of looks are records and compare by value, so assigning an equal one redraws
        // nothing.
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        if (ActiveAndEnabled)
            ShowState(instant: false);
    }
}
