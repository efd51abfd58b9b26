using System.Runtime.InteropServices;

namespace Engine2D;

public sealed partial class SceneObject
{
    private List<SceneObject>? children;
    private Scene? sceneOfRoot;

    public SceneObject? Parent { get; private set; }

    /// <summary>A copy, so that children can be destroyed or moved while walking over it.</summary>
    public SceneObject[] Children => [.. ChildSpan];

    public int ChildCount => children?.Count ?? 0;

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (!Exists || Siblings is not { } siblings)
                return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.NoteChildrenChanged();
        }
    }

    /// <summary>The children without a copy, for walks that change nothing.</summary>
    internal ReadOnlySpan<SceneObject> ChildSpan => CollectionsMarshal.AsSpan(children);

    private List<SceneObject>? Siblings => Parent?.children ?? sceneOfRoot?.RootList;

    public SceneObject Child(int index) => (uint)index < ChildCount
        ? children![index]
        : throw new ArgumentOutOfRangeException(nameof(index), index, $"{Path} has {ChildCount} children.");

    public void SetFirst() => SiblingIndex = 0;

    public void SetLast() => SiblingIndex = int.MaxValue;

    /// <summary>True when the other object is this one's parent, or one above that.</summary>
    public bool IsBelow(SceneObject other) => Parent is not null && (Parent == other || Parent.IsBelow(other));

    /// <summary>Makes the object the last child of another, or with none a top-level object of the current scene.</summary>
    /// <param name="keepWorld">Stay at the same place in the world; otherwise the local values stay.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent || !Exists || parent is { Exists: false })
            return;
        if (parent is not null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"{Path} cannot become a child of {parent.Path}, which is part of it.");
        World.CheckThread();

        var (position, angle, scale) = (Position, Angle, WorldScale);
        Link(parent, parent is null ? Scenes.Current : null);
        if (keepWorld)
            (WorldScale, Angle, Position) = (scale, angle, position);
        FollowParent();
    }

    /// <summary>Changes the place in the tree and runs no hook. With neither parent nor scene the object lies nowhere.</summary>
    internal void Link(SceneObject? parent, Scene? scene = null)
    {
        LeaveSiblings();
        JoinSiblings(parent, scene);
        MarkMoved();
        rect?.FollowParent();
    }

    private void LeaveSiblings()
    {
        if (Siblings?.Remove(this) == true)
            Parent?.NoteChildrenChanged();
    }

    private void JoinSiblings(SceneObject? parent, Scene? scene)
    {
        Parent = parent;
        sceneOfRoot = scene;
        if (parent is not null)
            parent.children ??= [];
        Siblings?.Add(this);
        parent?.NoteChildrenChanged();
    }

    internal void NoteChildrenChanged()
    {
        foreach (var component in Components)
            component.OnChildrenChanged();
    }
}
