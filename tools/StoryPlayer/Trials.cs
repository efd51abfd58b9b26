using Duskwharf.Tests.Support;

namespace Duskwharf.StoryPlay;

/// <summary>Each is made in a process and a folder of its own, so many at a time, and what it finds is gathered.</summary>
internal sealed class Trials(int atOnce)
{
    private const string Report = "report";

    private readonly Dictionary<int, (string Name, TempFolder Folder)> running = [];
    private readonly Dictionary<string, List<string>> findings = [];

    public int Count { get; private set; }

    /// <summary>By what is wrong: the names of the trials that found it.</summary>
    public IReadOnlyDictionary<string, List<string>> Findings => findings;

    /// <param name="trial">Begins in a copy of the current folder, and gives what is wrong.</param>
    public void Begin(string name, Func<IEnumerable<string>> trial)
    {
        while (running.Count >= atOnce)
            AwaitOne();
        Count++;

        // The parent writes on here.
        var folder = new TempFolder();
        foreach (var file in Directory.GetFiles("."))
            File.Copy(file, Path.Combine(folder.Path, Path.GetFileName(file)));
        running.Add(Fork.Do(() =>
        {
            Environment.CurrentDirectory = folder.Path;
            File.WriteAllText(Report, Make(trial));
        }), (name, folder));
    }

    public void AwaitAll()
    {
        while (running.Count > 0)
            AwaitOne();
    }

    private static string Make(Func<IEnumerable<string>> trial)
    {
        try
        {
            return string.Join('\n', trial());
        }
        catch (Exception fault)
        {
            return $"{fault}";
        }
    }

    private void AwaitOne()
    {
        var (child, fault) = Fork.AwaitOne();
        if (!running.Remove(child, out var trial))
            return;
        using var folder = trial.Folder;
        var report = Path.Combine(folder.Path, Report);
        var finding = File.Exists(report) ? File.ReadAllText(report) : fault;
        if (finding == "")
            return;
        if (!findings.TryGetValue(finding, out var names))
        {
            findings.Add(finding, names = []);
            Console.Error.WriteLine($"{trial.Name}: {finding}");
        }
        names.Add(trial.Name);
    }
}
