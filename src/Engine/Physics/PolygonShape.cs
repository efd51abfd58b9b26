namespace Engine2D;

/// <summary>Any outline that does not cross itself, with its corners in either order.</summary>
public sealed class PolygonShape : Shape
{
    private List<Vector2[]>? triangles;

    /// <summary>Assign a new array to change the outline.</summary>
    public Vector2[] Points
    {
        get;
        set
        {
            triangles = null;
            Reshape(ref field, value);
        }
    } = [];

    private protected override Convex[] Place(Convex[] old, Matrix3x2 toWorld)
    {
        triangles ??= CutIntoTriangles([.. Points]);
        var pieces = old.Length == triangles.Count ? old : [.. triangles.Select(_ => new Convex(3))];
        for (var i = 0; i < pieces.Length; i++)
            pieces[i].Place(triangles[i], toWorld);
        return pieces;
    }

    // Cuts off one ear after the other: a corner whose triangle holds no other corner.
    private static List<Vector2[]> CutIntoTriangles(List<Vector2> outline)
    {
        if (outline.Select((corner, i) => Convex.Cross(corner, outline[(i + 1) % outline.Count])).Sum() < 0)
            outline.Reverse();
        var cut = new List<Vector2[]>();
        for (var i = 0; outline.Count >= 3 && i < outline.Count; i++)
        {
            var (a, b, c) = (outline[(i + outline.Count - 1) % outline.Count], outline[i], outline[(i + 1) % outline.Count]);
            var turn = Convex.Cross(b - a, c - b);
            if (turn < 0 || (turn > 0 && outline.Except([a, b, c]).Any(point => IsInside(point, a, b, c))))
                continue;
            if (turn > 0)
                cut.Add([a, b, c]);
            outline.RemoveAt(i);
            i = -1;
        }
        return cut;
    }

    private static bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c) =>
        Convex.Cross(b - a, point - a) >= 0 && Convex.Cross(c - b, point - b) >= 0 && Convex.Cross(a - c, point - c) >= 0;
}
