/*
 * Checks that PackedPixels gives back what it packed and copes with damaged data. Both tests pack
 * the same made-up picture; one unpacks it whole, the other cuts it short or overwrites bytes.
 * Unpack answers null for data it cannot read, and its image belongs to the caller.
 */
using System.Runtime.InteropServices;

namespace Engine2D.Tests;

public sealed class PackedPixelsTests
{
    private const int Width = 100;

    [Fact]
    public void EveryPixelComesBack()
    {
        var pixels = Picture();
        // Pack is told only the width; the height follows from the number of pixels, here 74500 /
        // 100 = 745.
        using var image = PackedPixels.Unpack(PackedPixels.Pack(pixels, Width))!;
        using var found = image.PeekPixels();
        Assert.Equal((Width, pixels.Length / Width), (image.Width, image.Height));
        Assert.Equal(pixels, MemoryMarshal.Cast<byte, uint>(found.GetPixelSpan()));
    }

    [Fact]
    public void ADamagedFileGivesNothingOrOtherPixelsButNeverFails()
    {
        var file = PackedPixels.Pack(Picture(), Width);
        // A file cut short must give null at each length tried, the empty one included.
        for (var length = 0; length < file.Length - 1; length += 97)
            Assert.Null(PackedPixels.Unpack(file.AsSpan(0, length)));
        var luck = new Random(1);
        for (var i = 0; i < 500; i++)
        {
            var damaged = file.ToArray();
            // The first twelve bytes stay whole, so the damage hits what follows them. Other
            // pixels or null are both fine; only an exception fails the test, and the fixed seed
            // makes it repeatable.
            for (var spot = 0; spot < 5; spot++)
                damaged[luck.Next(12, file.Length)] = (byte)luck.Next(256);
            PackedPixels.Unpack(damaged)?.Dispose();
        }
    }

    // Long and short runs, rows that repeat, soft and hard changes of colour, noise.
    private static uint[] Picture()
    {
        var luck = new Random(1);
        var flat = Enumerable.Repeat(0xFF203040, Width * 700).ToArray();
        var soft = Enumerable.Range(0, Width * 20).Select(i => 0xFF000000 | (uint)(i % Width * 0x010201 + i / Width * 0x050403));
        var noise = Enumerable.Range(0, Width * 20).Select(_ => (uint)luck.NextInt64(1L << 32)).ToArray();
        // The 7 extra pixels in front make the later runs begin in the middle of a row, and the
        // Width - 7 at the end fill up the last row. TakeLast repeats the hundred pixels just
        // before it, which gives noise equal to the row above.
        return [.. new uint[Width * 3 + 7], .. flat, .. soft, .. noise, .. noise.TakeLast(Width), .. new uint[Width - 7]];
    }
}
