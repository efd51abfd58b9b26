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

    internal override void Draw(Painter painter, float alpha)
    {
        var box = Object.Rect.Box;
        if (KeepAspect && ShownSprite?.NativeSize is { } size)
            box = Bounds.AtPivot(size * Math.Min(box.Width / size.X, box.Height / size.Y), Object.Rect.Pivot);
        if (Fill == 0 || box.IsEmpty)
            return;
        var isRound = Fill < 1 && FillOrigin is FillOrigin.Clockwise or FillOrigin.CounterClockwise;
        if (isRound)
            painter.BeginWedge(box, Object.LocalToWorld, FillOrigin == FillOrigin.Clockwise ? -360 * Fill : 360 * Fill);
        DrawPart(painter, box, FilledPart(), ShownColor(alpha));
        if (isRound)
            painter.EndWedge();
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
