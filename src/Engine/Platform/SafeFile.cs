namespace Engine2D;

/// <summary>
/// Writes so that a crash at any moment leaves either the old file or the new one, and reports what the disk has not taken. Workers may
/// call it.
/// </summary>
public static class SafeFile
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <param name="backup">Where the file before this one is kept, if anywhere.</param>
    /// <param name="unread">Which of the two nobody has been able to read. That is set aside, like a folder in their place.</param>
    /// <param name="forOthers">Whoever uses this machine may read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, string? backup = null, string[]? unread = null, bool forOthers = false)
    {
        // What a link leads to is written, and the link stays.
        if (unread?.Contains(path) != true && File.Exists(path) && new FileInfo(path).LinkTarget is not null)
            path = File.ResolveLinkTarget(path, returnFinalTarget: true)!.FullName;
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var fresh = path + ".new";
        using (var file = Create(fresh, forOthers))
        {
            file.Write(bytes);
            Disk.Flush(file.SafeFileHandle);
        }

        // If this fails, so does the write: better to lose the new state than to destroy the only copy of the old one.
        foreach (var place in new[] { path, backup }.OfType<string>().Where(place => Directory.Exists(place) || (unread?.Contains(place) == true && File.Exists(place))))
            Log.Warning($"{place} has been kept as {SetAside(place)}.");
        if (backup is not null && File.Exists(path))
            File.Replace(fresh, path, backup);
        else
            File.Move(fresh, path, overwrite: true);
        Disk.FlushNames(folder);
    }

    /// <summary>Opens a new file in the place of an old one. It keeps nothing back: each write that fails says so itself, and closing never does.</summary>
    public static FileStream Create(string path, bool forOthers = false)
    {
        // An old one would keep its rights.
        File.Delete(path);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, BufferSize = 0 };
        if (!forOthers && !OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        return new(path, options);
    }

    /// <summary>Earlier versions left their files open to whoever uses this machine.</summary>
    public static void CloseToOthers(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder).Where(static file => new FileInfo(file).LinkTarget is null) : [])
        {
            try
            {
                if (File.GetUnixFileMode(file) is var mode && (mode & ~OwnerOnly) != 0)
                    File.SetUnixFileMode(file, mode & OwnerOnly);
            }
            catch (Exception refused) when (IsFileError(refused))
            {
                Log.Warning($"Others may be able to read {file}: {refused.Message}");
            }
        }
    }

    /// <summary>Moves a file, or a folder in its place, out of the next write's way, and gives its new path. Nothing is overwritten.</summary>
    public static string SetAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.unreadable-{number}").First(name => !Path.Exists(name));
        if (Directory.Exists(path))
            Directory.Move(path, aside);
        else
            File.Move(path, aside);
        return aside;
    }

    public static bool IsDiskFull(Exception? exception)
    {
        const int WindowsDiskFull = unchecked((int)0x80070070), WindowsHandleDiskFull = unchecked((int)0x80070027), WindowsQuota = unchecked((int)0x8007050F);
        const int NoSpaceLeft = 28, QuotaOnLinux = 122, QuotaOnMac = 69;
        return exception is IOException { HResult: WindowsDiskFull or WindowsHandleDiskFull or WindowsQuota or NoSpaceLeft or QuotaOnLinux or QuotaOnMac };
    }

    /// <summary>Another program has it for itself.</summary>
    public static bool IsHeld(Exception exception)
    {
        const int SharingViolation = unchecked((int)0x80070020), LockViolation = unchecked((int)0x80070021), LockedOnLinux = 11, LockedOnMac = 35;
        return exception is IOException { HResult: SharingViolation or LockViolation or LockedOnLinux or LockedOnMac };
    }

    /// <summary>True for what the file system throws when it refuses something.</summary>
    public static bool IsFileError(Exception exception) => exception is IOException or UnauthorizedAccessException;
}
