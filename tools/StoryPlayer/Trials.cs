using Duskwharf.Tests.Support;

namespace Duskwharf.StoryPlay;

/// <summary>Each is made in a process and a folder of its own, so many at a time, and what it finds is gathered.</summary>
internal sealed class Trials(int atOnce)
{
    private const int MostNamed = 5;
    private const string ReportFile = "report";

    private readonly Dictionary<int, (string Name, TempFolder Folder)> running = [];

    // By what is wrong: the names of the trials that found it.
    private readonly Dictionary<string, List<string>> findings = [];

    public int Count { get; private set; }

    /// <summary>Each line of what a trial gives is a finding of its own, which others may have as well.</summary>
    public bool IsEachAlone { get; init; }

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
            File.WriteAllText(ReportFile, Make(trial));
        }), (name, folder));
    }

    /// <summary>Waits for all, and prints each finding once.</summary>
    /// <returns>The program's exit code.</returns>
    public int Report()
    {
        while (running.Count > 0)
            AwaitOne();
        foreach (var (finding, names) in findings)
            Console.WriteLine($"{names.Count} times, as at \"{string.Join("\", \"", names.Take(MostNamed))}\":\n{finding}\n");
        Console.WriteLine($"{Count} moments, {findings.Count} findings");
        return findings.Count > 0 ? 1 : 0;
    }

    private string Make(Func<IEnumerable<string>> trial)
    {
        try
        {
            return string.Join('\n', trial());
        }
        catch (Exception fault)
        {
            return IsEachAlone ? $"{fault}".ReplaceLineEndings(" ") : $"{fault}";
        }
    }

    private void AwaitOne()
    {
        var (child, fault) = Fork.AwaitOne();
        if (!running.Remove(child, out var trial))
            return;
        using var folder = trial.Folder;
        var report = Path.Combine(folder.Path, ReportFile);
        var found = File.Exists(report) ? File.ReadAllText(report) : fault;
        foreach (var finding in (IsEachAlone ? found.Split('\n') : [found]).Where(static one => one != ""))
        {
            if (!findings.TryGetValue(finding, out var names))
            {
                findings.Add(finding, names = []);
                Console.Error.WriteLine($"{trial.Name}: {finding}");
            }
            names.Add(trial.Name);
        }
    }
}
