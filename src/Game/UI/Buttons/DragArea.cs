/*
 * Moves Content by as much as the pointer has moved since the last frame, and by a fixed step for
 * the wheel. A press stores the pointer's info, and OnFrame reads that same object until its
 * Pressed is null.
 */
namespace Duskwharf;

/// <summary>Drags something about in any direction. The wheel moves it up and down.</summary>
public sealed class DragArea : Component, IPointerDown, IPointerEnter, IPointerExit
{
    private const float UnitsPerNotch = 90;

    public required SceneObject Content;

    private PointerInfo? dragging;
    private Vector2 last;
    private bool isInside;

    /// <summary>
    /// Starting from the press position keeps Content from jumping in the first frame.
    /// </summary>
    public void OnPointerDown(PointerInfo pointer) => (dragging, last) = (pointer, pointer.Position);

    public void OnPointerEnter(PointerInfo pointer) => isInside = true;

    public void OnPointerExit(PointerInfo pointer) => isInside = false;

    protected override void OnFrame()
    {
        // One notch of +1 moves Content by -90 in Y.
        if (isInside && Mouse.Wheel != 0)
            Move(new(0, -Mouse.Wheel * UnitsPerNotch));
        if (dragging?.Pressed is null)
            return;
        Move(dragging.Position - last);
        last = dragging.Position;
    }

    protected override void OnDeactivate() => (dragging, isInside) = (null, false);

    private void Move(Vector2 way) => Content.LocalPosition = Content.LocalPosition.WithXY(Content.LocalPosition.XY + way);
}
