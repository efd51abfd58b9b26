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
