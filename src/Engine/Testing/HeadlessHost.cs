namespace Engine2D;

/// <param name="Time">Real seconds since the start.</param>
/// <param name="From">The path of what has made it.</param>
public readonly record struct PlayedSound(string Name, double Time, float Volume, bool Loops, string From)
{
    internal PlayedSound(Voice voice)
        : this(voice.Clip.Name, Clock.RealNow, voice.Volume, voice.Loops, voice.Place?.Path ?? "")
    {
    }
}

public sealed class CapturedLog
{
    public List<LogEntry> Entries { get; } = [];

    /// <summary>Errors, failed assertions and exceptions.</summary>
    public IEnumerable<LogEntry> Failures => Entries.Where(entry => entry.IsFailure);
}

internal sealed class HeadlessHost : Host
{
    private readonly Lazy<DirectoryInfo> temporary = new(() => Directory.CreateTempSubdirectory("engine2d-"));

    public CapturedLog Log { get; } = new();
    public List<PlayedSound> Sounds { get; } = [];
    public override string DefaultDataFolder => temporary.Value.FullName;

    public override void Draw()
    {
        // Nobody looks. A test that wants to asks for a picture.
    }

    public override void Record(LogEntry entry) => Log.Entries.Add(entry);

    public override void Sound(Voice voice, bool isHeard)
    {
        if (isHeard)
            Sounds.Add(new(voice));
    }

    /// <summary>Done inside the call, so that the same script always takes the same number of frames.</summary>
    public override Task<T> Work<T>(Func<T> work)
    {
        var task = new Task<T>(work);
        task.RunSynchronously();
        return task;
    }

    public override void Dispose()
    {
        if (temporary.IsValueCreated)
            temporary.Value.Delete(recursive: true);
    }
}
