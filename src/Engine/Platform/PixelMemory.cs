using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// Memory for pictures. The system hands out memory in pages when they are first touched, and in a virtual machine that can take
/// longer than filling them. Linux has pages of two megabytes for those who ask.
/// </summary>
internal static unsafe partial class PixelMemory
{
    private const int LargePage = 2 << 20;
    private const int UseLargePages = 14;
    private const int CacheLine = 64;

    private static readonly SKBitmapReleaseDelegate freeBitmap = static (memory, _) => Free(memory);
    private static readonly SKDataReleaseDelegate freeData = static (memory, _) => Free(memory);

    /// <summary>Its pixels are not cleared.</summary>
    public static SKBitmap NewBitmap(SKImageInfo info)
    {
        var bitmap = new SKBitmap();
        bitmap.InstallPixels(info, Allocate(info.BytesSize), info.RowBytes, freeBitmap);
        return bitmap;
    }

    public static SKData NewData(int bytes) => SKData.Create(Allocate(bytes), bytes, freeData);

    private static nint Allocate(int bytes)
    {
        // The end of a picture gets a large page too if it fills at least half of it.
        var large = OperatingSystem.IsLinux() ? (bytes + LargePage / 2) / LargePage * LargePage : 0;
        var memory = NativeMemory.AlignedAlloc((nuint)Math.Max(bytes, large), large > 0 ? LargePage : (nuint)CacheLine);
        if (large > 0)
            Advise(memory, (nuint)large, UseLargePages);
        return (nint)memory;
    }

    private static void Free(nint memory) => NativeMemory.AlignedFree((void*)memory);

    // A system without such pages refuses, and everything goes on with small ones.
    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(void* memory, nuint length, int advice);
}
