using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>How the system's allocator treats pictures, which come and go with every level.</summary>
internal static partial class SystemAllocator
{
    private const int MapThreshold = -3;
    private const int LargeBlock = 256 * 1024;

    /// <summary>
    /// The allocator of most Linux systems learns from the first freed picture to keep such blocks for itself, and then
    /// holds on to tens of megabytes. Naming a size stops the learning.
    /// </summary>
    public static void ReturnLargeBlocks() => Tell(static () => SetOption(MapThreshold, LargeBlock));

    /// <summary>Each thread keeps the small blocks that it has freed. After a level that is worth a search.</summary>
    public static void ReturnSmallBlocks() => Tell(static () => Trim(0));

    private static void Tell(Func<int> allocator)
    {
        try
        {
            if (OperatingSystem.IsLinux())
                allocator();
        }
        catch (EntryPointNotFoundException)
        {
            // Another allocator, with habits of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
