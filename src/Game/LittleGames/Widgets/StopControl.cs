namespace Duskwharf;

/// <summary>
/// A control that stands at one of several marks. It goes to the mark that is clicked, one further by a click on itself or by a key, and
/// with a hand that pulls it. What is used of it is on the same object, and turns it.
/// </summary>
public abstract class StopControl : Component, IPointerDown, IPointerUp
{
    public int Stops = 4;

    /// <summary>What moves. It glides and does not jump.</summary>
    public required SceneObject Part;

    private const float Tremble = 10, Quickness = 18;

    private PointerInfo? hand;
    private Vector2 pressed;
    private int? meant;

    /// <summary>From 0, which is the leftmost.</summary>
    [NotData]
    public int Stop { get; set; }

    private bool IsPulled => hand is not null && Vector2.Distance(hand.Position, pressed) > Tremble;

    /// <summary>Puts it there at once.</summary>
    public void Set(int stop)
    {
        Stop = stop;
        Show(stop, share: 1);
    }

    /// <summary>To where the click means that is being answered. From the last stop, the next one is the first.</summary>
    public void Turn() => Stop = meant ?? (Stop + 1) % Stops;

    public void OnPointerDown(PointerInfo pointer) => (hand, pressed) = (pointer, pointer.Position);

    public void OnPointerUp(PointerInfo pointer)
    {
        var (wasPulled, place, stop) = (IsPulled, Object.ToLocal(pointer.World), StopUnder(pointer));

        // A click that is nearer to the middle than to any mark is on the control itself.
        (meant, hand) = (wasPulled || Vector2.Distance(PlaceOf(stop), place) <= place.Length() ? stop : null, null);

        // Whoever pulls may let go beside it. That is a click, too.
        if (wasPulled && Pointers.UnderMouse != Object)
            Pointers.Send(Object, UiEvent.PointerClick);
    }

    /// <summary>Where a mark is, seen from the middle.</summary>
    public abstract Vector2 PlaceOf(int stop);

    /// <param name="share">Of the way that is left.</param>
    protected abstract void Show(int stop, float share);

    protected override void OnFrame()
    {
        meant = null;
        Show(IsPulled ? StopUnder(hand!) : Stop, Math.Min(Clock.Step * Quickness, 1));
    }

    protected override void OnDeactivate() => hand = null;

    private int StopUnder(PointerInfo pointer) =>
        Object.ToLocal(pointer.World) is var place ? Enumerable.Range(0, Stops).MinBy(stop => Vector2.Distance(PlaceOf(stop), place)) : default;
}

/// <summary>A knob on a scale of numbered stops.</summary>
public sealed class StopDial : StopControl
{
    private const float StopAngle = 50, Radius = 57;

    // Kept here, because an object's own angle starts anew after a full turn.
    private float angle;

    public override Vector2 PlaceOf(int stop) => float.DegreesToRadians(AngleOf(stop)) is var way ? Radius * new Vector2(-MathF.Sin(way), MathF.Cos(way)) : default;

    protected override void Show(int stop, float share) => Part.LocalAngle = angle = Mathx.Lerp(angle, AngleOf(stop), share);

    private float AngleOf(int stop) => ((Stops - 1) / 2f - stop) * StopAngle;
}

/// <summary>A slider whose places lie side by side.</summary>
public sealed class StopSlider : StopControl
{
    /// <summary>From one place to the next.</summary>
    public float Step = 68;

    public override Vector2 PlaceOf(int stop) => new((stop - (Stops - 1) / 2f) * Step, 0);

    protected override void Show(int stop, float share) =>
        Part.LocalPosition = Part.LocalPosition with { X = Mathx.Lerp(Part.LocalPosition.X, PlaceOf(stop).X, share) };
}
