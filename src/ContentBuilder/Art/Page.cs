using System.Runtime.InteropServices;
using SkiaSharp;

namespace Duskwharf.Building;

/// <summary>One texture, with the artworks on it.</summary>
internal sealed class Page
{
    // Pages are decoded side by side, so that many small ones are on the screen sooner than a few large ones.
    private const int Side = 1024;
    private const int Gap = 2;

    /// <summary>In units of the art: a larger picture gets a texture of its own.</summary>
    private const int LargestShared = 512;

    private (int X, int Y, int Height) shelf;

    public List<(Artwork Artwork, SKRectI Place)> Placed { get; } = [];

    /// <summary>Fills shelves, the tallest artworks first.</summary>
    public static List<Page> Pack(IEnumerable<Artwork> artworks)
    {
        var pages = new List<Page>();
        Page? shared = null;
        foreach (var artwork in artworks.OrderByDescending(artwork => artwork.Kept.Height))
        {
            if (Math.Max(artwork.Frame.Width, artwork.Frame.Height) > LargestShared)
            {
                pages.Add(new Page { Placed = { (artwork, SKRectI.Create(artwork.Kept.Size)) } });
            }
            else if (shared?.TryPlace(artwork) != true)
            {
                pages.Add(shared = new Page());
                shared.TryPlace(artwork);
            }
        }
        return pages;
    }

    /// <summary>For the game.</summary>
    public byte[] ToPixels()
    {
        using var bitmap = Draw();
        return PackedPixels.Pack(MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()), bitmap.Width);
    }

    /// <summary>For players.</summary>
    public byte[] ToPng()
    {
        using var bitmap = Draw();
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private SKBitmap Draw()
    {
        var bitmap = new SKBitmap(Placed.Max(one => one.Place.Right), Placed.Max(one => one.Place.Bottom), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        foreach (var (artwork, place) in Placed)
            artwork.DrawAt(canvas, place.Left, place.Top);
        return bitmap;
    }

    private bool TryPlace(Artwork artwork)
    {
        var size = artwork.Kept.Size;
        if (shelf.X + size.Width > Side)
            shelf = (0, shelf.Y + shelf.Height + Gap, 0);
        if (shelf.Y + size.Height > Side)
            return false;
        Placed.Add((artwork, SKRectI.Create(shelf.X, shelf.Y, size.Width, size.Height)));
        shelf = (shelf.X + size.Width + Gap, shelf.Y, Math.Max(shelf.Height, size.Height));
        return true;
    }
}
