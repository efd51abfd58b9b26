namespace Duskwharf;

/// <summary>Lets a piece that moves by steps follow the mouse that pulls it, and catch up when that has let go.</summary>
public sealed class Pull
{
    // The piece gives way early, which brings it ahead of the mouse. That alone must not call it back.
    private const float First = 0.25f, Further = 0.6f, Back = 1;

    private Vector2? from;
    private Vector2 to, last;

    /// <summary>It has led the piece somewhere, so it was more than a click.</summary>
    public bool HasMoved => last != Vector2.Zero;

    /// <summary>The piece has been taken there.</summary>
    public void Begin(Vector2 place) => (from, to, last) = (place, place, Vector2.Zero);

    /// <summary>To be called in every frame, also while the piece is on its way.</summary>
    public void Follow(Vector2 pointer) => to = Mouse.Held(0) ? pointer : to;

    /// <summary>The way of the next step, as soon as the pointer is far enough ahead.</summary>
    /// <param name="step">How far a step leads, across and up.</param>
    public Direction? Next(Vector2 step)
    {
        if (from is not { } start)
            return null;
        var ahead = (to - start) / step;
        var way = Math.Abs(ahead.X) > Math.Abs(ahead.Y) ? new Vector2(Math.Sign(ahead.X), 0) : new Vector2(0, Math.Sign(ahead.Y));
        if (Vector2.Dot(ahead, way) < (!HasMoved ? First : way == -last ? Back : Further))
        {
            if (!Mouse.Held(0))
                (from, last) = (null, Vector2.Zero);
            return null;
        }
        (from, last) = (start + way * step, way);
        return way.ToDirection();
    }
}
