namespace Engine2D;

/// <summary>A set of top-level objects. The static members search all loaded scenes, the kept objects included.</summary>
public sealed class Scene
{
    private static readonly PerWorld<Color> ambient = new(() => Color.White);

    internal Scene(string name) => Name = name;

    /// <summary>Multiplied into every sprite that is <see cref="SpriteRenderer.Lit"/>.</summary>
    public static Color Ambient
    {
        get => ambient.Value;
        set => ambient.Value = value;
    }

    public string Name { get; }
    public SceneObject[] Roots => [.. RootList];
    internal List<SceneObject> RootList { get; } = [];

    /// <summary>An active object by its name, or by a path that starts with a name. A leading "/" asks for a top-level one.</summary>
    public static SceneObject? Find(string nameOrPath) => Search(nameOrPath, inactiveToo: false);

    /// <summary>Like <see cref="Find"/>, but finds inactive objects too.</summary>
    public static SceneObject? FindAny(string nameOrPath) => Search(nameOrPath, inactiveToo: true);

    /// <summary>The first component of that kind on an active object.</summary>
    public static T? FindComponent<T>()
        where T : class =>
        AllRoots().Where(root => root.Active).Select(root => root.GetBelow<T>()).FirstOrDefault(found => found is not null);

    internal static IEnumerable<SceneObject> AllRoots() => Scenes.Loaded.SelectMany(scene => scene.RootList);

    private static SceneObject? Search(string path, bool inactiveToo)
    {
        var topOnly = path.StartsWith('/');
        var steps = path.TrimStart('/').Split('/', 2);
        return AllRoots().Select(From).FirstOrDefault(found => found is not null);

        SceneObject? From(SceneObject start)
        {
            if (!start.Active && !inactiveToo)
                return null;
            if (start.Name == steps[0] && start.Find(steps.ElementAtOrDefault(1)) is { } end && (inactiveToo || end.ActiveInScene))
                return end;
            foreach (var child in topOnly ? [] : start.ChildSpan)
            {
                if (From(child) is { } found)
                    return found;
            }
            return null;
        }
    }
}
