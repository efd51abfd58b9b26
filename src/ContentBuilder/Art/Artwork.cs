using System.Globalization;
using SkiaSharp;
using Svg.Skia;

namespace Duskwharf.Building;

/// <summary>One SVG file as pixels. Its viewBox is its frame, and the point 0,0 its pivot.</summary>
internal sealed class Artwork : IDisposable
{
    /// <summary>Pixels for each unit of the art: enough for the camera's closest view.</summary>
    private const float Resolution = 1.3f;

    private const int LargestSide = 8192;

    private const int AlphaShift = 24;

    private readonly SKBitmap whole;

    private Artwork(string name, Bounds frame, string? border, SKBitmap whole)
    {
        (Name, Frame, Border, this.whole) = (name, frame, border, whole);
        Kept = FindKept();
    }

    public string Name { get; }

    /// <summary>In the units of the file, y down.</summary>
    public Bounds Frame { get; }

    /// <summary>The file's "data-border": the rim that keeps its size when an image is stretched.</summary>
    public string? Border { get; }

    /// <summary>The pixels that are left when the empty margins are cut off.</summary>
    public SKRectI Kept { get; }

    /// <summary>Where those lie in the frame, in fractions from its lower left corner.</summary>
    public Bounds Filled => new(
        new Vector2(Kept.Left, whole.Height - Kept.Bottom) / new Vector2(whole.Width, whole.Height),
        new Vector2(Kept.Right, whole.Height - Kept.Top) / new Vector2(whole.Width, whole.Height));

    /// <exception cref="ContentException">The file cannot be drawn.</exception>
    public static Artwork Render(ArtFile file)
    {
        var root = Markup.Parse(file.Name, file.Bytes).Expect("svg");
        var frame = FrameOf(root);
        var pixels = Vector2.Max(Vector2.One, Vector2.Round(frame.Size * Resolution));
        using var svg = new SKSvg();
        SKPicture picture;
        try
        {
            picture = svg.Load(new MemoryStream(file.Bytes), null, file.Place) ?? throw new InvalidDataException("it is empty");
        }
        catch (Exception refused)
        {
            throw new ContentException(root.Problem("", $"cannot be drawn: {refused.Message}"));
        }
        var bitmap = new SKBitmap((int)pixels.X, (int)pixels.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(pixels.X / picture.CullRect.Width, pixels.Y / picture.CullRect.Height);
        canvas.DrawPicture(picture);
        return new Artwork(Path.GetFileNameWithoutExtension(file.Name), frame, root["data-border"], Softness.Shrink(bitmap));
    }

    /// <exception cref="ContentException">There is no usable viewBox.</exception>
    public static Bounds FrameOf(Markup svg) =>
        Values.Words((svg["viewBox"] ?? "").Replace(',', ' ')).Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)
            .ToArray() is [> float.MinValue and var x, > float.MinValue and var y, > 0 and var width, > 0 and var height]
        && Math.Max(width, height) * Resolution <= LargestSide
            ? new Bounds(x, y, width, height)
            : throw new ContentException(svg.Problem("viewBox", $"expected \"x y width height\", no larger than {(int)(LargestSide / Resolution)}"));

    /// <summary>The longest run of kept rows without any transparency: its first row and the one after its last.</summary>
    public (int From, int To) SolidRows()
    {
        var (best, from) = ((From: 0, To: 0), 0);
        for (var row = 0; row < Kept.Height; row++)
        {
            if (Row(Kept.Top + row)[Kept.Left..Kept.Right].ContainsAnyInRange(0u, 0xFEFFFFFF))
                from = row + 1;
            else if (row + 1 - from > best.To - best.From)
                best = (from, row + 1);
        }
        return best;
    }

    /// <summary>Around all pixels that are at least half as solid as the most solid one.</summary>
    public Silhouette Silhouette()
    {
        var most = 0u;
        for (var y = Kept.Top; y < Kept.Bottom; y++)
        {
            foreach (var pixel in Row(y)[Kept.Left..Kept.Right])
                most = Math.Max(most, pixel >> AlphaShift);
        }
        var (ends, least) = (new List<Vector2>(), Math.Max(1, (most + 1) / 2) << AlphaShift);
        for (var y = Kept.Top; y < Kept.Bottom; y++)
        {
            if (Row(y).IndexOfAnyInRange(least, uint.MaxValue) is not (>= 0 and var left))
                continue;
            var right = Row(y).LastIndexOfAnyInRange(least, uint.MaxValue) + 1;
            foreach (var x in (ReadOnlySpan<int>)[left, right])
                ends.AddRange(new(x, whole.Height - y), new(x, whole.Height - y - 1));
        }
        return Engine2D.Silhouette.Around(ends.ConvertAll(end => end / new Vector2(whole.Width, whole.Height)));
    }

    /// <summary>Repeats the outermost pixels once, so that filtering at the edge meets no neighbour and no gap.</summary>
    public void DrawAt(SKCanvas canvas, int x, int y)
    {
        using var image = SKImage.FromBitmap(whole);
        using var kept = image.Subset(Kept);
        using var shader = kept.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(x, y));
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
        canvas.DrawRect(x - 1, y - 1, Kept.Width + 2, Kept.Height + 2, paint);
    }

    public void Dispose() => whole.Dispose();

    // The alpha is the highest byte of a pixel, and a premultiplied pixel without alpha is 0.
    private ReadOnlySpan<uint> Row(int y) =>
        System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(whole.GetPixelSpan().Slice(y * whole.RowBytes, whole.Width * 4));

    private SKRectI FindKept()
    {
        var used = new SKRectI(whole.Width, whole.Height, 0, 0);
        for (var y = 0; y < whole.Height; y++)
        {
            if (Row(y).IndexOfAnyExcept(0u) is >= 0 and var left)
                used = new(Math.Min(used.Left, left), Math.Min(used.Top, y), Math.Max(used.Right, Row(y).LastIndexOfAnyExcept(0u) + 1), y + 1);
        }
        // One clear pixel stays around the picture, which smooths its edge when it is turned.
        return used.Width <= 0 ? SKRectI.Create(1, 1) : SKRectI.Intersect(SKRectI.Inflate(used, 1, 1), SKRectI.Create(whole.Width, whole.Height));
    }
}
