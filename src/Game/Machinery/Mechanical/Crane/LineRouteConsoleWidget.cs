namespace Duskwharf;

/// <summary>Takes the pointer for one line of the patch panel. Its place among its siblings is the line's number.</summary>
public sealed class LineRouteConsoleWidget : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public WidgetType Type;

    public enum WidgetType
    {
        OutputLineButton,
        InputLineButton,
        LaunchButton,
        LineArea,
    }

    public int LineIndex => Object.SiblingIndex;

    /// <summary>The console that it lies in.</summary>
    public LineRouteConsole _BelongToConsole { get; private set; } = null!;

    public void OnPointerEnter(PointerInfo pointer) => _BelongToConsole.OnWidgetMouseEnter(this);

    public void OnPointerExit(PointerInfo pointer) => _BelongToConsole.OnWidgetMouseExit(this);

    // A double click takes a wire or puts it. One click more would do the other.
    public void OnPointerDown(PointerInfo pointer)
    {
        if (!Pointers.PressIsSecond)
            _BelongToConsole.OnWidgetMouseDown(this);
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (!Pointers.PressIsSecond)
            _BelongToConsole.OnWidgetMouseUp(this);
    }

    protected override void OnCreate() => _BelongToConsole = Object.GetAbove<LineRouteConsole>()!;
}
