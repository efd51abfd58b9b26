namespace Engine2D;

/// <summary>
/// Moves a long content behind its viewport, by drag, wheel, bar and code. The content hangs from the viewport's top
/// edge, or from the left one if it runs sideways. A <see cref="Mask"/> on the viewport clips it.
/// </summary>
public class ScrollView : Component, IUiElement, IPointerDown, IPointerEnter, IPointerExit
{
    private const float UnitsPerNotch = 60;
    private const float Tremble = 12;

    private PointerInfo? dragging;
    private float grabbedAt;
    private bool isHovered;

    public Rect? Content { get; set; }

    /// <summary>The content is wide, not tall.</summary>
    public bool Sideways { get; set; }

    /// <summary>Hidden while all of the content fits.</summary>
    public Scrollbar? Bar { get; set; }

    /// <summary>How far the content is scrolled: 0 shows its beginning.</summary>
    [NotData]
    public float Offset
    {
        get => Content is null ? 0 : Along(Content.AnchoredPosition);
        set
        {
            var offset = Math.Clamp(value, 0, Range);
            Content?.AnchoredPosition = Sideways ? Content.AnchoredPosition with { X = -offset } : Content.AnchoredPosition with { Y = offset };
        }
    }

    /// <summary>How much of the content does not fit.</summary>
    public float Range => Content is null ? 0 : Math.Max(0, Length(Content) - Length(Viewport));

    /// <summary>The nearest <see cref="Offset"/> at which an element of the content is seen whole.</summary>
    public float OffsetToShow(Rect element)
    {
        var (view, one) = (Viewport.Bounds, element.Bounds);
        var (before, behind) = Sideways ? (view.Min.X - one.Min.X, one.Max.X - view.Max.X) : (one.Max.Y - view.Max.Y, view.Min.Y - one.Min.Y);
        return Offset + (before > 0 ? -before : Math.Max(0, behind));
    }

    private Rect Viewport => (Content?.Object.Parent ?? Object).Rect;

    // A touchpad turns the wheel sideways too.
    private float Turned => Sideways && Mouse.SidewaysWheel != 0 ? -Mouse.SidewaysWheel : Mouse.Wheel;

    public void OnPointerEnter(PointerInfo pointer) => isHovered = true;

    public void OnPointerExit(PointerInfo pointer) => isHovered = false;

    public void OnPointerDown(PointerInfo pointer) => (dragging, grabbedAt) = (pointer, Along(Object.ToLocal(pointer.World)) - Offset);

    protected override void OnCreate() => Bar?.Changed.Add(value => Offset = (Sideways ? value : 1 - value) * Range);

    protected override void OnLateFrame()
    {
        // Whoever pulls an entry wants the list to move, and has not clicked.
        if (Range > 0 && Pointers.LeftButton is { ClickTarget: { } entry } hand && entry.IsBelow(Content!.Object)
            && Math.Abs(Along(hand.Position) - Along(hand.PressedAt)) > Tremble)
        {
            hand.PassTo(Object);
            OnPointerDown(hand);
        }
        dragging = dragging?.Pressed == Object ? dragging : null;
        Offset = dragging is null ? Offset - (isHovered ? Turned * UnitsPerNotch : 0) : Along(Object.ToLocal(dragging.World)) - grabbedAt;
        if (Bar is null || Content is null)
            return;
        Bar.Object.Active = Range > 0;
        if (Range > 0)
            (Bar.Size, Bar.Value) = (Length(Viewport) / Length(Content), Sideways ? Offset / Range : 1 - Offset / Range);
    }

    protected override void OnDeactivate() => isHovered = false;

    private float Along(Vector2 place) => Sideways ? -place.X : place.Y;

    private float Length(Rect rect) => Sideways ? rect.Width : rect.Height;
}
