using System.Buffers.Binary;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// How the built content stores its pictures. Painted art takes less room than as PNG, and is unpacked several times as fast.
/// </summary>
/// <remarks>
/// A file is its mark, the width, the height, and a list of moves. Each move gives the next pixel or the next few, row by row from
/// the top, and its first byte says which move it is: the constants below are the lowest first byte of each. All numbers are
/// little-endian. A pixel is blue in its lowest byte, then green, red and alpha, which the others have been multiplied with.
/// </remarks>
public static class PackedPixels
{
    public const string Extension = ".pixels";

    /// <summary>One of the colours that came up lately, by its place among them.</summary>
    private const byte Known = 0;

    /// <summary>The last pixel, with red, green and blue changed by -2 to 1.</summary>
    private const byte Near = 0x40;

    /// <summary>The last pixel, with green changed by -32 to 31, and red and blue by -8 to 7 more than green.</summary>
    private const byte Further = 0x80;

    /// <summary>The last pixel again, so many times.</summary>
    private const byte Repeat = 0xC0;

    /// <summary>So many pixels as in the row above.</summary>
    private const byte Above = 0xDF;

    /// <summary>Blue, green and red follow.</summary>
    private const byte SameAlpha = 0xFE;

    /// <summary>Blue, green, red and alpha follow.</summary>
    private const byte Any = 0xFF;

    // So many lengths fit into the first byte of a run. Two more bytes follow where it is longer.
    private const int ShortRuns = 30;
    private const int LongestRun = ShortRuns + 1 + ushort.MaxValue;

    private const int LongestMove = 5;
    private const int KnownColors = 64;
    private const int HeadLength = 12;
    private const int LargestSide = 1 << 14;

    private static ReadOnlySpan<byte> Mark => "PIX1"u8;

    public static byte[] Pack(ReadOnlySpan<uint> pixels, int width)
    {
        var file = new List<byte>(pixels.Length);
        Span<byte> head = stackalloc byte[HeadLength];
        Mark.CopyTo(head);
        BinaryPrimitives.WriteInt32LittleEndian(head[4..], width);
        BinaryPrimitives.WriteInt32LittleEndian(head[8..], pixels.Length / width);
        file.AddRange(head);

        Span<uint> known = stackalloc uint[KnownColors];
        known.Clear();
        var last = 0u;
        for (var at = 0; at < pixels.Length; last = pixels[at - 1])
        {
            var repeats = pixels[at..].IndexOfAnyExcept(last) is >= 0 and var end ? end : pixels.Length - at;
            var above = at < width ? 0 : pixels.Slice(at, Math.Min(width, pixels.Length - at)).CommonPrefixLength(pixels[(at - width)..]);
            if (repeats > 0 || above > 0)
                at += AddRun(file, repeats >= above ? Repeat : Above, Math.Min(Math.Max(repeats, above), LongestRun));
            else
                AddPixel(file, pixels[at++], last, known);
        }
        // As long as the longest move, so that whoever reads need not look for the end within one.
        file.AddRange(new byte[LongestMove]);
        return [.. file];
    }

    /// <summary>Gives none when the file is damaged.</summary>
    internal static unsafe SKImage? Unpack(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeadLength || !file.StartsWith(Mark))
            return null;
        var (width, height) = (BinaryPrimitives.ReadInt32LittleEndian(file[4..]), BinaryPrimitives.ReadInt32LittleEndian(file[8..]));
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide)
            return null;
        using var bitmap = PixelMemory.NewBitmap(new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        if (!TryUnpack(file[HeadLength..], new((void*)bitmap.GetPixels(), width * height), width))
            return null;
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>False when the moves don't fill the picture.</summary>
    private static bool TryUnpack(ReadOnlySpan<byte> moves, Span<uint> pixels, int width)
    {
        Span<uint> known = stackalloc uint[KnownColors];
        known.Clear();
        var (from, at, last) = (0, 0, 0u);
        while (at < pixels.Length)
        {
            if (from > moves.Length - LongestMove)
                return false;
            var move = moves[from++];
            if (move is >= Repeat and < SameAlpha)
            {
                var isRepeat = move < Above;
                var length = move - (isRepeat ? Repeat : Above) + 1;
                if (length > ShortRuns)
                {
                    length += BinaryPrimitives.ReadUInt16LittleEndian(moves[from..]);
                    from += sizeof(ushort);
                }
                if (length > pixels.Length - at || (!isRepeat && at < width))
                    return false;
                if (isRepeat)
                    pixels.Slice(at, length).Fill(last);
                else
                    pixels.Slice(at - width, length).CopyTo(pixels[at..]);
                at += length;
                last = pixels[at - 1];
                continue;
            }

            if (move < Near)
            {
                last = pixels[at++] = known[move];
                continue;
            }
            if (move < Further)
            {
                last = Change(last, (move >> 4 & 3) - 2, (move >> 2 & 3) - 2, (move & 3) - 2);
            }
            else if (move < Repeat)
            {
                var (green, others) = ((move & 63) - 32, moves[from++]);
                last = Change(last, green + (others >> 4) - 8, green, green + (others & 15) - 8);
            }
            else
            {
                var color = BinaryPrimitives.ReadUInt32LittleEndian(moves[from..]);
                last = move == Any ? color : (last & 0xFF000000) | (color & 0xFFFFFF);
                from += move == Any ? 4 : 3;
            }
            known[PlaceOf(last)] = pixels[at++] = last;
        }
        return true;
    }

    private static int AddRun(List<byte> moves, byte move, int length)
    {
        moves.Add((byte)(move + Math.Min(length, ShortRuns + 1) - 1));
        if (length > ShortRuns)
            moves.AddRange((byte)(length - ShortRuns - 1), (byte)(length - ShortRuns - 1 >> 8));
        return length;
    }

    private static void AddPixel(List<byte> moves, uint pixel, uint last, Span<uint> known)
    {
        var place = PlaceOf(pixel);
        if (known[place] == pixel)
        {
            moves.Add((byte)(Known + place));
            return;
        }
        known[place] = pixel;
        var (blue, green, red, alpha) = ((byte)pixel, (byte)(pixel >> 8), (byte)(pixel >> 16), (byte)(pixel >> 24));
        var change = (Red: (sbyte)(red - (byte)(last >> 16)), Green: (sbyte)(green - (byte)(last >> 8)), Blue: (sbyte)(blue - (byte)last));
        var (redMore, blueMore) = (change.Red - change.Green, change.Blue - change.Green);
        if (alpha != last >> 24)
            moves.AddRange(Any, blue, green, red, alpha);
        else if (change is { Red: >= -2 and < 2, Green: >= -2 and < 2, Blue: >= -2 and < 2 })
            moves.Add((byte)(Near + (change.Red + 2 << 4) + (change.Green + 2 << 2) + change.Blue + 2));
        else if (change.Green is >= -32 and < 32 && redMore is >= -8 and < 8 && blueMore is >= -8 and < 8)
            moves.AddRange((byte)(Further + change.Green + 32), (byte)((redMore + 8 << 4) + blueMore + 8));
        else
            moves.AddRange(SameAlpha, blue, green, red);
    }

    private static int PlaceOf(uint color) => (int)(color * 0x9E3779B1 >> 26);

    private static uint Change(uint color, int red, int green, int blue) => (color & 0xFF000000)
        | (uint)(byte)((color >> 16) + red) << 16 | (uint)(byte)((color >> 8) + green) << 8 | (byte)(color + blue);
}
