using SkiaSharp;

namespace Engine2D;

public enum Filter
{
    Smooth,
    Point,
}

/// <summary>A texture that cameras and screen effects draw into.</summary>
public sealed class RenderTarget(int width, int height, Filter filter = Filter.Smooth) : Texture("", null)
{
    private SKSurface? onCard;
    private BandedSurface? inMemory;
    private SKImage? snapshot;
    private RenderTarget? coarse;

    /// <summary>Cameras draw into it without smoothing either. Pixel art that lies between its pixels would blur.</summary>
    public bool TakesHardPixels { get; init; }

    public override int Width => width;
    public override int Height => height;

    internal Bounds Area => new(0, 0, width, height);

    /// <summary>Its cameras have yet to draw what they see now, which they do once somebody looks.</summary>
    internal bool IsBehind
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    }

    internal override SKSamplingOptions Sampling => filter == Filter.Point ? Skia.Hard : Skia.Smooth;
    /// <summary>A camera that sees its own target finds there what was on it before.</summary>
    internal override SKImage Image
    {
        get
        {
            if (IsBehind)
                Renderer.Film(this);
            if (inMemory is { HasNews: true })
                DropSnapshot();
            return snapshot ??= Graphics.Current.Hold(Snapshot(), this);
        }
    }

    /// <summary>Replaces the picture by another one, stretched to fit and drawn through a material if there is one.</summary>
    public void Fill(Texture source, Material? material = null)
    {
        using var painter = Painter.Begin(BeginAnew(), Area);
        painter.DrawSprite(Sprite.From(source), Screen.Whole, Matrix3x2.Identity, Color.White, material);
    }

    /// <summary>
    /// Draws over the picture what a material makes of another. The material's program colours one pixel in 64, which even
    /// the processor can do in each frame, so what it gives should be soft.
    /// </summary>
    public void Overlay(Texture source, Material material)
    {
        const int Coarseness = 8;
        coarse ??= new(width / Coarseness + 1, height / Coarseness + 1);
        coarse.Fill(source, material);
        using var painter = Painter.Begin(BeginDrawing(), Area);
        painter.DrawSprite(Sprite.From(coarse), Screen.Whole, Matrix3x2.Identity, Color.White, null);
    }

    public SKBitmap ToBitmap()
    {
        if (onCard is not null)
            return onCard.ReadBack(Area);
        var bitmap = PixelMemory.NewBitmap(new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Image.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return bitmap;
    }

    /// <summary>The picture as it is now, without its alpha. The caller frees it.</summary>
    public Texture ToTexture()
    {
        using var bitmap = ToBitmap();
        var image = SKImage.FromPixelCopy(bitmap.Info.WithAlphaType(SKAlphaType.Opaque), bitmap.GetPixels());
        return new Texture("", () => image);
    }

    public override byte[] ToPng()
    {
        using var bitmap = ToBitmap();
        using var image = SKImage.FromBitmap(bitmap);
        return image.ToPng();
    }

    public override void Free()
    {
        DropSnapshot();
        Graphics.Current.Release(onCard);
        inMemory?.Dispose();
        coarse?.Free();
        (onCard, inMemory, coarse) = (null, null, null);
    }

    /// <summary>Smears the picture. Only small ones are worth it.</summary>
    internal void Soften(float pixels)
    {
        using var blur = SKImageFilter.CreateBlur(pixels, pixels, SKShaderTileMode.Clamp, null);
        using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src };
        using var sharp = Snapshot();
        var canvas = BeginDrawing();
        canvas.ResetMatrix();
        canvas.DrawImage(sharp, 0, 0, Skia.Hard, paint);
    }

    internal SKCanvas BeginDrawing()
    {
        DropSnapshot();
        if (Graphics.Current.IsSoftware)
            return (inMemory ??= new(new(width, height))).Record();
        return (onCard ??= Graphics.Current.NewSurface(width, height, this)).Canvas;
    }

    /// <summary>Begins with an empty picture.</summary>
    internal SKCanvas BeginAnew()
    {
        inMemory?.RecordAnew();
        var canvas = BeginDrawing();
        canvas.Clear();
        return canvas;
    }

    private SKImage Snapshot()
    {
        if (onCard is null && inMemory is null)
            BeginDrawing().Clear();
        return onCard?.Snapshot() ?? inMemory!.Picture();
    }

    private void DropSnapshot()
    {
        Graphics.Current.Release(snapshot);
        snapshot = null;
        Version++;
    }
}
