namespace Duskwharf;

public enum IOEventType
{
    IOEvent_None,
    IOEvent_Loaded,
    IOEvent_LoadError,
    IOEvent_Saved,
    IOEvent_SaveError,
}

/// <param name="FromBackup">The save file could not be read, and this is the one before it.</param>
public sealed class ArchiveEventArgs(Archive ArchiveData, bool FromBackup) : EventArgs
{
    public Archive ArchiveData { get; } = ArchiveData;
    public bool FromBackup { get; } = FromBackup;
}

/// <param name="Reason">What the disk has said; none when the file was read but could not be decoded.</param>
public sealed class ArchiveErrorArgs(Exception? Reason) : EventArgs
{
    public Exception? Reason { get; } = Reason;
}

/// <summary>Reads and writes the save file beside the frames. Each request is answered by exactly one event, in a later frame.</summary>
public interface IArchiveIODelegate
{
    event EventHandler<ArchiveEventArgs>? OnLoaded;

    event EventHandler<ArchiveErrorArgs>? OnLoadError;

    event EventHandler<EventArgs?>? OnSaved;

    event EventHandler<ArchiveErrorArgs>? OnSaveError;

    void Init();

    /// <summary>True while a request has not been answered.</summary>
    bool IsBusy();

    bool IsArhiveFileExist();

    /// <summary>Writes the root as it stands at this call.</summary>
    void SaveArchive(Archive archive);

    void LoadArchive();

    /// <summary>Blocks until every request has been answered, for some seconds at most. For the end of the process.</summary>
    void Finish();
}

public static class ArchiveIOFactory
{
    /// <summary>Every platform keeps its save in a plain file.</summary>
    public static IArchiveIODelegate GetIOHanlderByPlatform(DevicePlatform platform) => new CommonIOArchiveDelegate();
}
