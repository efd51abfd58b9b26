namespace Engine2D;

/// <summary>A tree of objects that lies outside every scene and is only ever copied.</summary>
public sealed class Template : Resource
{
    internal Template(string path, SceneObject root, bool isPart)
        : base(path)
    {
        (Root, IsPart) = (root, isPart);
        foreach (var letter in path)
            Id = unchecked(Id * 31 + letter);
    }

    /// <summary>Follows from the path, so it is the same in every run and after the template was unloaded.</summary>
    public int Id { get; }

    /// <summary>True for a start that others <c>use</c> and complete: what its components need is only asked of those.</summary>
    internal bool IsPart { get; }

    /// <summary>Its root has a rectangle, and so belongs on a canvas.</summary>
    public bool IsOnCanvas => Root.RectIfAny is not null;

    internal SceneObject Root { get; }

    /// <inheritdoc cref="SceneObject.PreparePictures"/>
    public bool PreparePictures() => Root.PreparePictures();

    /// <summary>A component as the file describes it, without making an object. For reading only: every later copy comes from it.</summary>
    public T? Peek<T>()
        where T : class => Root.GetBelow<T>(inactiveToo: true);

    /// <inheritdoc cref="Peek"/>
    public IReadOnlyList<T> PeekAll<T>()
        where T : class => Root.AllBelow<T>(inactiveToo: true);
}

/// <summary>The file of a scene. Its top-level objects are the children of a holder, so that paths lead from one to the other.</summary>
internal sealed class SceneFile(string path, SceneObject holder, HashSet<string> keepOne) : Resource(path)
{
    public SceneObject Holder { get; } = holder;

    /// <summary>Names of the objects that are left out while a kept object has that name.</summary>
    public HashSet<string> KeepOne { get; } = keepOne;
}
