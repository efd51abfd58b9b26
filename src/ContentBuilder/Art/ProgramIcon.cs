/*
 * Draws one SVG in eight sizes and joins the PNG images into an ICO file: a head, a table with one
 * entry for each image, then the images in the same order as their entries.
 */
using System.Buffers.Binary;
using SkiaSharp;
using Svg.Skia;

namespace Duskwharf.Building;

/// <summary>The picture of the program on a desktop, in the sizes and the kind of file that Windows asks for.</summary>
internal static class ProgramIcon
{
    private const int HeadLength = 6;
    private const int EntryLength = 16;
    /// <summary>
    /// An entry has one byte for the side, so 256 is the largest that fits.
    /// </summary>
    private static readonly int[] sides = [16, 20, 24, 32, 48, 64, 128, 256];

    public static byte[] Draw(string svgFile)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(svgFile)!;
        var images = Array.ConvertAll(sides, side => Draw(picture, side));
        var icon = new byte[HeadLength + sides.Length * EntryLength];
        // Type 1 marks the file as an icon.
        icon[2] = 1;
        icon[4] = (byte)sides.Length;
        // Images start right after the table, at 6 + 8 * 16 = 134, and each moves the next one on
        // by its length.
        var place = icon.Length;
        foreach (var (number, image) in images.Index())
        {
            // A side of 256 counts as 0.
            var entry = icon.AsSpan(HeadLength + number * EntryLength, EntryLength);
            entry[0] = entry[1] = (byte)sides[number];
            entry[4] = 1;
            entry[6] = 32;
            BinaryPrimitives.WriteInt32LittleEndian(entry[8..], image.Length);
            BinaryPrimitives.WriteInt32LittleEndian(entry[12..], place);
            place += image.Length;
        }
        return [.. icon, .. images.SelectMany(static image => image)];
    }

    private static byte[] Draw(SKPicture picture, int side)
    {
        using var bitmap = new SKBitmap(side, side);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        // Scaled by the width alone, so only a square picture fills the icon exactly.
        canvas.Scale(side / picture.CullRect.Width);
        canvas.DrawPicture(picture);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
