using SkiaSharp;

namespace Duskwharf.Building;

/// <summary>One texture, with the drawings on it.</summary>
internal sealed class Page
{
    private const int Side = 2048;
    private const int Gap = 2;

    /// <summary>In units of the art: a larger picture gets a texture of its own.</summary>
    private const int LargestShared = 1024;

    private (int X, int Y, int Height) shelf;

    public List<(Drawing Drawing, SKRectI Place)> Placed { get; } = [];

    /// <summary>Fills shelves, the tallest drawings first.</summary>
    public static List<Page> Pack(IEnumerable<Drawing> drawings)
    {
        var pages = new List<Page>();
        Page? shared = null;
        foreach (var drawing in drawings.OrderByDescending(drawing => drawing.Kept.Height))
        {
            if (Math.Max(drawing.Frame.Width, drawing.Frame.Height) > LargestShared)
            {
                pages.Add(new Page { Placed = { (drawing, SKRectI.Create(drawing.Kept.Size)) } });
            }
            else if (shared?.TryPlace(drawing) != true)
            {
                pages.Add(shared = new Page());
                shared.TryPlace(drawing);
            }
        }
        return pages;
    }

    public byte[] ToPng()
    {
        using var bitmap = new SKBitmap(Placed.Max(one => one.Place.Right), Placed.Max(one => one.Place.Bottom), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        foreach (var (drawing, place) in Placed)
            drawing.DrawAt(canvas, place.Left, place.Top);
        using var pixels = bitmap.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 3))!;
        return png.ToArray();
    }

    private bool TryPlace(Drawing drawing)
    {
        var size = drawing.Kept.Size;
        if (shelf.X + size.Width > Side)
            shelf = (0, shelf.Y + shelf.Height + Gap, 0);
        if (shelf.Y + size.Height > Side)
            return false;
        Placed.Add((drawing, SKRectI.Create(shelf.X, shelf.Y, size.Width, size.Height)));
        shelf = (shelf.X + size.Width + Gap, shelf.Y, Math.Max(shelf.Height, size.Height));
        return true;
    }
}
