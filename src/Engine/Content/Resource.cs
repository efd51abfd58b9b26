namespace Engine2D;

/// <summary>Something loaded by path and shared by all who name it.</summary>
public abstract class Resource(string path)
{
    /// <summary>As content names it: "wharf/door_green".</summary>
    public string Path { get; } = path;

    /// <summary>The last part of the path: "door_green".</summary>
    public string Name { get; } = path[(path.LastIndexOf('/') + 1)..];

    public override string ToString() => Path;
}
