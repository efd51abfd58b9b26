using System.Collections.Concurrent;

namespace Duskwharf.Building;

/// <summary>The built content. A file that would not change is left alone, so that later copying can go by its date.</summary>
internal sealed class OutputFolder(string folder)
{
    private readonly ConcurrentDictionary<string, bool> wanted = [];

    public void Copy(string from, string file)
    {
        var (original, copy) = (new FileInfo(from), new FileInfo(Claim(file)));
        if (copy.Exists && copy.Length == original.Length && copy.LastWriteTimeUtc == original.LastWriteTimeUtc)
            return;
        File.WriteAllBytes(copy.FullName, File.ReadAllBytes(from));
        File.SetLastWriteTimeUtc(copy.FullName, original.LastWriteTimeUtc);
    }

    public void Write(string file, byte[] bytes)
    {
        var path = Claim(file);
        if (!File.Exists(path) || !File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes))
            File.WriteAllBytes(path, bytes);
    }

    /// <summary>Notes that these files were made from sources with that fingerprint.</summary>
    public void Stamp(string stamp, string fingerprint, IEnumerable<string> files) => File.WriteAllLines(Claim(stamp), [fingerprint, .. files]);

    /// <summary>Keeps what an earlier run has made, if its sources are the same and all of it is still there.</summary>
    public bool TryKeep(string stamp, string fingerprint)
    {
        var path = Path.Combine(folder, stamp);
        if (!File.Exists(path) || File.ReadAllLines(path) is not [var known, .. var files] || known != fingerprint
            || !files.All(file => File.Exists(Path.Combine(folder, file))))
            return false;
        foreach (var file in files.Append(stamp))
            Claim(file);
        return true;
    }

    /// <summary>Deletes what this run has neither made nor kept.</summary>
    public void DeleteTheRest()
    {
        foreach (var file in Directory.CreateDirectory(folder).GetFiles("*", SearchOption.AllDirectories).Where(file => !wanted.ContainsKey(file.FullName)))
            file.Delete();
    }

    private string Claim(string file)
    {
        var path = Path.GetFullPath(Path.Combine(folder, file));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        wanted[path] = true;
        return path;
    }
}
