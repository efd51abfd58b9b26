using Sim = nkast.Aether.Physics2D;

namespace Engine2D;

/// <summary>A dynamic body as the solver knows it, with what has to be put right before and after each of its steps.</summary>
internal sealed class Mover
{
    private const float Dt = Clock.PhysicsStep;
    private const float LongestRide = 0.5f;
    private const float RestingSpeed = 0.05f;
    private const float StandingSpeed = 0.5f;

    // The upward part of a contact's normal from which it counts as ground.
    private const float LeastUpright = 0.5f;

    private Shape? support;
    private Mover? supportMover;
    private (SceneObject? Object, Vector2 Position) lastParent;
    private Vector2 acceleration;
    private int rodeInStep;

    public Mover(Body body, Sim.Dynamics.Body simulated)
    {
        (Body, Simulated) = (body, simulated);
        simulated.Tag = this;
        simulated.FixedRotation = true;
        simulated.SleepingAllowed = false;
    }

    public Body Body { get; }
    public Sim.Dynamics.Body Simulated { get; }

    /// <summary>It falls or flies, and so might pass through something within one step.</summary>
    public bool IsFast => Body.Velocity.Length() >= StandingSpeed;

    private Vector2 Position
    {
        get => Body.Object.Position.XY;
        set => Body.Object.Position = Body.Object.Position.WithXY(value);
    }

    public void ApplyMass() => Simulated.Mass = Body.Mass;

    /// <summary>Goes the way that code has moved its support since the last step. The lowest of a stack goes first.</summary>
    public void RideAlong()
    {
        if (rodeInStep == Clock.PhysicsStepCount || support is not { Step.IsInWorld: true })
            return;
        rodeInStep = Clock.PhysicsStepCount;
        supportMover?.RideAlong();
        var way = support.Object.Position.XY - support.Step.LastPosition;
        if (way == Vector2.Zero || way.Length() > LongestRide)
            return;
        // As a child of the moving thing it has come that far already.
        if (Body.Object.Parent is { } parent && parent == lastParent.Object)
            way -= parent.Position.XY - lastParent.Position;
        Position += way;
    }

    public void BeforeStep()
    {
        if (Simulated.Position.FromSolver() != Position)
            Simulated.Position = Position.ToSolver();
        if (Simulated.Mass != Body.Mass)
            ApplyMass();
        Body.IsSleeping &= Position == Body.SleptAt;

        // The library has no gravity scale, so its world has no gravity and we add the speed ourselves.
        acceleration = Body.IsSleeping ? Vector2.Zero : new Vector2(0, -Physics.Gravity * Body.GravityScale) + Body.Force * (1 / Simulated.Mass);
        Body.Force = Vector2.Zero;
        Body.Velocity = (Body.Velocity + acceleration * Dt) / (1 + Dt * Body.Damping);
        Simulated.LinearVelocity = Body.Velocity.ToSolver();
    }

    public void AfterStep()
    {
        var velocity = Simulated.LinearVelocity.FromSolver();
        var position = Simulated.Position.FromSolver();
        var hadSupport = support is not null;
        FindSupport();

        // The library moves by the new speed, half a step's gain too far. Giving that back makes free flight exact.
        if (velocity == Body.Velocity)
            position -= acceleration * (Dt * Dt / 2);
        if (support is not null && Math.Abs(velocity.Y) <= RestingSpeed)
            velocity.Y = 0;

        Body.IsSleeping &= support is not null || !hadSupport;
        Body.Velocity = velocity;
        Position = position;
        lastParent = (Body.Object.Parent, Body.Object.Parent?.Position.XY ?? default);
    }

    private void FindSupport()
    {
        (support, supportMover) = (null, null);
        var mostUpright = LeastUpright;
        for (var edge = Simulated.ContactList; edge is not null; edge = edge.Next)
        {
            var contact = edge.Contact;
            if (!contact.IsTouching)
                continue;
            contact.GetWorldManifold(out var fromAToB, out _);
            var (other, upright) = contact.FixtureA.Body == Simulated ? (contact.FixtureB, -fromAToB.Y) : (contact.FixtureA, fromAToB.Y);
            if (upright > mostUpright)
                (mostUpright, support, supportMover) = (upright, (Shape)other.Tag, other.Body.Tag as Mover);
        }
    }
}
