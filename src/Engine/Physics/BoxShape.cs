/*
 * Turns a size into one convex piece of four corners around the local origin.
 */
namespace Engine2D;

public sealed class BoxShape : Shape
{
    public Vector2 Size
    {
        get;
        set => Reshape(ref field, value);
    } = Vector2.One;

    private protected override Convex[] Place(Convex[] old, Matrix3x2 toWorld)
    {
        var pieces = old is [] ? [new Convex(4)] : old;
        var half = Vector2.Abs(Size) / 2;
        // Counter-clockwise from the lower left, as Outward in Convex needs.
        pieces[0].Place([-half, half with { Y = -half.Y }, half, half with { X = -half.X }], toWorld);
        return pieces;
    }
}
