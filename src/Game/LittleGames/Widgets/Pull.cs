namespace Duskwharf;

/// <summary>Lets a piece that moves by steps follow the mouse that pulls it, and catch up when that has let go.</summary>
public sealed class Pull
{
    private const float Enough = 0.6f;

    private Vector2? from;
    private Vector2 to;

    /// <summary>The piece has been taken there.</summary>
    public void Begin(Vector2 place) => (from, to) = (place, place);

    /// <summary>To be called in every frame, also while the piece is on its way.</summary>
    public void Follow(Vector2 pointer) => to = Mouse.Held(0) ? pointer : to;

    /// <summary>The way of the next step, as soon as the pointer is far enough ahead.</summary>
    /// <param name="step">How far a step leads, across and up.</param>
    public Direction? Next(Vector2 step)
    {
        if (from is not { } start)
            return null;
        var ahead = (to - start) / step;
        if (Math.Max(Math.Abs(ahead.X), Math.Abs(ahead.Y)) < Enough)
        {
            from = Mouse.Held(0) ? start : null;
            return null;
        }
        var way = Math.Abs(ahead.X) > Math.Abs(ahead.Y) ? new Vector2(Math.Sign(ahead.X), 0) : new Vector2(0, Math.Sign(ahead.Y));
        from = start + way * step;
        return way.ToDirection();
    }
}
