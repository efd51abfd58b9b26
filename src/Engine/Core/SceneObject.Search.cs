namespace Engine2D;

// Searches go depth first in child order, and take classes as well as interfaces.
public sealed partial class SceneObject
{
    /// <summary>This object and all below it, inactive ones too, each before its children.</summary>
    public IEnumerable<SceneObject> AndAllBelow() => Children.SelectMany(child => child.AndAllBelow()).Prepend(this);

    /// <summary>The object at a path such as "Panel/Left Button", active or not. ".." goes up.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        var rest = slash < 0 ? [] : path[(slash + 1)..];
        if (name is "" or ".")
            return rest.IsEmpty ? this : Find(rest);
        if (name is "..")
            return Parent?.Find(rest);
        foreach (var child in ChildSpan)
        {
            if (name.SequenceEqual(child.Name) && child.Find(rest) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first object of that name anywhere below this one.</summary>
    public SceneObject? FindDeep(string name)
    {
        foreach (var child in ChildSpan)
        {
            if ((child.Name == name ? child : child.FindDeep(name)) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Like <see cref="Find"/>, for what the content must have: a missing one throws with its name.</summary>
    public SceneObject Need(string path) => Find(path) ?? throw new InvalidOperationException($"{Path} has no \"{path}\".");

    /// <summary>The component on this object, or on the one at a path. A missing one throws with its name.</summary>
    public T Need<T>(string path = "")
        where T : class =>
        Need(path).Get<T>() ?? throw new InvalidOperationException($"{Need(path).Path} has no {typeof(T).Name}.");

    public T? Get<T>(bool enabledOnly = false)
        where T : class
    {
        foreach (var component in Components)
        {
            if (component is T found && Answers(component, enabledOnly))
                return found;
        }
        return null;
    }

    public List<T> All<T>(bool enabledOnly = false)
        where T : class
    {
        var found = new List<T>();
        CollectOwn(found, enabledOnly);
        return found;
    }

    /// <param name="inactiveToo">Look also into objects below this one whose own flag is off.</param>
    public T? GetBelow<T>(bool inactiveToo = false, bool enabledOnly = false)
        where T : class
    {
        if (Get<T>(enabledOnly) is { } own)
            return own;
        foreach (var child in ChildSpan)
        {
            if ((inactiveToo || child.active) && child.GetBelow<T>(inactiveToo, enabledOnly) is { } found)
                return found;
        }
        return null;
    }

    /// <inheritdoc cref="GetBelow"/>
    public List<T> AllBelow<T>(bool inactiveToo = false, bool enabledOnly = false)
        where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactiveToo, enabledOnly);
        return found;
    }

    /// <summary>The nearest component on this object or above it.</summary>
    public T? GetAbove<T>(bool enabledOnly = false)
        where T : class => Get<T>(enabledOnly) ?? Parent?.GetAbove<T>(enabledOnly);

    public List<T> AllAbove<T>(bool enabledOnly = false)
        where T : class
    {
        var found = new List<T>();
        for (var at = this; at is not null; at = at.Parent)
            at.CollectOwn(found, enabledOnly);
        return found;
    }

    /// <summary>Has all that it shows once it is active decoded beside the frames. True when no picture of it has to be waited for.</summary>
    public bool PreparePictures()
    {
        var isReady = true;
        foreach (var drawable in AllBelow<Drawable>())
            isReady &= drawable is not { Enabled: true, Picture: { } picture } || picture.Prepare();
        return isReady || !World.Current.Host.HasWindow;
    }

    internal void CollectOwn<T>(List<T> found, bool enabledOnly)
    {
        foreach (var component in Components)
        {
            if (component is T fitting && Answers(component, enabledOnly))
                found.Add(fitting);
        }
    }

    internal void CollectBelow<T>(List<T> found, bool inactiveToo, bool enabledOnly)
    {
        CollectOwn(found, enabledOnly);
        foreach (var child in ChildSpan)
        {
            if (inactiveToo || child.active)
                child.CollectBelow(found, inactiveToo, enabledOnly);
        }
    }

    // A destroyed object still finds its components: they work with each other in their last hooks.
    private bool Answers(Component component, bool enabledOnly) =>
        (component.Exists || !Exists) && (component.Enabled || !enabledOnly);
}
