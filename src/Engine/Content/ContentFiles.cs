using System.Buffers;

namespace Engine2D;

/// <summary>The files below the content folder. They are looked up in a list, so that case counts on every system.</summary>
public sealed class ContentFiles
{
    private static readonly PerWorld<ContentFiles?> current = new();

    private readonly string? folder;

    // A file on disk has no bytes here; one added by a test has.
    private readonly Dictionary<string, byte[]?> files = [];

    public ContentFiles(string? folder)
    {
        this.folder = folder;
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            files[Path.GetRelativePath(folder, file).Replace('\\', '/')] = null;
    }

    public static ContentFiles Current =>
        current.Value is { } known && known.folder == Files.Assets ? known : current.Value = new ContentFiles(Files.Assets);

    public bool Has(string file) => files.ContainsKey(file);

    public IEnumerable<string> Below(string subfolder, string extension) => files.Keys
        .Where(file => file.StartsWith(subfolder + "/", StringComparison.Ordinal) && file.EndsWith(extension, StringComparison.Ordinal))
        .Order(StringComparer.Ordinal);

    public byte[] Read(string file) => Opener(file)();

    public Markup ReadMarkup(string file) => Markup.Parse(file, Read(file));

    /// <summary>A way to read the file later, which a worker may be handed.</summary>
    internal Func<byte[]> Opener(string file) => files.TryGetValue(file, out var bytes)
        ? () => bytes ?? File.ReadAllBytes(Path.Combine(folder!, file))
        : throw new FileNotFoundException($"There is no file \"{file}\" in the content.");

    /// <summary>The same for what is only wanted while it is read: its bytes are borrowed, and make no garbage.</summary>
    internal Func<T> Reader<T>(string file, Func<ReadOnlySpan<byte>, T> read)
    {
        if (!files.TryGetValue(file, out var known) || known is not null)
            return () => read(known);
        var path = Path.Combine(folder!, file);
        return () =>
        {
            using var opened = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
            var length = (int)opened.Length;
            var borrowed = ArrayPool<byte>.Shared.Rent(length);
            try
            {
                opened.ReadExactly(borrowed, 0, length);
                return read(borrowed.AsSpan(0, length));
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(borrowed);
            }
        };
    }

    internal void Add(string file, byte[] bytes) => files[file] = bytes;
}
