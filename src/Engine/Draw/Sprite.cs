namespace Engine2D;

/// <summary>A picture with a frame and a pivot. Its size comes from the frame and not from its pixels.</summary>
public sealed class Sprite : Resource
{
    /// <summary>Canvas units, which are also the units of the art, in one unit of the world.</summary>
    public const float PixelsPerUnit = 100;

    internal static readonly Bounds Whole = new(0, 0, 1, 1);

    internal Sprite(string path, Texture texture, Bounds rect, Vector2 pivot, Vector2 nativeSize)
        : base(path) => (Texture, Rect, Pivot, NativeSize) = (texture, rect, pivot, nativeSize);

    public Texture Texture { get; }

    /// <summary>The pixels in the texture, counted from its upper left corner.</summary>
    public Bounds Rect { get; }

    /// <summary>In fractions of the frame, from its lower left corner.</summary>
    public Vector2 Pivot { get; }

    /// <summary>The frame in canvas units.</summary>
    public Vector2 NativeSize { get; }

    /// <summary>The frame in units of the world, around the pivot.</summary>
    public Bounds Bounds => Bounds.AtPivot(NativeSize / PixelsPerUnit, Pivot);

    /// <summary>In canvas units: the rim that keeps its size when an image is stretched.</summary>
    public Edges Border { get; internal init; }

    /// <summary>What is seen of it, and so can be clicked.</summary>
    public Silhouette Silhouette { get; internal init; } = Silhouette.Frame;

    /// <summary>The part of the frame that <see cref="Rect"/> fills, in fractions. The rest is empty and has been cut off.</summary>
    internal Bounds Filled { get; init; } = Whole;

    /// <summary>The rows of <see cref="Rect"/> that hide everything behind them: the first, and the one after the last.</summary>
    internal Vector2 SolidRows { get; init; }

    /// <summary>Keeps the atlas loaded, so that a path always gives the same sprite.</summary>
    internal Atlas? Atlas { get; init; }

    /// <summary>Pixels of the texture in one unit of the world.</summary>
    internal float Resolution => Rect.Width / (Bounds.Width * Filled.Width);

    /// <summary>Where the whole frame would lie in the texture, its empty margins included.</summary>
    internal Bounds FrameInPixels
    {
        get
        {
            var size = Rect.Size / Filled.Size;
            var corner = Rect.Min - new Vector2(Filled.Min.X, 1 - Filled.Max.Y) * size;
            return new(corner, corner + size);
        }
    }

    internal ShownCopy? ShownCopy { get; set; }

    /// <summary>A sprite of 100 pixels a unit.</summary>
    public static Sprite From(Texture texture, Bounds rect, Vector2 pivot) => new("", texture, rect, pivot, rect.Size);

    public static Sprite From(Texture texture) => From(texture, new Bounds(0, 0, texture.Width, texture.Height), new Vector2(0.5f));

    /// <summary>Takes the pixels of the texture to their place, when the frame is laid over a box.</summary>
    internal Matrix3x2 PixelsTo(Bounds frame)
    {
        var box = frame.Part(Filled);
        var scale = new Vector2(box.Width / Rect.Width, -box.Height / Rect.Height);
        return new(scale.X, 0, 0, scale.Y, box.Min.X - Rect.Min.X * scale.X, box.Max.Y - Rect.Min.Y * scale.Y);
    }

    /// <summary>The pixels that lie in a part of the frame.</summary>
    internal Bounds PixelsIn(Bounds part)
    {
        var (from, to) = ((part.Min - Filled.Min) / Filled.Size, (part.Max - Filled.Min) / Filled.Size);
        return Rect.Part(new Bounds(new Vector2(from.X, 1 - to.Y), new Vector2(to.X, 1 - from.Y))).Intersect(Rect);
    }
}
