using SkiaSharp;

namespace Engine2D;

/// <summary>What lies on this object or below it is seen only where the mask is, or with <see cref="Outside"/> where it is not.</summary>
public abstract class CutMask : Component
{
    private static readonly SKPaint keep = new() { BlendMode = SKBlendMode.DstIn };
    private static readonly SKPaint takeAway = new() { BlendMode = SKBlendMode.DstOut };

    /// <summary>Cuts by its alpha, so its edge may be soft. With none, the whole frame counts.</summary>
    public Sprite? Sprite { get; set; }

    public bool Outside { get; set; }

    /// <summary>The mask that cuts this one too.</summary>
    internal CutMask? Above { get; set; }

    /// <summary>In the object's own coordinates.</summary>
    internal abstract Bounds Frame { get; }

    /// <summary>Then the clip, which costs nothing, does all of it.</summary>
    internal bool IsUprightBox => Sprite is null && !Outside && Object.LocalToWorld is { M12: 0, M21: 0 };

    internal Bounds WorldBounds => Frame.Transformed(Object.LocalToWorld);

    /// <summary>Everything drawn until <see cref="End"/> is cut.</summary>
    internal void Begin(SKCanvas canvas, Matrix3x2 view)
    {
        Above?.Begin(canvas, view);
        canvas.Save();
        canvas.SetMatrix((Object.LocalToWorld * view).ToSkia());
        if (Sprite is null)
            canvas.ClipRect(Frame.ToSkia(), Outside ? SKClipOperation.Difference : SKClipOperation.Intersect, antialias: true);
        else if (!Outside)
            canvas.ClipRect(Frame.Part(Sprite.Filled).ToSkia(), antialias: true);
        canvas.ResetMatrix();
        if (Sprite is not null)
            canvas.SaveLayer();
    }

    internal void End(SKCanvas canvas, Matrix3x2 view)
    {
        if (Sprite is { Texture.Image: { } image } sprite)
        {
            canvas.SetMatrix((sprite.PixelsTo(Frame) * Object.LocalToWorld * view).ToSkia());
            canvas.DrawImage(image, sprite.Rect.ToSkia(), sprite.Rect.ToSkia(), sprite.Texture.Sampling, Outside ? takeAway : keep);
        }
        if (Sprite is not null)
            canvas.Restore();
        canvas.Restore();
        Above?.End(canvas, view);
    }
}

/// <summary>Cuts sprites. It is placed and sized like a sprite.</summary>
public sealed class SpriteMask : CutMask
{
    /// <summary>In units: that of the sprite until it is set.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The point of the mask that stays where the object is while it grows, from 0 to 1. That of the sprite until it is set.</summary>
    public Vector2? Pivot { get; set; }

    internal override Bounds Frame => Bounds.AtPivot(Size ?? Sprite?.Bounds.Size ?? Vector2.One, Pivot ?? Sprite?.Pivot ?? new(0.5f));
}
