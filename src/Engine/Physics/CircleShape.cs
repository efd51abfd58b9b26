namespace Engine2D;

/// <summary>Stays a circle under any scale: the larger of the two counts.</summary>
public sealed class CircleShape : Shape
{
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    private protected override Convex[] Place(Convex[] old, Matrix3x2 toWorld)
    {
        var pieces = old is [] ? [new Convex(1)] : old;
        var scale = Vector2.Abs(Object.WorldScale);
        pieces[0].Place([Vector2.Zero], toWorld);
        pieces[0].Radius = Math.Abs(Radius) * Math.Max(scale.X, scale.Y);
        return pieces;
    }
}
