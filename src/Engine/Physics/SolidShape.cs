using nkast.Aether.Physics2D.Dynamics;
using Sim = nkast.Aether.Physics2D;

namespace Engine2D;

/// <summary>A solid shape as the solver knows it.</summary>
/// <param name="mover">The dynamic body that it belongs to; without one it stands fixed.</param>
internal sealed class SolidShape(Shape shape, Mover? mover, Sim.Dynamics.World world)
{
    private const float LeastSize = 0.001f;

    private readonly Sim.Dynamics.Body carrier = mover?.Simulated ?? world.CreateBody();
    private readonly List<Fixture> fixtures = [];
    private int? builtForm;
    private Vector2 builtOffset;

    public Mover? Mover => mover;

    /// <param name="expectsImpacts">The library's search for the moment of impact makes garbage, and is switched on the fixed side.</param>
    public void Follow(bool expectsImpacts)
    {
        carrier.IgnoreCCD = !expectsImpacts;
        var pieces = shape.Pieces;
        var origin = (mover?.Body.Object ?? shape.Object).Position.XY;
        if (mover is null && carrier.Position.FromSolver() != origin)
            carrier.Position = origin.ToSolver();
        var offset = shape.Object.Position.XY - origin;
        if (builtForm == shape.Form && Vector2.Distance(offset, builtOffset) < LeastSize)
            return;

        (builtForm, builtOffset) = (shape.Form, offset);
        RemoveFixtures();
        foreach (var piece in pieces)
        {
            if (piece.Bounds is not { Width: >= LeastSize, Height: >= LeastSize })
                continue;
            var fixture = new Fixture(Outline(piece, origin)) { Tag = shape, Friction = shape.Friction, Restitution = 0 };
            carrier.Add(fixture);
            fixtures.Add(fixture);
        }
        mover?.ApplyMass();
    }

    public void Remove()
    {
        RemoveFixtures();
        if (mover is null)
            world.Remove(carrier);
    }

    // Without a density the library takes the body's origin for the middle of the outline, and a box whose origin lies under
    // the floor falls through it.
    private static Sim.Collision.Shapes.Shape Outline(Convex piece, Vector2 origin) => piece.IsCircle
        ? new Sim.Collision.Shapes.CircleShape(piece.Radius, density: 1) { Position = (piece.Corners[0] - origin).ToSolver() }
        : new Sim.Collision.Shapes.PolygonShape([.. piece.Corners.Select(corner => (corner - origin).ToSolver())], density: 1);

    private void RemoveFixtures()
    {
        foreach (var fixture in fixtures)
        {
            carrier.Remove(fixture);

            // The library's search tree remembers it until its place is taken again, and with the shape a whole level.
            fixture.Tag = null;
        }
        fixtures.Clear();
    }
}
