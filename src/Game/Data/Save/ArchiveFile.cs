namespace Duskwharf;

/// <summary>
/// The save file and its backup, the file before it. A crash at any moment leaves one complete state, and a file that
/// could not be read is set aside before anything is written in its place. Used by one worker at a time.
/// </summary>
internal sealed class ArchiveFile(string path)
{
    private readonly string backup = path + ".bak";
    private readonly List<string> unreadable = [];

    public bool Exists => File.Exists(path) || File.Exists(backup);

    /// <summary>Gives none when neither file can be read. Each that cannot is logged.</summary>
    public ArchiveEventArgs? Read()
    {
        unreadable.Clear();
        if (TryRead(path) is { } latest)
            return new(latest, FromBackup: false);
        return TryRead(backup) is { } older ? new(older, FromBackup: true) : null;
    }

    public void Write(Archive root)
    {
        var bytes = ProtobufUtility.Encode(root);
        // If this fails, so does the write: better to lose the new state than to destroy the only copy of the old one.
        foreach (var file in unreadable.FindAll(File.Exists))
            Log.Warning($"{file} has been kept as {SafeFile.SetAside(file)}.");
        unreadable.Clear();
        SafeFile.Write(path, bytes, backup);
    }

    private Archive? TryRead(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            // No bytes are a valid root to the decoder, but ours always holds something: this is what a full disk leaves.
            return File.ReadAllBytes(file) is [_, ..] bytes ? ProtobufUtility.Decode<Archive>(bytes) : throw new InvalidDataException("it is empty");
        }
        catch (Exception broken)
        {
            // The decoder has no one type for damaged input.
            Log.Error($"{file} cannot be read: {broken.Message}");
            unreadable.Add(file);
            return null;
        }
    }
}
