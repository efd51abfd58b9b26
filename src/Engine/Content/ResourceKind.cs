namespace Engine2D;

/// <summary>Where the files of one type of resource lie, and how one is read.</summary>
/// <param name="Alias">A first folder that code may give and that is not part of the path: "Audio/click" is "click".</param>
/// <param name="Read">Takes the path and the file's content: its <see cref="Markup"/> for XML, else its bytes.</param>
internal sealed record ResourceKind(Type Type, string Folder, string Extension, string? Alias, Func<string, object, object> Read)
{
    /// <summary>Any class that is not listed in <see cref="All"/> is a data asset.</summary>
    public static readonly ResourceKind Data = Xml("data", (_, file) => DataAssets.Read(file), alias: "Config/");

    public static readonly ResourceKind[] All =
    [
        Xml("templates", TemplateReader.ReadTemplate),
        Xml("scenes", TemplateReader.ReadScene),
        Xml("animations", AnimationReader.Read),
        Xml("materials", Material.Read),
        Binary("materials", ".sksl", null, Shader.Read),
        Xml("art", Atlas.Read),
        Binary("audio", ".ogg", "Audio/", (path, bytes) => new AudioClip(path, bytes)),
        Binary("fonts", ".otf", "Font/", (path, bytes) => new Font(path, bytes)),
        Data,
    ];

    public static ResourceKind Of(Type type) => Array.Find(All, kind => kind.Type == type) ?? Data;

    public string Normalise(string path)
    {
        path = path.Replace('\\', '/');
        return Alias is not null && path.StartsWith(Alias, StringComparison.Ordinal) ? path[Alias.Length..] : path;
    }

    public string FileOf(string path) => $"{Folder}/{path}{Extension}";

    public IEnumerable<string> Paths() =>
        ContentFiles.Current.Below(Folder, Extension).Select(file => file[(Folder.Length + 1)..^Extension.Length]);

    /// <summary>The part of loading that needs no world.</summary>
    public Func<object> Parser(string path)
    {
        var file = FileOf(path);
        var open = ContentFiles.Current.Opener(file);
        return () => Extension == ".xml" ? Markup.Parse(file, open()) : open();
    }

    private static ResourceKind Xml<T>(string folder, Func<string, Markup, T> read, string? alias = null)
        where T : class => new(typeof(T), folder, ".xml", alias, (path, file) => read(path, (Markup)file));

    private static ResourceKind Binary<T>(string folder, string extension, string? alias, Func<string, byte[], T> read)
        where T : class => new(typeof(T), folder, extension, alias, (path, file) => read(path, (byte[])file));
}
