/*
 * Advances the physics by one fixed step per call of Step. Solids and movers that no longer fit
 * the scene are dropped first; then new dynamic bodies get a Mover, the movers prepare, the solids
 * are put in place, the library runs, and the movers finish. Both dictionaries outlive a step, so
 * this clearing is what keeps them in line with the engine's bodies and shapes.
 */
using nkast.Aether.Physics2D.Dynamics;
using Sim = nkast.Aether.Physics2D;

namespace Engine2D;

/// <summary>
/// Moves the bodies. The library sees only solid shapes: each dynamic body with its own, and every other shape as a
/// fixed thing that is put in its place before each step. So it never has a speed for what code moves.
/// </summary>
internal sealed class Solver
{
    private readonly Sim.Dynamics.World world = new(Sim.Common.Vector2.Zero);
    private readonly Dictionary<Body, Mover> movers = [];
    private readonly Dictionary<Shape, SolidShape> solids = [];
    private readonly List<Bounds> reaches = [];

    /// <summary>
    /// The filter casts each Tag to Shape and reads through it, so whatever is put into this world
    /// must carry its Shape there.
    /// </summary>
    public Solver() => world.ContactManager.ContactFilter = static (a, b) => MayCollide((Shape)a.Tag, (Shape)b.Tag);

    public void Step(List<Body> bodies, List<Shape> shapes)
    {
        DropWhatIsGone();
        foreach (var body in bodies)
        {
            if (IsDynamic(body) && !movers.ContainsKey(body))
                movers[body] = new Mover(body, world.CreateBody(bodyType: BodyType.Dynamic));
            else if (body is { Kind: BodyKind.Kinematic, Simulated: true, Object.IsHeldInScene: false })
                body.Object.Position += new Vector3(body.Velocity * Clock.PhysicsStep, 0);
        }
        foreach (var mover in movers.Values)
            mover.RideAlong();
        foreach (var mover in movers.Values)
            mover.BeforeStep();
        NoteReaches(shapes);
        foreach (var shape in shapes)
        {
            if (!IsSolid(shape))
                continue;
            if (!solids.TryGetValue(shape, out var solid))
                solids[shape] = solid = new SolidShape(shape, MoverOf(shape), world);
            // A shape with a Mover goes by that mover's IsFast; another asks whether a fast one
            // can get to it, so the reaches must be noted before this loop.
            solid.Follow(solid.Mover?.IsFast ?? IsReached(shape.Bounds));
        }

        world.Step(Clock.PhysicsStep);

        foreach (var mover in movers.Values)
            mover.AfterStep();
    }

    private static bool IsDynamic(Body body) => body is { Kind: BodyKind.Dynamic, Simulated: true, ActiveAndEnabled: true, Object.IsHeldInScene: false };

    private static bool IsSolid(Shape shape) => shape is { Area: false, Step.IsInWorld: true };

    private static bool MayCollide(Shape a, Shape b) =>
        a.Step.OnScreen == b.Step.OnScreen && Layers.Table.Meet(a.Object.Layer, b.Object.Layer, asSolids: true);

    // What falls or flies can only hit what it comes to in this step.
    private void NoteReaches(List<Shape> shapes)
    {
        reaches.Clear();
        foreach (var shape in shapes)
        {
            if (!IsSolid(shape) || MoverOf(shape) is not { IsFast: true } mover)
                continue;
            var (now, way) = (shape.Bounds, mover.Body.Velocity * Clock.PhysicsStep);
            // Covers start, end and what lies between: a shape from x 0 to 1 with a way of 3
            // reaches from 0 to 4.
            reaches.Add(now.Union(new(now.Min + way, now.Max + way)));
        }
    }

    private bool IsReached(Bounds shape)
    {
        foreach (var reach in reaches)
        {
            if (reach.Overlaps(shape))
                return true;
        }
        return false;
    }

    private Mover? MoverOf(Shape shape) => shape.Step.Body is { } body && IsDynamic(body) ? movers.GetValueOrDefault(body) : null;

    private void DropWhatIsGone()
    {
        foreach (var (shape, solid) in solids)
        {
            // For a fixed shape both sides are null, so it stays. Once its body is another or no
            // longer dynamic they differ, and Step makes a new solid if the shape is still solid.
            if (IsSolid(shape) && solid.Mover?.Body == (shape.Step.Body is { } body && IsDynamic(body) ? body : null))
                continue;
            solid.Remove();
            solids.Remove(shape);
        }
        foreach (var (body, mover) in movers)
        {
            if (IsDynamic(body))
                continue;
            // The loop above has already removed this body's solids, since IsDynamic fails there
            // too.
            world.Remove(mover.Simulated);
            movers.Remove(body);
        }
    }
}

internal static class SolverVectors
{
    public static Sim.Common.Vector2 ToSolver(this Vector2 vector) => new(vector.X, vector.Y);

    public static Vector2 FromSolver(this Sim.Common.Vector2 vector) => new(vector.X, vector.Y);
}
