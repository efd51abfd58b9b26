using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// Triangles with a sprite, a colour for each point, or both: light cones, water, pieces of any outline. Change the lists
/// whenever you like; the next frame shows it.
/// </summary>
public sealed class MeshRenderer : SortedDrawable
{
    private readonly Source drawn = new();
    private SKVertices? vertices;

    /// <summary>On the object.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>Three numbers of points for each. With none, the points are the outline of one convex piece.</summary>
    public List<int> Triangles { get; } = [];

    /// <summary>Where each point lies on the sprite, in fractions from its lower left corner. With none, the sprite is stretched over all.</summary>
    public List<Vector2> SpritePoints { get; } = [];

    /// <summary>One for each point, multiplied into the rest. May be left out.</summary>
    public List<Color> Colors { get; } = [];

    public Sprite? Sprite { get; set; }

    internal override void Draw(Painter painter, float alpha)
    {
        if (Points.Count < 3 || !painter.Sees(Bounds.Around(CollectionsMarshal.AsSpan(Points)), Object.LocalToWorld))
            return;
        var picture = MaterialIfAny?.GetTexture(Shader.MainTexture) is { } replacement ? Sprite.From(replacement) : Sprite;
        var color = ShownColor(alpha) * (MaterialIfAny?.GetColor(Shader.TintColor) ?? Color.White);
        if (color.A <= 0)
            return;
        if (vertices is null || !drawn.IsLike(this, picture, color))
        {
            drawn.Take(this, picture, color);
            vertices?.Dispose();
            vertices = drawn.Build();
        }
        painter.DrawVertices(vertices, Object.LocalToWorld, picture, MaterialIfAny);
    }

    /// <summary>What the vertices were made from.</summary>
    private sealed class Source
    {
        private readonly List<Vector2> points = [], spritePoints = [];
        private readonly List<int> triangles = [];
        private readonly List<Color> colors = [];
        private Bounds frame;
        private Color tint;

        // Kept, because a mesh that moves is built anew in each frame.
        private SKPoint[] places = [], pixels = [];
        private SKColor[] tints = [];
        private ushort[] corners = [];

        public bool IsLike(MeshRenderer mesh, Sprite? picture, Color color) =>
            tint == color && frame == FrameOf(picture) && Same(points, mesh.Points) && Same(spritePoints, mesh.SpritePoints)
            && Same(triangles, mesh.Triangles) && Same(colors, mesh.Colors);

        public void Take(MeshRenderer mesh, Sprite? picture, Color color)
        {
            (tint, frame) = (color, FrameOf(picture));
            Refill(points, mesh.Points);
            Refill(spritePoints, mesh.SpritePoints);
            Refill(triangles, mesh.Triangles);
            Refill(colors, mesh.Colors);
        }

        public SKVertices Build()
        {
            var box = Bounds.Around(CollectionsMarshal.AsSpan(points));
            if (places.Length != points.Count)
                (places, pixels, tints) = (new SKPoint[points.Count], new SKPoint[points.Count], new SKColor[points.Count]);
            for (var i = 0; i < places.Length; i++)
            {
                var on = i < spritePoints.Count ? spritePoints[i] : (points[i] - box.Min) / Vector2.Max(box.Size, new(1e-6f));
                var pixel = frame.At(new(on.X, 1 - on.Y));
                places[i] = new(points[i].X, points[i].Y);
                pixels[i] = new(pixel.X, pixel.Y);
                tints[i] = (i < colors.Count ? colors[i] * tint : tint).ToSkia();
            }
            FindCorners();
            return SKVertices.CreateCopy(SKVertexMode.Triangles, places, pixels, tints, corners);
        }

        private void FindCorners()
        {
            var count = triangles.Count > 0 ? triangles.Count : 3 * (points.Count - 2);
            if (corners.Length != count)
                corners = new ushort[count];
            for (var i = 0; i < count; i++)
            {
                var corner = triangles.Count > 0 ? triangles[i] : i % 3 == 0 ? 0 : i / 3 + i % 3;
                corners[i] = (ushort)Math.Clamp(corner, 0, points.Count - 1);
            }
        }

        private static Bounds FrameOf(Sprite? picture) => picture?.FrameInPixels ?? default;

        private static bool Same<T>(List<T> one, List<T> other)
            where T : IEquatable<T> => CollectionsMarshal.AsSpan(one).SequenceEqual(CollectionsMarshal.AsSpan(other));

        private static void Refill<T>(List<T> mine, List<T> from)
        {
            mine.Clear();
            mine.AddRange(from);
        }
    }
}
