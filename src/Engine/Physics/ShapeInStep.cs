namespace Engine2D;

/// <summary>What the physics step notes about a shape, so that it is looked up once and not for every pair.</summary>
internal sealed class ShapeInStep
{
    public bool IsListed { get; set; }
    public bool IsInWorld { get; set; }
    public bool OnScreen { get; set; }
    public Body? Body { get; set; }
    public Bounds Bounds { get; set; }

    /// <summary>Where it stood in its first step.</summary>
    public Bounds? FirstBounds { get; set; }

    public bool HasMoved { get; set; }

    /// <summary>The place of its object at the end of the last step.</summary>
    public Vector2 LastPosition { get; set; }

    /// <summary>Only a pair with a mover counts, so that scenery never sets off a trigger at load.</summary>
    public bool IsMover => Body is not null || HasMoved;
}
