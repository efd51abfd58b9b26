namespace Engine2D;

/// <summary>Writes so that a crash at any moment leaves either the old file or the new one. Workers may call it.</summary>
public static class SafeFile
{
    /// <param name="backup">Where the file before this one is kept, if anywhere.</param>
    /// <param name="userOnly">Nobody but the user may read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, string? backup = null, bool userOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (userOnly && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(fresh, options))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        if (backup is not null && File.Exists(path))
            File.Replace(fresh, path, backup);
        else
            File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Moves a file that cannot be read out of the next write's way, and gives its new path. Nothing is overwritten.</summary>
    public static string SetAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.unreadable-{number}").First(name => !Path.Exists(name));
        File.Move(path, aside);
        return aside;
    }

    public static bool IsDiskFull(Exception? exception)
    {
        const int WindowsDiskFull = unchecked((int)0x80070070), WindowsHandleDiskFull = unchecked((int)0x80070027), NoSpaceLeft = 28;
        return exception is IOException { HResult: WindowsDiskFull or WindowsHandleDiskFull or NoSpaceLeft };
    }

    /// <summary>True for what the file system throws when it refuses something.</summary>
    public static bool IsFileError(Exception exception) => exception is IOException or UnauthorizedAccessException;
}
