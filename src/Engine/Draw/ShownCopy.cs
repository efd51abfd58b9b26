using SkiaSharp;

namespace Engine2D;

/// <summary>A large sprite at the very size at which it is shown, so that drawing it needs no filter.</summary>
internal sealed class ShownCopy : IPixels
{
    private const float LeastArea = 200 * 200;
    private const float MostArea = 4096 * 2048;

    // While a camera zooms the size changes in every frame, and the original serves.
    private const int DrawsUntilSettled = 10;

    private (SKImage? Image, Vector2 Size, int Version) kept;
    private Vector2 lastSize;
    private int drawsAtLastSize;

    public double LastDrawn { get; private set; }

    /// <summary>It may be of another size for a moment. None when the original is to be drawn.</summary>
    public static SKImage? Of(Sprite sprite, Matrix3x2 toSurface, Bounds shown) =>
        toSurface is { M11: > 0, M12: 0, M21: 0, M22: > 0 } && shown.Width * shown.Height is >= LeastArea and <= MostArea && sprite.Atlas is not null
            ? (sprite.ShownCopy ??= new()).At(sprite, Vector2.Round(sprite.Rect.Size * new Vector2(toSurface.M11, toSurface.M22)))
            : null;

    public void LetGo()
    {
        Graphics.Current.Release(kept.Image);
        kept = default;
    }

    private SKImage? At(Sprite sprite, Vector2 size)
    {
        LastDrawn = Clock.RealNow;
        drawsAtLastSize = size == lastSize ? drawsAtLastSize + 1 : 0;
        lastSize = size;
        var isCurrent = kept.Image is not null && kept.Version == sprite.Texture.Version;
        if (isCurrent && (kept.Size == size || !sprite.Texture.Prepare()))
            return kept.Image;
        if (isCurrent && drawsAtLastSize < DrawsUntilSettled)
            return null;

        var original = sprite.Texture.Image;
        if (original is null)
            return null;
        var graphics = Graphics.Current;
        var surface = graphics.NewSurface((int)size.X, (int)size.Y, this);
        using var replace = new SKPaint { BlendMode = SKBlendMode.Src };
        surface.Canvas.DrawImage(original, sprite.Rect.ToSkia(), SKRect.Create(size.X, size.Y), Skia.Smooth, replace);
        if (kept.Image is null)
            IdlePixels.Watch(this);
        graphics.Release(kept.Image);
        kept = (graphics.Hold(surface.Snapshot(), this), size, sprite.Texture.Version);
        graphics.Release(surface);
        if (sprite.Texture.HoldsOneSprite)
            sprite.Texture.LetGo();
        return kept.Image;
    }
}
