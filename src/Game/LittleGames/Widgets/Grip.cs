namespace Duskwharf;

/// <summary>
/// On a part that keys of the strip move: the hand on it presses the same keys. It pulls or turns the part, or clicks it on the side to
/// which that is to go. What is drawn of the part needs a shape.
/// </summary>
public class Grip : Component, IPointerDown
{
    /// <summary>By how much a key turns it; to the right is clockwise. With 0 it is pushed, and one pull is one push.</summary>
    public float Degrees;

    /// <summary>The key for each way; the same one, where it only goes one way.</summary>
    public MouseOperKeyMap Left = MouseOperKeyMap.AxisLeft, Right = MouseOperKeyMap.AxisRight, Up = MouseOperKeyMap.AxisUp, Down = MouseOperKeyMap.AxisDown;

    // Pixels. Whoever moves less has clicked.
    private const float Push = 100, Tremble = 6;

    private readonly Pull pull = new();
    private PointerInfo? hand;
    private Vector2 middle, taken, place;
    private float turned;

    /// <summary>Where the hand came down, in the space of the part.</summary>
    protected Vector2 Pressed { get; private set; }

    /// <summary>That of the nearest thing around it that has one.</summary>
    protected virtual LittleGameMouseOperView? Strip => field ??= StripFor(Object);

    private Vector2 Pulled => Degrees > 0 ? new(turned, 0) : place - taken;

    public void OnPointerDown(PointerInfo pointer)
    {
        (hand, taken, place, turned) = (pointer, pointer.Position, pointer.Position, 0);
        Pressed = pointer.World;
        middle = pointer.Camera?.ToScreen(Object.Position) ?? Object.Position.XY;
        pull.Begin(Vector2.Zero);
    }

    /// <summary>The strip takes presses.</summary>
    protected virtual void Press(LittleGameMouseOperView strip, Direction way) => strip.OnButtonClicked(way switch
    {
        Direction.Left => Left,
        Direction.Right => Right,
        Direction.Up => Up,
        _ => Down,
    });

    /// <inheritdoc cref="Press"/>
    protected virtual void Click(LittleGameMouseOperView strip)
    {
        var side = taken - middle;
        Press(strip, WayOf(Degrees == 0 ? side : side with { Y = 0 }));
    }

    protected override void OnFrame()
    {
        if (hand is null)
            return;
        if (Mouse.Held(0))
            Follow(hand.Position);
        if (Strip is not { IsLoseControl: false } strip)
            return;
        var hasMoved = pull.HasMoved;
        if (pull.Next(new(Degrees > 0 ? Degrees : Push)) is { } way)
        {
            hand = Degrees > 0 ? hand : null;
            Press(strip, way);
        }
        else if (!Mouse.Held(0))
        {
            hand = null;
            if (!hasMoved)
                EndShortPull(strip);
        }
    }

    protected override void OnDeactivate() => hand = null;

    private static LittleGameMouseOperView? StripFor(SceneObject? part) =>
        part is null ? null : part.GetBelow<LittleGameMouseOperView>(inactiveToo: true) ?? StripFor(part.Parent);

    private static float AngleOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));

    private static Direction WayOf(Vector2 way) =>
        Math.Abs(way.X) >= Math.Abs(way.Y) ? way.X < 0 ? Direction.Left : Direction.Right : way.Y < 0 ? Direction.Down : Direction.Up;

    private void Follow(Vector2 now)
    {
        turned += MathF.IEEERemainder(AngleOf(place - middle) - AngleOf(now - middle), 360);
        place = now;
        pull.Follow(Pulled);
    }

    private void EndShortPull(LittleGameMouseOperView strip)
    {
        if (Vector2.Distance(place, taken) > Tremble)
            Press(strip, WayOf(Pulled));
        else
            Click(strip);
    }
}
