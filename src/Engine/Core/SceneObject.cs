using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>A name, a place in a tree, a transform and components. Everything in a scene is one.</summary>
public sealed partial class SceneObject : IMortal
{
    private readonly List<Component> components = [];
    private Rect? rect;

    /// <summary>Makes an empty, active object below a parent, or at the top of the current scene.</summary>
    public SceneObject(string name = "Object", SceneObject? parent = null)
        : this(name, World.Current)
    {
        Enter(parent);
    }

    /// <summary>Makes an object outside every scene, where no hook runs: part of a template, or of a copy in the making.</summary>
    internal SceneObject(string name, World world)
    {
        Name = name;
        World = world;
        Id = (int)world.NextSerial();
    }

    public int Id { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>An index of <see cref="Layers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)value, (uint)Layers.Capacity, nameof(Layer));
            field = value;
            foreach (var component in Components)
                component.OnLayerChanged();
        }
    }

    /// <summary>The names from the top of the scene down to this object.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The rectangle of a UI object. It is added at the first use.</summary>
    public Rect Rect => rect ?? Add<Rect>();

    internal Rect? RectIfAny => rect;

    /// <summary>Written by <see cref="Foreground"/>.</summary>
    internal Front Front { get; set; }

    internal World World { get; }

    /// <summary>The components as they are now. Components added during a walk over them are not met.</summary>
    internal ReadOnlySpan<Component> Components => CollectionsMarshal.AsSpan(components);

    /// <summary>On an active object the component is created and activated inside this call.</summary>
    public T Add<T>()
        where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component whose data has been set beforehand.</summary>
    public Component Add(Component component)
    {
        World.CheckThread();
        if (component.Object is not null)
            throw new InvalidOperationException($"{component} belongs to an object already.");
        component.AttachTo(this);
        components.Add(component);
        if (component is Rect added)
            (rect = added).FollowObject();
        if (IsInWorld && Exists)
            World.Hooks.Add(component);
        if (ActiveInScene)
        {
            component.CreateIfDue();
            component.FollowActivity();
        }
        return component;
    }

    /// <summary>Destroys one component: it reads as gone at once, and is torn down at the end of the frame.</summary>
    public void Remove(Component component)
    {
        if (component.Object != this || !component.Exists)
            return;
        component.MarkRemoved();
        Destruction.Enqueue(component);
    }

    public override string ToString() => Path;

    internal void FinishRemoval(Component component)
    {
        component.FollowActivity();
        component.TearDown();
        components.Remove(component);
        if (component == rect)
            rect = null;
    }

    /// <summary>Calls a hook on every active component, with the freedom for each to change the object.</summary>
    internal void Tell(Hook hook)
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].ActiveAndEnabled)
                components[i].Call(hook);
        }
    }
}
