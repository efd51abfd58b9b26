namespace Engine2D;

/// <summary>Two points in fractions of the parent's box. Where they differ, the rectangle stretches with its parent.</summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max)
{
    public static readonly Anchors Center = new(new(0.5f), new(0.5f));

    internal static Anchors? From(float[] numbers) => numbers switch
    {
        [var x, var y] => new(new(x, y), new(x, y)),
        [var left, var bottom, var right, var top] => new(new(left, bottom), new(right, top)),
        _ => null,
    };
}

/// <summary>A width for each side of a box.</summary>
public readonly record struct Edges(float Left, float Bottom, float Right, float Top)
{
    public Vector2 Size => new(Left + Right, Bottom + Top);

    public Bounds Inside(Bounds box) => new(box.Min + new Vector2(Left, Bottom), box.Max - new Vector2(Right, Top));

    internal static Edges? From(float[] numbers) => numbers switch
    {
        [var all] => new(all, all, all, all),
        [var left, var bottom, var right, var top] => new(left, bottom, right, top),
        _ => null,
    };
}

/// <summary>Marks the components that make their object a UI object, one with a <see cref="Rect"/>.</summary>
internal interface IUiElement;

/// <summary>
/// The box of a UI object. Its anchored position and the object's local position are two views of one placement:
/// writing either changes the other.
/// </summary>
public sealed class Rect : Component
{
    private Vector2 anchoredPosition;

    public Anchors Anchors
    {
        get;
        set
        {
            field = value;
            FollowParent();
        }
    } = Anchors.Center;

    /// <summary>The pivot stays at the anchored position, so changing it moves the box.</summary>
    public Vector2 Pivot
    {
        get;
        set
        {
            field = value;
            FollowParent();
        }
    } = new(0.5f);

    /// <summary>How much larger the box is than the room between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get;
        set
        {
            field = value;
            FollowParent();
        }
    }

    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            anchoredPosition = value;
            FollowParent();
        }
    }

    /// <summary>The box in the object's own coordinates, whose origin is the pivot.</summary>
    public Bounds Box { get; private set; }

    [NotData]
    public Vector2 Size
    {
        get => SizeDelta + AnchorBox.Size;
        set => SizeDelta = value - AnchorBox.Size;
    }

    [NotData]
    public float Width
    {
        get => Size.X;
        set => SizeDelta = SizeDelta with { X = value - AnchorBox.Width };
    }

    [NotData]
    public float Height
    {
        get => Size.Y;
        set => SizeDelta = SizeDelta with { Y = value - AnchorBox.Height };
    }

    /// <summary>The upright box around it in the world; on a screen canvas that is reference pixels.</summary>
    public Bounds Bounds => Box.Transformed(Object.LocalToWorld);

    /// <summary>In the world: lower left, upper left, upper right, lower right.</summary>
    public Vector2[] Corners => Array.ConvertAll<Vector2, Vector2>([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], at => Object.ToWorld(Box.At(at)));

    private Bounds AnchorBox => (Object?.Parent?.RectIfAny?.Box ?? default).Part(new Bounds(Anchors.Min, Anchors.Max));

    public bool Contains(Vector2 worldPoint) =>
        Matrix3x2.Invert(Object.LocalToWorld, out var toLocal) && Box.Contains(Vector2.Transform(worldPoint, toLocal));

    internal void FollowObject() => anchoredPosition = Object.LocalPosition.XY - AnchorBox.At(Pivot);

    internal void FollowParent()
    {
        if (Object is null)
            return;
        Object.PlaceLocally(Object.LocalPosition.WithXY(AnchorBox.At(Pivot) + anchoredPosition));
        var box = Bounds.AtPivot(Size, Pivot);
        if (Box == box)
            return;
        Box = box;
        foreach (var child in Object.ChildSpan)
            child.RectIfAny?.FollowParent();
        foreach (var component in Object.Components)
            component.OnResized();
        Object.Parent?.NoteChildrenChanged();
    }
}
