using System.Xml;

namespace Duskwharf.Building;

/// <summary>
/// The content as people edit it. Files are named as the game asks for them, from the folder down and with forward slashes.
/// A file of puzzles/spring_lock/ counts as one of art/puzzles/spring_lock/, templates/puzzles/spring_lock/ and so on, by
/// what it holds, so that all that belongs to one thing can lie together.
/// </summary>
public sealed class SourceFolder
{
    private static readonly Dictionary<string, string> kindOf = new()
    {
        ["template"] = "templates",
        ["scene"] = "scenes",
        ["animator"] = "animations",
        ["material"] = "materials",
        ["asset"] = "data",
        ["rows"] = "tables",
        ["texts"] = "texts",
        [".svg"] = "art",
        [".ogg"] = "audio",
    };

    private static readonly string[] kinds = [.. kindOf.Values, "fonts", "movies"];

    private readonly string folder;
    private readonly SortedDictionary<string, string> sourceOf = new(StringComparer.Ordinal);

    /// <summary>Leaves out the hidden files that editors and systems leave behind.</summary>
    public SourceFolder(string folder)
    {
        this.folder = folder;
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/')).Where(file => !Path.GetFileName(file).StartsWith('.')))
            sourceOf[kinds.Contains(file.Split('/')[0]) ? file : $"{KindOf(Path.Combine(folder, file))}/{file}"] = file;
    }

    public string PathOf(string file) => Path.Combine(folder, sourceOf[file]);

    /// <summary>The file that people edit.</summary>
    public string AsWritten(string file) => sourceOf.GetValueOrDefault(file, file);

    /// <summary>The same problem, in that file.</summary>
    public ContentProblem AsWritten(ContentProblem problem) => problem with { File = AsWritten(problem.File) };

    public IEnumerable<string> Files(string below = "", string extension = "") => sourceOf.Keys
        .Where(file => file.StartsWith(below, StringComparison.Ordinal) && file.EndsWith(extension, StringComparison.Ordinal));

    /// <summary>The files that are well-formed; the others are reported.</summary>
    public IEnumerable<Markup> Markups(string below = "", string extension = ".xml") =>
        Files(below, extension).Select(file => ContentProblems.Catch(file, () => Markup.Parse(file, File.ReadAllBytes(PathOf(file))))).OfType<Markup>();

    // A file that is none of these, or broken, counts as a template, whose reader says what is wrong.
    private static string KindOf(string path)
    {
        var type = Path.GetExtension(path);
        if (type == ".xml")
        {
            try
            {
                using var reader = XmlReader.Create(path);
                reader.MoveToContent();
                type = reader.Name;
            }
            catch (XmlException)
            {
                type = "template";
            }
        }
        return kindOf.GetValueOrDefault(type, "templates");
    }
}
