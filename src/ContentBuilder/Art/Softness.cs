using SkiaSharp;

namespace Duskwharf.Building;

/// <summary>
/// Lights, fog and gradients hold no detail. Stored small and enlarged by the game they look the same, at a sixteenth of
/// the memory or less.
/// </summary>
internal static class Softness
{
    private const int MostTimes = 8;

    /// <summary>Smaller pictures are not worth it.</summary>
    private const int LeastPixels = 128 * 128;

    /// <summary>How far off a value may be, of 255: any at all, all but one in a thousand, and on average.</summary>
    private const int WorstError = 30;
    private const int CommonError = 12;
    private const double MeanError = 0.5;

    /// <summary>Gives the smallest picture that looks like this one, which may be itself. Frees the other.</summary>
    public static SKBitmap Shrink(SKBitmap picture)
    {
        var best = picture;
        for (var times = 2; times <= MostTimes && picture.Width * picture.Height >= LeastPixels; times *= 2)
        {
            var size = picture.Info.WithSize((picture.Width + times - 1) / times, (picture.Height + times - 1) / times);
            var smaller = picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
            if (!LooksLike(picture, smaller))
            {
                smaller.Dispose();
                break;
            }
            if (best != picture)
                best.Dispose();
            best = smaller;
        }
        if (best != picture)
            picture.Dispose();
        return best;
    }

    private static bool LooksLike(SKBitmap picture, SKBitmap smaller)
    {
        using var enlarged = smaller.Resize(picture.Info, new SKSamplingOptions(SKFilterMode.Linear));
        ReadOnlySpan<byte> wanted = picture.GetPixelSpan(), found = enlarged.GetPixelSpan();
        var (sum, visible) = (0L, 0);
        for (var i = 0; i < wanted.Length; i++)
        {
            var error = Math.Abs(wanted[i] - found[i]);
            if (error > WorstError)
                return false;
            sum += error;
            visible += error > CommonError ? 1 : 0;
        }
        return sum <= MeanError * wanted.Length && visible <= wanted.Length / 1000;
    }
}
