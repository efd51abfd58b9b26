using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Engine2D;

/// <summary>Has the system really write, and hears what it answers: the runtime's own flush passes over a disk that refuses.</summary>
internal static partial class Disk
{
    private const int Interrupted = 4, CannotBeFlushed = 22, AlsoThroughTheDrive = 51, WindowsError = unchecked((int)0x80070000);

    /// <exception cref="IOException">What has been written may be lost.</exception>
    public static void Flush(SafeFileHandle file)
    {
        while (!TryFlush(file))
        {
            var error = Marshal.GetLastPInvokeError();
            if (OperatingSystem.IsWindows())
                throw new IOException(Marshal.GetPInvokeErrorMessage(error), WindowsError | error);

            // A file system without a flush has done what it can.
            if (error == CannotBeFlushed)
                return;
            if (error != Interrupted)
                throw new IOException(Marshal.GetPInvokeErrorMessage(error), error);
        }
    }

    /// <summary>The names in a folder, where that takes a step of its own: a renamed file has its new name only then.</summary>
    /// <inheritdoc cref="Flush" path="/exception"/>
    public static void FlushNames(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        using var opened = new SafeFileHandle(Open(folder, 0), ownsHandle: true);
        if (!opened.IsInvalid)
            Flush(opened);
    }

    private static bool TryFlush(SafeFileHandle file) =>
        OperatingSystem.IsWindows() ? FlushFileBuffers(file)
        : (OperatingSystem.IsMacOS() && Control(file, AlsoThroughTheDrive) == 0) || Synchronise(file) == 0;

    [LibraryImport("kernel32", SetLastError = true)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool FlushFileBuffers(SafeFileHandle file);

    [LibraryImport("libc", EntryPoint = "fsync", SetLastError = true)]
    private static partial int Synchronise(SafeFileHandle file);

    [LibraryImport("libc", EntryPoint = "fcntl")]
    private static partial int Control(SafeFileHandle file, int command);

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);
}
