namespace Engine2D;

/// <summary>
/// Moves a tall content up and down behind its viewport, by drag, wheel, bar and code. The content hangs from the
/// viewport's top edge, so that its y is how far it has been scrolled. A <see cref="Mask"/> on the viewport clips it.
/// </summary>
public class ScrollView : Component, IUiElement, IPointerDown, IPointerEnter, IPointerExit
{
    private const float UnitsPerNotch = 60;

    private PointerInfo? dragging;
    private float grabbedAt;
    private bool isHovered;

    public Rect? Content { get; set; }

    /// <summary>Hidden while all of the content fits.</summary>
    public Scrollbar? Bar { get; set; }

    /// <summary>How far the content is scrolled: 0 shows its top.</summary>
    [NotData]
    public float Offset
    {
        get => Content?.AnchoredPosition.Y ?? 0;
        set => Content?.AnchoredPosition = Content.AnchoredPosition with { Y = Math.Clamp(value, 0, Range) };
    }

    /// <summary>How much of the content does not fit.</summary>
    public float Range => Content is null ? 0 : Math.Max(0, Content.Height - Viewport.Height);

    private Rect Viewport => (Content?.Object.Parent ?? Object).Rect;

    public void OnPointerEnter(PointerInfo pointer) => isHovered = true;

    public void OnPointerExit(PointerInfo pointer) => isHovered = false;

    public void OnPointerDown(PointerInfo pointer) => (dragging, grabbedAt) = (pointer, Object.ToLocal(pointer.World).Y - Offset);

    protected override void OnCreate() => Bar?.Changed.Add(value => Offset = (1 - value) * Range);

    protected override void OnLateFrame()
    {
        dragging = dragging?.Pressed == Object ? dragging : null;
        Offset = dragging is null ? Offset - (isHovered ? Mouse.Wheel * UnitsPerNotch : 0) : Object.ToLocal(dragging.World).Y - grabbedAt;
        if (Bar is null || Content is null)
            return;
        Bar.Object.Active = Range > 0;
        if (Range > 0)
            (Bar.Size, Bar.Value) = (Viewport.Height / Content.Height, 1 - Offset / Range);
    }

    protected override void OnDeactivate() => isHovered = false;
}
