namespace Duskwharf;

/// <summary>Lets a piece that moves by steps follow the mouse that pulls it.</summary>
public sealed class Pull
{
    private const float Enough = 0.6f;

    private Vector2? from;

    /// <summary>The piece has been taken there.</summary>
    public void Begin(Vector2 place) => from = place;

    /// <summary>The way of the next step, as soon as the pointer is far enough ahead.</summary>
    /// <param name="step">How far a step leads, across and up.</param>
    public Direction? Next(Vector2 pointer, Vector2 step)
    {
        if (!Mouse.Held(0))
            from = null;
        if (from is not { } start)
            return null;
        var ahead = (pointer - start) / step;
        if (Math.Max(Math.Abs(ahead.X), Math.Abs(ahead.Y)) < Enough)
            return null;
        var way = Math.Abs(ahead.X) > Math.Abs(ahead.Y) ? new Vector2(Math.Sign(ahead.X), 0) : new Vector2(0, Math.Sign(ahead.Y));
        from += way * step;
        return way.ToDirection();
    }
}
