namespace Duskwharf;

/// <summary>
/// Four keys on the screen, for a puzzle that is steered. The bound directions do the same, and so does a press on the board: it leads
/// to where it is.
/// </summary>
public sealed class ArrowKeys : Component
{
    public required LittleGameVirtualButton Up, Down, Left, Right;
    public SteeredBoard? Board;

    // A calm press lasts nearly as long. Whoever holds on wants to go on.
    private const float CalmPress = 0.45f;

    private Direction? before;
    private float heldFor;

    /// <summary>Where the hand pushes, on the keys or on the board.</summary>
    public Vector2 Pushed => new Vector2(Sign(Right) - Sign(Left), Sign(Up) - Sign(Down)) + (Board?.Way ?? Vector2.Zero);

    /// <summary>Where they push. Ask once in every frame.</summary>
    public Vector2 Read() => Pushed + InputControl.ReadHeldInUI();

    /// <summary>For what moves by steps: one press is one step, and only one that is held goes on. Ask once in every frame.</summary>
    public Direction? ReadStep()
    {
        // The way to the hand may turn only because what it leads has moved.
        var way = Larger(Read());
        (var isNew, before) = (way != before && (before is null || Board is not { IsPressed: true }), way);
        heldFor = isNew ? 0 : heldFor + Clock.Step;
        return isNew || heldFor > CalmPress || Board is { IsPulled: true } ? way : null;
    }

    private static int Sign(LittleGameVirtualButton button) => button.IsPressed ? 1 : 0;

    private static Direction? Larger(Vector2 way) => (Math.Abs(way.X) > Math.Abs(way.Y) ? way with { Y = 0 } : way with { X = 0 }).ToDirection();
}

/// <summary>
/// A board on which something is steered. A press leads it there, and a hand that takes hold of its shape pulls it along. The board
/// itself needs a shape, too.
/// </summary>
public class SteeredBoard : Component, IPointerDown, IPointerUp
{
    /// <summary>What is steered. A puzzle with several boards says it as it opens one.</summary>
    public SceneObject? Led;

    /// <summary>So near to it, a hand leads nowhere.</summary>
    public float Reach = 0.3f;

    private const float Tremble = 0.15f;

    private Vector2 pressed, hold;

    /// <summary>From there to the hand, for as long as that is down.</summary>
    public virtual Vector2 Way => Hand is not null && Hand.World - hold - Led!.Position.XY is var way && way.Length() > Reach ? way : Vector2.Zero;

    public bool IsPressed => Hand is not null;

    /// <summary>The hand has moved since it came down.</summary>
    public bool IsPulled => Hand is not null && Vector2.Distance(Hand.World, pressed) > Tremble;

    protected PointerInfo? Hand { get; private set; }

    public virtual void OnPointerDown(PointerInfo pointer)
    {
        (Hand, pressed) = (pointer, pointer.World);
        hold = Led!.GetBelow<Shape>() is { } shape && shape.Contains(pressed) ? pressed - Led.Position.XY : Vector2.Zero;
    }

    public virtual void OnPointerUp(PointerInfo pointer) => Hand = null;

    protected override void OnDeactivate() => Hand = null;
}
