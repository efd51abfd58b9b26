namespace Duskwharf.Building;

/// <summary>The content as people edit it. Files are named from the folder down, with forward slashes.</summary>
public sealed class SourceFolder(string folder)
{
    public string PathOf(string file) => Path.Combine(folder, file);

    /// <summary>Without the hidden files that editors and systems leave behind.</summary>
    public IEnumerable<string> Files(string below = "", string extension = "") => Directory
        .EnumerateFiles(folder, "*" + extension, SearchOption.AllDirectories)
        .Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/'))
        .Where(file => file.StartsWith(below, StringComparison.Ordinal) && !Path.GetFileName(file).StartsWith('.'))
        .Order(StringComparer.Ordinal);

    /// <summary>The files that are well-formed; the others are reported.</summary>
    public IEnumerable<Markup> Markups(string below = "", string extension = ".xml") =>
        Files(below, extension).Select(file => ContentProblems.Catch(file, () => Markup.Parse(file, File.ReadAllBytes(PathOf(file))))).OfType<Markup>();
}
