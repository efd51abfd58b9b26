namespace Engine2D;

/// <summary>Shows a sprite with its pivot at the object's place. A negative scale flips it.</summary>
public class SpriteRenderer : SortedDrawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>Repeats the sprite at its own size over <see cref="Size"/>, from the lower left corner, instead of stretching it.</summary>
    public bool Tiled { get; set; }

    /// <summary>Stretches only what lies inside the sprite's border, as an image on a canvas does.</summary>
    public bool Sliced { get; set; }

    /// <summary>Takes on <see cref="Scene.Ambient"/>.</summary>
    public bool Lit { get; set; }

    /// <summary>The drawn size in units, apart from the scale: the sprite's own until it is set.</summary>
    [CopiedByHand]
    public Vector2 Size
    {
        get => StretchedTo ?? Sprite?.Bounds.Size ?? Vector2.Zero;
        set => StretchedTo = value;
    }

    /// <summary>The upright box around the frame, in the world.</summary>
    public Bounds Bounds => Frame.Transformed(Object.LocalToWorld);

    /// <summary>The upright box around what is seen of the picture, in the world.</summary>
    public Bounds SeenBounds => (Sprite is null || Tiled || Sliced ? Frame : Frame.Part(Sprite.Silhouette.Box)).Transformed(Object.LocalToWorld);

    internal Bounds Frame => Bounds.AtPivot(Size, Sprite?.Pivot ?? new(0.5f));

    internal override Texture? Picture => Sprite?.Texture;

    private Vector2? StretchedTo { get; set; }

    internal override void Draw(Painter painter, float alpha)
    {
        if (Sprite is null)
            return;
        if (Tiled)
            painter.DrawTiles(Sprite, Frame, Sprite.Bounds.Size, Object.LocalToWorld, LitColor(alpha), MaterialIfAny);
        else if (Sliced && Sprite.Border != default)
            painter.DrawSliced(Sprite, Frame, Frame, Sprite.Bounds.Width / Sprite.NativeSize.X, Object.LocalToWorld, LitColor(alpha), MaterialIfAny);
        else
            painter.DrawSprite(Sprite, Frame, Object.LocalToWorld, LitColor(alpha), MaterialIfAny);
    }

    /// <summary>The box on the surface in which nothing behind this sprite can be seen.</summary>
    internal Bounds SolidArea(Matrix3x2 view, float alpha) =>
        Sprite is { SolidRows.Y: > 0 } sprite && !Tiled && !Sliced && Painter.LeavesSolid(LitColor(alpha), MaterialIfAny)
        && sprite.PixelsTo(Frame) * Object.LocalToWorld * view is { M12: 0, M21: 0 } toSurface
            ? new Bounds(sprite.Rect.Min.X, sprite.Rect.Min.Y + sprite.SolidRows.X, sprite.Rect.Width, sprite.SolidRows.Y - sprite.SolidRows.X)
                .Transformed(toSurface)
            : default;

    internal override void OnCopied(Component original)
    {
        base.OnCopied(original);
        StretchedTo = ((SpriteRenderer)original).StretchedTo;
    }

    private Color LitColor(float alpha) => Lit ? ShownColor(alpha) * Scene.Ambient : ShownColor(alpha);
}
