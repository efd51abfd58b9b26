using System.Text;

namespace Engine2D;

/// <summary>The log of this run, on the console and in a file that a player can send us. It is never worth an error.</summary>
internal sealed class LogFile : IDisposable
{
    // An error in a frame hook comes sixty times a second, and must not fill the disk.
    private const int MostEntries = 20_000;

    private FileStream? file;
    private int entries;

    public LogFile(string path) => Try(() =>
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        file = SafeFile.Create(path);
    });

    public void Write(LogEntry entry)
    {
        Try(() => (entry.Kind == LogKind.Line ? Console.Out : Console.Error).WriteLine(entry));
        if (++entries <= MostEntries)
            Try(() => file?.Write(Encoding.UTF8.GetBytes($"{entry.Time,9:F2} {entry}\n{entry.Trace}".TrimEnd() + "\n")));
    }

    public void Dispose() => file?.Dispose();

    // The disk may be full, and the console may be a file on it, or a terminal that has been closed.
    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            // There is nowhere left to say so.
        }
    }
}
