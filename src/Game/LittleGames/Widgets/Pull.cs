namespace Duskwharf;

/// <summary>
/// Lets a piece that moves by steps follow the mouse that pulls it, and catch up when that has let go. A press on a free place in line with
/// it sends it there.
/// </summary>
public sealed class Pull
{
    // The piece gives way early, which brings it ahead of the mouse. That alone must not call it back.
    private const float First = 0.25f, Further = 0.6f, Back = 1, Half = 0.5f;

    private Vector2? from;
    private Vector2 to, last;
    private bool isSent;

    /// <summary>It has led the piece somewhere, so it was more than a click.</summary>
    public bool HasMoved => last != Vector2.Zero;

    /// <summary>The piece has been taken there.</summary>
    public void Begin(Vector2 place) => (from, to, last, isSent) = (place, place, Vector2.Zero, false);

    /// <summary>The board has been pressed there: on the piece that is chosen, or where that should go.</summary>
    /// <param name="step">How far a step leads, across and up.</param>
    public void Begin(Vector2 place, Bounds piece, Vector2 step)
    {
        Begin(place);
        if (piece.Contains(place))
            return;
        var reach = Vector2.Max(piece.Size - step, Vector2.Zero) / 2;
        var nearest = piece.Center + Vector2.Clamp(place - piece.Center, -reach, reach);
        (from, isSent) = (nearest, true);
        if (Vector2.Abs((place - nearest) / step) is not { X: > Half, Y: > Half })
            return;
        from = null;
        PuzzleSounds.Wrong();
    }

    /// <summary>To be called in every frame, also while the piece is on its way.</summary>
    public void Follow(Vector2 pointer) => to = (Mouse.Held(0) || Mouse.Up(0)) && !isSent ? pointer : to;

    /// <summary>The way of the next step, as soon as the pointer is far enough ahead. Where that is barred, the piece goes round by another.</summary>
    /// <param name="step">How far a step leads, across and up.</param>
    /// <param name="isFree">Without one, every way is. What has led nowhere at all ends with the way that is barred, so that it can be refused.</param>
    public Direction? Next(Vector2 step, Func<Direction, bool>? isFree = null)
    {
        if (from is not { } start)
            return null;
        var ahead = (to - start) / step;
        Vector2 across = new(Math.Sign(ahead.X), 0), upright = new(0, Math.Sign(ahead.Y));
        Direction? barred = null;
        foreach (var way in Math.Abs(ahead.X) > Math.Abs(ahead.Y) ? (ReadOnlySpan<Vector2>)[across, upright] : [upright, across])
        {
            if (Vector2.Dot(ahead, way) < LeastFor(way) || way.ToDirection() is not { } direction)
                continue;
            if (isFree?.Invoke(direction) != false)
            {
                (from, last) = (start + way * step, way);
                return direction;
            }
            barred ??= direction;
        }
        if (Mouse.Held(0) && !isSent)
            return null;
        barred = HasMoved ? null : barred;
        (from, last) = (null, Vector2.Zero);
        return barred;
    }

    private float LeastFor(Vector2 way) => isSent ? Half : !HasMoved ? First : way == -last ? Back : Further;
}
