namespace Duskwharf;

public enum Direction
{
    Up,
    Right,
    Down,
    Left,
}

/// <summary>A place on a board of columns and rows. Rows grow downwards.</summary>
public readonly record struct AccessBoxPosition(int X, int Y)
{
    public static readonly AccessBoxPosition Up = new(0, -1), Right = new(1, 0), Down = new(0, 1), Left = new(-1, 0);

    public static AccessBoxPosition operator +(AccessBoxPosition a, AccessBoxPosition b) => new(a.X + b.X, a.Y + b.Y);

    public static AccessBoxPosition Step(Direction direction) => direction switch
    {
        Direction.Up => Up,
        Direction.Right => Right,
        Direction.Down => Down,
        _ => Left,
    };
}

public static class DirectionExtensions
{
    /// <summary>That many quarter turns clockwise.</summary>
    public static Direction Clockwise(this Direction direction, int quarters) => (Direction)(((int)direction + quarters) % 4);

    /// <summary>As seen when a thing that stands upright has been turned anticlockwise by an angle.</summary>
    public static Direction TurnedBy(this Direction direction, float angle) => direction.Clockwise((4 - (int)MathF.Round(angle / 90) % 4) % 4);

    /// <summary>How far something that points up is turned to point there, in degrees.</summary>
    public static float ToAngle(this Direction direction) => (4 - (int)direction) % 4 * 90;

    public static Vector2 ToVector(this Direction direction) => direction switch
    {
        Direction.Up => Vector2.UnitY,
        Direction.Right => Vector2.UnitX,
        Direction.Down => -Vector2.UnitY,
        _ => -Vector2.UnitX,
    };

    /// <summary>Where keys or stick push. None while they rest.</summary>
    public static Direction? ToDirection(this Vector2 axis) => axis switch
    {
        { Y: > Menus.Push } => Direction.Up,
        { X: > Menus.Push } => Direction.Right,
        { Y: < -Menus.Push } => Direction.Down,
        { X: < -Menus.Push } => Direction.Left,
        _ => null,
    };
}
