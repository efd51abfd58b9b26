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
    private SKSurface? surface;
    private SKImage? snapshot;

    public override int Width => width;
    public override int Height => height;

    internal Bounds Area => new(0, 0, width, height);
    internal override SKSamplingOptions Sampling => filter == Filter.Point ? Skia.Hard : Skia.Smooth;
    internal override SKImage Image => snapshot ??= Graphics.Current.Hold(Surface.Snapshot(), this);

    private SKSurface Surface => surface ??= Graphics.Current.NewSurface(width, height, this);

    /// <summary>Replaces the picture by another one, stretched to fit and drawn through a material if there is one.</summary>
    public void Fill(Texture source, Material? material = null)
    {
        var canvas = BeginDrawing();
        canvas.Clear();
        using var painter = Painter.Begin(canvas, Area);
        painter.DrawSprite(Sprite.From(source), Screen.Whole, Matrix3x2.Identity, Color.White, material);
    }

    public SKBitmap ToBitmap() => Surface.ReadBack(Area);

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
        Graphics.Current.Release(surface);
        surface = null;
    }

    /// <summary>Smears the picture. Only small ones are worth it.</summary>
    internal void Soften(float pixels)
    {
        using var blur = SKImageFilter.CreateBlur(pixels, pixels, SKShaderTileMode.Clamp, null);
        using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src };
        using var sharp = Surface.Snapshot();
        var canvas = BeginDrawing();
        canvas.ResetMatrix();
        canvas.DrawImage(sharp, 0, 0, Skia.Hard, paint);
    }

    internal SKCanvas BeginDrawing()
    {
        DropSnapshot();
        return Surface.Canvas;
    }

    private void DropSnapshot()
    {
        Graphics.Current.Release(snapshot);
        snapshot = null;
        Version++;
    }
}
