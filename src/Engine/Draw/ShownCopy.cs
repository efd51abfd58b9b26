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
    private Task<SKImage>? making;
    private Vector2 lastSize;
    private int drawsAtLastSize;

    public double LastDrawn { get; private set; }

    public bool IsMade => kept.Image is not null;

    /// <summary>It may be of another size for a moment. None when the original is to be drawn.</summary>
    public static SKImage? Of(Sprite sprite, Matrix3x2 toSurface, Bounds shown) =>
        toSurface is { M11: > 0, M12: 0, M21: 0, M22: > 0 } && shown.Width * shown.Height is >= LeastArea and <= MostArea && sprite.Atlas is not null
            ? (sprite.ShownCopy ??= new()).At(sprite, Vector2.Round(sprite.Rect.Size * new Vector2(toSurface.M11, toSurface.M22)))
            : null;

    public void LetGo()
    {
        Graphics.Current.Release(kept.Image);
        (kept, making) = (default, null);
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

        if (making is null && sprite.Texture.Image is { } original)
            making = Make(original, sprite, size);
        if (making is not { IsCompleted: true })
            return null;

        var graphics = Graphics.Current;
        if (kept.Image is null)
            IdlePixels.Watch(this);
        graphics.Release(kept.Image);
        kept = (graphics.Hold(making.Result, this), new(making.Result.Width, making.Result.Height), sprite.Texture.Version);
        making = null;
        if (sprite.Texture.HoldsOneSprite)
            sprite.Texture.LetGo();
        return kept.Image;
    }

    /// <summary>In a window, a worker does it. The original is drawn meanwhile, which is slower but holds nobody up.</summary>
    private static Task<SKImage> Make(SKImage original, Sprite sprite, Vector2 size)
    {
        // The recorded command keeps the original's pixels, whatever becomes of its texture.
        using var recorder = new SKPictureRecorder();
        using var replace = new SKPaint { BlendMode = SKBlendMode.Src };
        var whole = SKRect.Create(size.X, size.Y);
        recorder.BeginRecording(whole).DrawImage(original, sprite.Rect.ToSkia(), whole, Skia.Smooth, replace);
        var command = recorder.EndRecording();

        // Pixels that are known to be solid are copied and not blended.
        var alpha = sprite.SolidRows == new Vector2(0, sprite.Rect.Height) ? SKAlphaType.Opaque : SKAlphaType.Premul;
        return World.Current.Host.HasWindow ? Task.Run(Draw) : Task.FromResult(Draw());

        SKImage Draw()
        {
            using (command)
            {
                using var copy = PixelMemory.NewBitmap(new((int)size.X, (int)size.Y, SKImageInfo.PlatformColorType, alpha));
                using (var canvas = new SKCanvas(copy))
                {
                    canvas.Clear();
                    canvas.DrawPicture(command);
                }
                copy.SetImmutable();
                return SKImage.FromBitmap(copy);
            }
        }
    }
}
