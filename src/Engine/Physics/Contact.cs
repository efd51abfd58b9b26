namespace Engine2D;

/// <summary>Two shapes that touch, as one of them sees it. The other one may have been destroyed; its fields stay readable.</summary>
/// <param name="Layer">The other shape's layer when the pair began.</param>
/// <param name="Normal">Points from the other shape to this one.</param>
/// <param name="LayerOnly">This enter or exit comes from a change of layer alone: the shapes never parted.</param>
public readonly record struct Contact(Shape Mine, Shape Other, int Layer, Vector2 Point, Vector2 Normal, bool LayerOnly)
{
    public SceneObject OtherObject => Other.Object;
    public string Tag => Other.Object.Tag;
}

internal enum ContactPhase
{
    Enter,
    Stay,
    Exit,
}

// These hooks come only within physics steps, to the components on the shape's object and on its body's object.
public abstract partial class Component
{
    protected virtual void OnAreaEnter(Contact contact) { }

    protected virtual void OnAreaStay(Contact contact) { }

    /// <summary>Not called on the side that was switched off.</summary>
    protected virtual void OnAreaExit(Contact contact) { }

    protected virtual void OnHitEnter(Contact contact) { }

    protected virtual void OnHitStay(Contact contact) { }

    /// <inheritdoc cref="OnAreaExit"/>
    protected virtual void OnHitExit(Contact contact) { }

    internal void Call(ContactPhase phase, bool solid, Contact contact)
    {
        try
        {
            switch (phase, solid)
            {
                case (ContactPhase.Enter, false): OnAreaEnter(contact); break;
                case (ContactPhase.Stay, false): OnAreaStay(contact); break;
                case (ContactPhase.Exit, false): OnAreaExit(contact); break;
                case (ContactPhase.Enter, true): OnHitEnter(contact); break;
                case (ContactPhase.Stay, true): OnHitStay(contact); break;
                case (ContactPhase.Exit, true): OnHitExit(contact); break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
