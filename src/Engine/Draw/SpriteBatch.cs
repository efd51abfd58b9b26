using SkiaSharp;

namespace Engine2D;

/// <summary>
/// Gathers neighbours from one texture into one call. Tints travel as the call's colours, which costs a quarter of a
/// colour filter for each sprite.
/// </summary>
internal sealed class SpriteBatch
{
    private const int Capacity = 1024;

    // The call takes whole arrays only, so there is a set for each power of two. Spare places hold sprites of no size.
    private readonly Arrays[] sized = [.. Enumerable.Range(0, int.Log2(Capacity) + 1).Select(power => new Arrays(1 << power))];
    private readonly Arrays gathered = new(Capacity);
    private readonly SKPaint paint = new();
    private (SKImage? Image, SKSamplingOptions Sampling, SKBlendMode Blend, Matrix3x2 Matrix) kind;
    private int count;

    public void Add(SKCanvas canvas, SKImage image, SKSamplingOptions sampling, SKBlendMode blend, Bounds pixels, Matrix3x2 toSurface, Color color)
    {
        // A batch can move, turn and scale evenly. A mirrored or stretched sprite needs the matrix of the canvas.
        var place = Matrix3x2.CreateTranslation(pixels.Min) * toSurface;
        var isEven = (Math.Abs(place.M11 - place.M22) + Math.Abs(place.M12 + place.M21)) * (pixels.Width + pixels.Height) < 0.5f;
        var wanted = (image, sampling, blend, isEven ? Matrix3x2.Identity : place);
        if (count == Capacity || kind != wanted)
            Flush(canvas);
        kind = wanted;
        gathered.Pixels[count] = pixels.ToSkia();
        gathered.Places[count] = isEven ? new(place.M11, place.M12, place.M31, place.M32) : SKRotationScaleMatrix.Identity;
        gathered.Colors[count++] = color.ToSkia();
    }

    public void Flush(SKCanvas canvas)
    {
        if (count == 0)
            return;
        var call = sized[int.Log2(2 * count - 1)];
        Array.Copy(gathered.Pixels, call.Pixels, count);
        Array.Copy(gathered.Places, call.Places, count);
        Array.Copy(gathered.Colors, call.Colors, count);
        call.Places.AsSpan(count).Clear();
        paint.BlendMode = kind.Blend;
        canvas.SetMatrix(kind.Matrix.ToSkia());
        canvas.DrawAtlas(kind.Image, call.Pixels, call.Places, call.Colors, SKBlendMode.Modulate, kind.Sampling, paint);
        (kind, count) = (default, 0);
    }

    private sealed class Arrays(int length)
    {
        public readonly SKRect[] Pixels = new SKRect[length];
        public readonly SKRotationScaleMatrix[] Places = new SKRotationScaleMatrix[length];
        public readonly SKColor[] Colors = new SKColor[length];
    }
}
