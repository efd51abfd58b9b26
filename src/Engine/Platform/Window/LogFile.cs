namespace Engine2D;

/// <summary>The log of this run, on the console and in a file that a player can send us.</summary>
internal sealed class LogFile : IDisposable
{
    // An error in a frame hook comes sixty times a second, and must not fill the disk.
    private const int MostEntries = 20_000;

    private readonly StreamWriter? file;
    private int entries;

    public LogFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            file = new StreamWriter(path) { AutoFlush = true };
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            Console.Error.WriteLine($"{path} cannot be written: {refused.Message}");
        }
    }

    public void Write(LogEntry entry)
    {
        (entry.Kind == LogKind.Line ? Console.Out : Console.Error).WriteLine(entry);
        try
        {
            if (++entries <= MostEntries)
                file?.WriteLine($"{entry.Time,9:F2} {entry}\n{entry.Trace}".TrimEnd());
        }
        catch (IOException)
        {
            entries = MostEntries;
        }
    }

    public void Dispose() => file?.BaseStream.Dispose();
}
