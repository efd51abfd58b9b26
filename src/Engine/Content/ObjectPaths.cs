namespace Engine2D;

/// <summary>Paths as content writes them: "Panel/Label" is an object, "Panel/Label/Text" may be its component.</summary>
internal static class ObjectPaths
{
    /// <summary>An object of that name comes before a component of that class.</summary>
    public static IMortal? Find(SceneObject from, string path) => from.Find(path) ?? (IMortal?)FindComponent(from, path);

    public static Component? FindComponent(SceneObject from, string path)
    {
        var slash = path.LastIndexOf('/');
        return from.Find(path.AsSpan(0, slash + 1))?.All<Component>().Find(component => ContentTypes.IsA(component, path[(slash + 1)..]));
    }

    /// <summary>What a field of that type takes from a path. An object stands for its first fitting component.</summary>
    /// <exception cref="FormatException">The path leads to nothing that fits.</exception>
    public static object Resolve(SceneObject? from, string path, Type wanted)
    {
        if (from is null)
            throw new FormatException("only templates and scenes can refer to objects");
        return Find(from, path) switch
        {
            null => throw new FormatException($"there is nothing at \"{path}\", seen from {from.Name}"),
            var found when wanted.IsInstanceOfType(found) => found,
            SceneObject owner when wanted == typeof(Rect) => owner.Rect,
            SceneObject owner when owner.All<Component>().Find(wanted.IsInstanceOfType) is { } fitting => fitting,
            _ => throw new FormatException($"there is no {wanted.Name} at \"{path}\""),
        };
    }
}
