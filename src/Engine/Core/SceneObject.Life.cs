namespace Engine2D;

public sealed partial class SceneObject
{
    private bool active = true;
    private bool tornDown;

    /// <summary>The object's own flag. Hooks run inside the call that changes it.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || !Exists)
                return;
            World.CheckThread();
            active = value;
            Parent?.NoteChildrenChanged();
            FollowParent();
        }
    }

    /// <summary>True when this object and all above it are active and none of them has been destroyed.</summary>
    public bool ActiveInScene { get; private set; }

    public bool Exists { get; private set; } = true;

    /// <summary>
    /// No time passes for this object and all below it while the rest of the scene goes on. They are drawn, but their hooks, routines,
    /// animations and bodies rest, so nobody there can free himself.
    /// </summary>
    public bool IsHeld
    {
        get;
        set
        {
            if (field == value || (value && !Exists))
                return;
            field = value;
            World.HeldObjects += value ? 1 : -1;
        }
    }

    internal bool IsHeldInScene => World.HeldObjects > 0 && (IsHeld || Parent is { IsHeldInScene: true });

    /// <summary>False for the parts of a template, and of a copy in the making.</summary>
    internal bool IsInWorld { get; private set; }

    /// <summary>From now on the object reads as gone and nobody meets it; its last hooks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (!Exists)
            return;
        Vanish();
        Destruction.Enqueue(this);
    }

    public void Destroy(float afterSeconds) => Routines.CallLater(afterSeconds, Destroy, this, name: null, default);

    /// <summary>Destroys the object and runs its last hooks inside this call.</summary>
    public void DestroyNow()
    {
        if (Exists)
            Vanish();
        if (tornDown)
            return;
        tornDown = true;
        using (var affected = Scratch<Component>.Rent())
        {
            CollectComponents(affected.List);
            foreach (var component in affected.List)
                component.FollowActivity();
        }
        TearDown();
    }

    /// <summary>Takes the object out of its scene, so that it outlasts scene changes until it is given a parent.</summary>
    public void KeepAcrossScenes()
    {
        if (!Exists)
            return;
        SetParent(null);
        LeaveSiblings();
        JoinSiblings(null, Scenes.Kept);
    }

    /// <summary>Brings a tree that was built outside the scenes to life: all are created first, then all are activated.</summary>
    internal void Enter(SceneObject? parent) => Enter([this], parent);

    internal static void Enter(ReadOnlySpan<SceneObject> trees, SceneObject? parent)
    {
        using var affected = Scratch<Component>.Rent();
        foreach (var tree in trees)
        {
            if (tree.Parent != parent || parent is null)
                tree.Link(parent, parent is null ? Scenes.Current : null);
            tree.Register();
            tree.UpdateActivity(affected.List);
            if (parent is { tornDown: true })
                tree.Destroy();
        }
        RunActivityHooks(affected.List, created: true);
    }

    private void Register()
    {
        IsInWorld = true;
        foreach (var component in Components)
            World.Hooks.Add(component);
        foreach (var component in Components)
            component.OnEntering();
        foreach (var child in ChildSpan)
            child.Register();
    }

    private void FollowParent()
    {
        using var affected = Scratch<Component>.Rent();
        UpdateActivity(affected.List);
        RunActivityHooks(affected.List, created: ActiveInScene);
    }

    private static void RunActivityHooks(List<Component> affected, bool created)
    {
        if (created)
        {
            foreach (var component in affected)
                component.CreateIfDue();
        }
        foreach (var component in affected)
            component.FollowActivity();
    }

    // The flags of the whole tree are right before the first hook looks at them.
    private void UpdateActivity(List<Component>? affected)
    {
        var now = active && IsInWorld && Exists && (Parent?.ActiveInScene ?? true);
        if (now == ActiveInScene)
            return;
        ActiveInScene = now;
        affected?.AddRange(Components);
        foreach (var child in ChildSpan)
            child.UpdateActivity(affected);
    }

    private void Vanish()
    {
        World.CheckThread();
        Exists = false;
        LeaveSiblings();
        UpdateActivity(null);
    }

    private void CollectComponents(List<Component> found)
    {
        found.AddRange(Components);
        foreach (var child in ChildSpan)
            child.CollectComponents(found);
    }

    private void TearDown()
    {
        Exists = IsHeld = false;
        tornDown = true;
        for (var i = 0; i < components.Count; i++)
            components[i].TearDown();
        foreach (var child in Children)
        {
            // A hook may have moved the child to safety.
            if (child.Parent == this && !child.tornDown)
                child.TearDown();
        }
    }
}
