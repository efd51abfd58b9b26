namespace Engine2D;

/// <summary>The side from which a fill grows. The round ones start at the top.</summary>
public enum FillOrigin
{
    Left,
    Right,
    Bottom,
    Top,
    Clockwise,
    CounterClockwise,
}

/// <summary>A sprite stretched over the rectangle, or a plain box of colour. A sprite's border keeps its size.</summary>
public class Image : Graphic
{
    public Sprite? Sprite { get; set; }

    /// <summary>Shown in place of <see cref="Sprite"/> while it is set.</summary>
    [NotData]
    public Sprite? OverrideSprite { get; set; }

    /// <summary>How much of it is shown, from 0 to 1.</summary>
    public float Fill
    {
        get;
        set => field = Mathx.Clamp01(value);
    } = 1;

    public FillOrigin FillOrigin { get; set; }

    /// <summary>Repeats the sprite at its own size, from the lower left corner, instead of stretching it.</summary>
    public bool Tiled { get; set; }

    /// <summary>Fits the sprite into the rectangle instead of stretching it.</summary>
    public bool KeepAspect { get; set; }

    public Sprite? ShownSprite => OverrideSprite ?? Sprite;

    /// <summary>Where the picture lies, in the object's coordinates.</summary>
    private Bounds Frame => KeepAspect && ShownSprite?.NativeSize is { } size
        ? Bounds.AtPivot(size * Math.Min(Object.Rect.Box.Width / size.X, Object.Rect.Box.Height / size.Y), Object.Rect.Pivot)
        : Object.Rect.Box;

    internal override Texture? Picture => ShownSprite?.Texture;

    public void SetNativeSize()
    {
        if (ShownSprite is { } sprite)
            Object.Rect.Size = sprite.NativeSize;
    }

    /// <summary>A plain box through which nothing shines, over the whole screen.</summary>
    internal bool CoversScreen(float alpha) =>
        ShownSprite is null && Fill == 1 && Painter.LeavesSolid(ShownColor(alpha), MaterialIfAny) && Object.Angle == 0
        && Object.Rect.Bounds.Intersect(new(Vector2.Zero, Screen.Size)).Size == Screen.Size;

    // An image without a picture, or without a colour, stands for an area. The look of a moment doesn't count, or an edge could flicker under the pointer.
    public override bool Covers(Vector2 worldPoint) => base.Covers(worldPoint)
        && (Sprite is null || Tiled || Color.A == 0 || Sprite.Silhouette.Contains(PlaceOn(Sprite, Object.ToLocal(worldPoint) - Frame.Min)));

    internal override void Draw(Painter painter, float alpha)
    {
        var box = Frame;
        if (Fill == 0 || box.IsEmpty)
            return;
        var isRound = Fill < 1 && FillOrigin is FillOrigin.Clockwise or FillOrigin.CounterClockwise;
        if (isRound)
            painter.BeginWedge(box, Object.LocalToWorld, FillOrigin == FillOrigin.Clockwise ? -360 * Fill : 360 * Fill);
        DrawPart(painter, box, FilledPart(), ShownColor(alpha));
        if (isRound)
            painter.EndWedge();
    }

    // In fractions of its frame. The rim has kept its size.
    private Vector2 PlaceOn(Sprite sprite, Vector2 at)
    {
        var (box, own, rim) = (Frame.Size, sprite.NativeSize, sprite.Border);
        if (rim == default)
            return at / box;
        var measure = Math.Min(1, Math.Min(box.X / rim.Size.X, box.Y / rim.Size.Y));
        return new Vector2(Unstretched(at.X, box.X, own.X, rim.Left, rim.Right), Unstretched(at.Y, box.Y, own.Y, rim.Bottom, rim.Top)) / own;

        float Unstretched(float place, float length, float ownLength, float before, float after) =>
            place <= before * measure ? place / measure
            : place >= length - after * measure ? ownLength - (length - place) / measure
            : float.Lerp(before, ownLength - after, (place - before * measure) / (length - (before + after) * measure));
    }

    private Bounds? FilledPart() => Fill == 1 ? null : FillOrigin switch
    {
        FillOrigin.Left => new Bounds(0, 0, Fill, 1),
        FillOrigin.Right => new Bounds(1 - Fill, 0, Fill, 1),
        FillOrigin.Bottom => new Bounds(0, 0, 1, Fill),
        FillOrigin.Top => new Bounds(0, 1 - Fill, 1, Fill),
        _ => null,
    };

    private void DrawPart(Painter painter, Bounds box, Bounds? part, Color color)
    {
        var filled = box.Part(part ?? Sprite.Whole);
        if (ShownSprite is not { } sprite)
            painter.DrawBox(filled, Object.LocalToWorld, color, MaterialIfAny, box);
        else if (Tiled)
            painter.DrawTiles(sprite, filled, sprite.NativeSize, Object.LocalToWorld, color, MaterialIfAny);
        else if (sprite.Border == default)
            painter.DrawSprite(sprite, box, Object.LocalToWorld, color, MaterialIfAny, part);
        else
            painter.DrawSliced(sprite, box, filled, 1, Object.LocalToWorld, color, MaterialIfAny);
    }
}
