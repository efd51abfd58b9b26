using SkiaSharp;

namespace Engine2D;

/// <summary>The engine's values in the drawing library's terms.</summary>
internal static class Skia
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    public static readonly SKSamplingOptions Hard = new(SKFilterMode.Nearest);

    public static SKColor ToSkia(this Color color) =>
        new(Color.ToByte(color.R), Color.ToByte(color.G), Color.ToByte(color.B), Color.ToByte(color.A));

    public static SKRect ToSkia(this Bounds box) => new(box.Min.X, box.Min.Y, box.Max.X, box.Max.Y);

    public static SKMatrix ToSkia(this Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    // Modulate gives the same picture as Multiply over an opaque scene, at a third of the cost.
    public static SKBlendMode ToSkia(this Blend blend) => blend switch
    {
        Blend.Add => SKBlendMode.Plus,
        Blend.Multiply => SKBlendMode.Modulate,
        _ => SKBlendMode.SrcOver,
    };

    public static SKBitmap ReadBack(this SKSurface surface, Bounds area)
    {
        var bitmap = PixelMemory.NewBitmap(new((int)area.Width, (int)area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, (int)area.Min.X, (int)area.Min.Y);
        return bitmap;
    }

    public static byte[] ToPng(this SKImage image)
    {
        // Every save encodes a picture between two frames. The default settings take four times as long.
        using var pixels = image.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1));
        return png?.ToArray() ?? [];
    }
    /// <summary>Takes its time: a part of the picture, made small without jagged edges.</summary>
    public static byte[] ToPng(this SKImage image, Bounds part, int width, int height)
    {
        using var whole = image.ToRasterImage(ensurePixelData: true);
        using var small = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        small.Canvas.DrawImage(whole, part.ToSkia(), SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        using var picture = small.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, quality: 100);
        return png?.ToArray() ?? [];
    }
}
