namespace Engine2D;

/// <summary>Fades, locks or hides from the pointer everything on its object and below it.</summary>
public sealed class CanvasGroup : Component, IUiElement
{
    public float Alpha
    {
        get;
        set => Change(ref field, Mathx.Clamp01(value));
    } = 1;

    public bool Interactable
    {
        get;
        set => Change(ref field, value);
    } = true;

    public bool BlocksPointer
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>The groups above this one do not count.</summary>
    public bool IgnoresParents
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>True when no group on the object or above it locks it.</summary>
    public static bool AllowInteraction(SceneObject? at) => at is null || (at.Get<CanvasGroup>(enabledOnly: true) is { } group
        ? group.Interactable && (group.IgnoresParents || AllowInteraction(at.Parent))
        : AllowInteraction(at.Parent));

    protected override void OnActivate() => Announce(Object);

    protected override void OnDeactivate() => Announce(Object);

    private static void Announce(SceneObject at)
    {
        if (!at.ActiveInScene)
            return;
        at.Tell(Hook.GroupChanged);
        for (var i = 0; i < at.ChildCount; i++)
            Announce(at.Child(i));
    }

    private void Change<T>(ref T stored, T value)
        where T : IEquatable<T>
    {
        if (stored.Equals(value))
            return;
        stored = value;
        if (ActiveAndEnabled)
            Announce(Object);
    }
}
