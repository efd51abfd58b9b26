namespace Engine2D;

public enum BodyKind
{
    /// <summary>Falls, and is stopped by solid shapes.</summary>
    Dynamic,

    /// <summary>Moves only by code and by its velocity.</summary>
    Kinematic,

    Static,
}

/// <summary>
/// Gives weight to the shapes on its object and below it, and makes them felt before they ever move. Writing the
/// object's position is the normal way to move it; the velocity stays. A body never turns by itself.
/// </summary>
public sealed class Body : Component
{
    private const float LongestSmoothedStep = 0.5f;

    private Vector2 velocity;
    private Vector2 beforeStep, afterStep;

    public BodyKind Kind { get; set; }
    public float GravityScale { get; set; } = 1;

    /// <summary>The part of its speed that it loses in a second, roughly.</summary>
    public float Damping { get; set; }

    public float Mass { get; set; } = 1;

    public Vector2 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            IsSleeping &= value == Vector2.Zero;
        }
    }

    /// <summary>Off, the body and its shapes are out of the world.</summary>
    public bool Simulated
    {
        get;
        set
        {
            if (field && !value && WasCreated)
                Object.AllBelow<Shape>().FindAll(shape => shape.Body == this).ForEach(shape => shape.EndPairs());
            field = value;
        }
    } = true;

    public bool IsSleeping { get; internal set; }

    internal bool IsListed { get; set; }
    internal Vector2 Force { get; set; }
    internal Vector2 SleptAt { get; private set; }

    /// <summary>Where it is seen: between its last two places, since there are fewer steps than frames. A camera follows this.</summary>
    public Vector2 ShownPosition => Object.Position.XY + Lag;

    /// <summary>Whoever is put elsewhere between two steps, or far away in one, is seen there at once.</summary>
    internal Vector2 Lag => beforeStep == afterStep || Object.Position.XY != afterStep || Vector2.Distance(beforeStep, afterStep) > LongestSmoothedStep
        ? Vector2.Zero
        : (beforeStep - afterStep) * (1 - Clock.PhysicsFraction);

    /// <summary>Stops it and holds it against gravity until it is moved, hit, given a velocity, or loses what it stands on.</summary>
    public void Sleep() => (velocity, Force, IsSleeping, SleptAt) = (Vector2.Zero, Vector2.Zero, true, Object.Position.XY);

    /// <summary>Acts during the next physics step.</summary>
    public void AddForce(Vector2 force)
    {
        Force += force;
        IsSleeping = false;
    }

    internal void BeginStep() => beforeStep = Object.Position.XY;

    internal void EndStep() => afterStep = Object.Position.XY;

    protected override void OnActivate() => Physics.World.Add(this);
}
