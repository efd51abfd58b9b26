namespace Engine2D;

public readonly record struct RayHit(Vector2 Point, Vector2 Normal, float Distance, Shape Shape)
{
    public SceneObject Object => Shape.Object;
}

/// <summary>Queries. They see every move at once, even between steps and at time scale 0, and pass through areas unless asked.</summary>
public static class Physics
{
    public const float Gravity = 9.8f;

    private static readonly PerWorld<PhysicsWorld> world = new(() => new());

    internal static PhysicsWorld World => world.Value;

    /// <summary>The nearest shape of the scene on a ray. One in which the ray starts is hit at distance 0.</summary>
    /// <param name="mask">With none, <see cref="Layers.Queried"/>.</param>
    public static RayHit? Ray(Vector2 from, Vector2 direction, float length = float.PositiveInfinity, LayerMask? mask = null, bool areasToo = false)
    {
        var layers = mask ?? Layers.Queried;
        (direction, length) = direction == Vector2.Zero ? (Vector2.UnitX, 0) : (Vector2.Normalize(direction), length);
        var end = from + direction * Math.Min(length, 1e9f);
        var reach = new Bounds(Vector2.Min(from, end), Vector2.Max(from, end)).Grown(Shape.TouchGap);
        RayHit? nearest = null;
        foreach (var shape in World.Shapes)
        {
            if (!Fits(shape, layers, areasToo) || !shape.Bounds.Grown(Shape.TouchGap).Overlaps(reach))
                continue;
            foreach (var piece in shape.Pieces)
            {
                var hit = piece.Contains(from) ? new Approach(0, from, -direction) : piece.Cast(from, direction);
                if (hit.Gap <= length && hit.Gap < (nearest?.Distance ?? float.PositiveInfinity) && IsIn(shape, onScreen: false))
                    nearest = new RayHit(hit.Point, hit.Normal, hit.Gap, shape);
            }
        }
        return nearest;
    }

    /// <summary>The shapes over a point, front to back as they are drawn.</summary>
    /// <param name="onScreen">Look among the shapes below screen canvases, and not in the scene.</param>
    public static List<Shape> At(Vector2 point, LayerMask? mask = null, bool areasToo = false, bool onScreen = false)
    {
        using var items = Scratch<DrawItem>.Rent();
        DrawList.Collect(items.List, shapesToo: true);
        return
        [
            .. Enumerable.Reverse(items.List).Select(item => item.What).OfType<Shape>()
                .Where(shape => Fits(shape, mask ?? Layers.Queried, areasToo) && shape.Contains(point) && IsIn(shape, onScreen)),
        ];
    }

    private static bool Fits(Shape shape, LayerMask layers, bool areasToo) => layers.Has(shape.Object.Layer) && (areasToo || !shape.Area);

    private static bool IsIn(Shape shape, bool onScreen) => shape.IsInWorld && Canvas.IsOnScreen(shape.Object) == onScreen;
}
