/*
 * Keeps a number within a range, turns it into anchors for the fill and the handle, and turns the
 * pointer's place back into the number. Drags, key moves and range changes all go through the
 * Value setter, which clamps, places the parts and then raises Changed. A press starts a drag,
 * which is followed each frame while it holds.
 */
namespace Engine2D;

/// <summary>A number between two others. Its fill and its handle move within their parents' rectangles.</summary>
public class Slider : Selectable
{
    private const float StepsOfKeys = 10;

    private PointerInfo? dragging;

    /// <summary>Raised on a real change, even on one made by code.</summary>
    public Signal<float> Changed { get; } = new();

    /// <summary>Runs from the bottom up, not from left to right.</summary>
    public bool Vertical { get; set; }

    public bool WholeNumbers { get; set; }

    public float Min
    {
        get;
        set => ChangeRange(ref field, value);
    }

    public float Max
    {
        get;
        set => ChangeRange(ref field, value);
    } = 1;

    public float Value
    {
        get;
        set
        {
            // Rounding comes before clamping, so a fractional end can still be the result. Min is
            // applied last and wins if it lies above Max.
            value = Math.Max(Min, Math.Min(Max, WholeNumbers ? MathF.Round(value) : value));
            if (field == value)
                return;
            field = value;
            PlaceParts();
            Changed.Raise(value);
        }
    }

    public Rect? Fill { get; set; }
    public Rect? Handle { get; set; }

    /// <summary>The value as a part of the range.</summary>
    public float Fraction => Mathx.InverseLerp(Min, Max, Value);

    /// <summary>The part of the track that the handle covers by its anchors.</summary>
    private protected virtual float HandleLength => 0;

    private Vector2 Along => Vertical ? Vector2.UnitY : Vector2.UnitX;

    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        if (pointer.Button != PointerButton.Left)
            return;
        dragging = pointer;
        FollowDrag();
    }

    public override void OnMove(MoveDirection direction)
    {
        // A move across the slider's own axis goes to the base, which moves the selection instead.
        if (!CanInteract || Vertical != direction is MoveDirection.Up or MoveDirection.Down)
            base.OnMove(direction);
        else
            Value += (WholeNumbers ? 1 : (Max - Min) / StepsOfKeys) * (direction is MoveDirection.Right or MoveDirection.Up ? 1 : -1);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        PlaceParts();
    }

    protected override void OnFrame() => FollowDrag();

    private void FollowDrag()
    {
        if (dragging?.Pressed != Object || !CanInteract)
        {
            dragging = null;
            return;
        }
        var track = ((Handle ?? Fill)?.Object.Parent ?? Object).Rect;
        var reached = track.Object.ToLocal(dragging.World) - track.Box.Min;
        var way = Mathx.InverseLerp(0, Vector2.Dot(track.Size, Along), Vector2.Dot(reached, Along));
        // The handle's middle follows the pointer: at a length of 0.2, the track from 0.1 to 0.9
        // spans the whole range.
        Value = Mathx.Lerp(Min, Max, Mathx.InverseLerp(HandleLength / 2, 1 - HandleLength / 2, way));
    }

    private void ChangeRange(ref float end, float value)
    {
        end = value;
        // Clamps the old value to the new range. If it stays, the setter returns early, yet 5 of
        // 10 has become 5 of 20, so the parts are placed again.
        Value = Value;
        PlaceParts();
    }

    private protected void PlaceParts()
    {
        // At a fraction of 0.5 and a length of 0.2, the handle spans 0.4 to 0.6 and the fill ends
        // at 0.4.
        var (reached, across) = (Along * Fraction * (1 - HandleLength), Vector2.One - Along);
        Fill?.Anchors = new(Fill.Anchors.Min * across, Fill.Anchors.Max * across + reached);
        Handle?.Anchors = new(Handle.Anchors.Min * across + reached, Handle.Anchors.Max * across + reached + Along * HandleLength);
    }
}
