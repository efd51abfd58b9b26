namespace Duskwharf;

/// <summary>
/// The lid under a hand, which pulls it round. A place that is clicked comes to the ball, unless a wall stops it; and the ball rolls to
/// one that is beside it.
/// </summary>
public sealed class MazeLid : SteeredBoard
{
    private const float HandsQuickness = 2, Beside = 0.15f, Arrived = 0.1f;

    // The place that was pressed, as an angle on the lid, and the angle to which it is to come.
    private float taken;
    private float? goal;
    private int roll;

    /// <summary>In the ways of the arrows: across for the ball, and upright for the lid.</summary>
    public override Vector2 Way => new(roll, Left == 0 ? 0 : Math.Clamp(Left / (MazeGame.Degrees * Clock.Step), -HandsQuickness, HandsQuickness));

    private MazeMyPointer Ball => field ??= Led!.Need<MazeMyPointer>();

    private float Left => goal is { } angle ? MathF.IEEERemainder(angle - taken - Object.Angle, 360) : 0;

    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        (taken, goal) = (AngleOf(pointer.World) - Object.Angle, null);
    }

    public override void OnPointerUp(PointerInfo pointer)
    {
        var (ball, place) = (Led!.Position.XY, pointer.World);
        if (IsPulled)
            goal = null;
        else if (Math.Abs(place.Y - ball.Y) > Beside || place.X > Object.Position.X)
            goal = AngleOf(ball);
        else
            roll = Math.Abs(place.X - ball.X) > Beside ? Math.Sign(place.X - ball.X) : Ball.OpenWay;
        base.OnPointerUp(pointer);
    }

    protected override void OnFrame()
    {
        if (IsPulled)
            goal = AngleOf(Hand!.World);
        else if (Math.Abs(Left) < Arrived)
            goal = null;
        else if (Ball.IsStopped(Left))
            Refuse();
    }

    protected override void OnLateFrame() => roll = 0;

    private void Refuse()
    {
        goal = null;
        PuzzleSounds.Wrong();
    }

    private float AngleOf(Vector2 place) => place - Object.Position.XY is var way ? float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) : 0;
}
