namespace Engine2D;

/// <summary>Loads content by path. The type asked for gives the folder; what is loaded stays cached.</summary>
public static class Resources
{
    private static readonly PerWorld<Cache> cache = new(() => new());

    /// <summary>Gives none for a missing file, and no error: whether that is one, the caller knows.</summary>
    public static T? Load<T>(string path)
        where T : class => Load(typeof(T), path) as T;

    /// <summary>Reads and parses the file on a worker. A routine can yield the handle.</summary>
    public static LoadHandle<T> LoadAsync<T>(string path)
        where T : class
    {
        var kind = ResourceKind.Of(typeof(T));
        var known = kind.Normalise(path);
        if (!ContentFiles.Current.Has(kind.FileOf(known)))
            return new(Task.CompletedTask, () => Load<T>(path));
        var parsing = Worker.Run(kind.Parser(known));
        return new(parsing, () => Load(kind, known, parsing.GetAwaiter().GetResult) as T);
    }

    /// <summary>Everything of one kind below a folder, in the order of the paths.</summary>
    public static List<T> LoadAll<T>(string folder)
        where T : class =>
    [
        .. ResourceKind.Of(typeof(T)).Paths()
            .Where(path => path.StartsWith(folder.TrimEnd('/') + "/", StringComparison.Ordinal))
            .Select(Load<T>).OfType<T>(),
    ];

    /// <summary>Drops what nobody refers to any more. This collects garbage: call it behind a fade.</summary>
    public static void UnloadUnused()
    {
        if (!World.Current.Host.IsOneOfMany)
        {
            cache.Value.Loosen();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            cache.Value.Tighten();
        }
        IdlePixels.FreeAtOnce();
        Graphics.Current.FreeOrphans();
        if (World.Current.Host.HasWindow)
            SystemAllocator.ReturnSmallBlocks();
    }

    /// <summary>
    /// For a large view that closes while play goes on: a moment later, the pixels of what only it has shown are given back. That
    /// holds up no frame.
    /// </summary>
    public static void FreeHiddenPictures() => IdlePixels.FreeInAMoment();

    internal static object? Load(Type type, string path)
    {
        var kind = ResourceKind.Of(type);
        path = kind.Normalise(path);
        return type == typeof(Sprite) ? Atlas.LoadSprite(path) : Load(kind, path);
    }

    internal static object? Load(ResourceKind kind, string path, Func<object>? parse = null)
    {
        var file = kind.FileOf(path);
        var known = cache.Value;
        if (known.Loaded.TryGetValue(file, out var loaded) || !ContentFiles.Current.Has(file))
            return loaded;
        if (!known.Loading.Add(file))
            throw new FormatException($"\"{path}\" contains itself");
        try
        {
            return known.Loaded[file] = ContentProblems.Catch(file, () => kind.Read(path, (parse ?? kind.Parser(path))()));
        }
        finally
        {
            known.Loading.Remove(file);
        }
    }

    private sealed class Cache
    {
        public readonly Dictionary<string, object?> Loaded = [];
        public readonly HashSet<string> Loading = [];
        private readonly List<(string File, WeakReference Resource)> loose = [];

        public void Loosen()
        {
            loose.AddRange(Loaded.Select(entry => (entry.Key, new WeakReference(entry.Value))));
            Loaded.Clear();
        }

        public void Tighten()
        {
            foreach (var (file, resource) in loose)
            {
                if (resource.Target is { } inUse)
                    Loaded[file] = inUse;
            }
            loose.Clear();
        }
    }
}
