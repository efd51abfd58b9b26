namespace Engine2D;

/// <summary>An outline that is solid, or an area that only reports what is in it. It moves, turns and mirrors with its object.</summary>
public abstract class Shape : Component
{
    /// <summary>Solid shapes count as touching within this gap; bodies come to rest with half of it.</summary>
    public const float TouchGap = 0.03f;

    private Convex[] pieces = [];
    private Bounds bounds;
    private bool isStale = true;
    private Matrix3x2 placedWith;

    public bool Area
    {
        get;
        set
        {
            if (field != value)
                EndPairs();
            Reshape(ref field, value);
        }
    }

    public Vector2 Offset
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>
    /// How much it holds back what slides along it: enough at first for a body to stand on a slope of thirty degrees. One shape
    /// with none makes the pair smooth.
    /// </summary>
    public float Friction
    {
        get;
        set => Reshape(ref field, value);
    } = 0.6f;

    /// <summary>The upright box around it in the world, right at once after any move.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>The nearest body on this object or above it.</summary>
    public Body? Body => Object.GetAbove<Body>(enabledOnly: true);

    internal bool IsInWorld => ActiveAndEnabled && Body is not { Simulated: false };

    /// <summary>Grows each time the shape is switched off. A pair from an earlier life has ended.</summary>
    internal int Life { get; private set; }

    /// <summary>Grows when the outline changes in any other way than by being shifted.</summary>
    internal int Form { get; private set; }

    internal ShapeInStep Step { get; } = new();

    internal ReadOnlySpan<Convex> Pieces
    {
        get
        {
            Refresh();
            return pieces;
        }
    }

    public bool Contains(Vector2 point)
    {
        foreach (var piece in Bounds.Contains(point) ? Pieces : [])
        {
            if (piece.Contains(point))
                return true;
        }
        return false;
    }

    /// <summary>Looks at the shapes as they stand now, whatever their layers.</summary>
    public bool Touches(Shape other) => IsInWorld && other.IsInWorld && Approach(other).Gap <= TouchGap;

    internal Approach Approach(Shape other)
    {
        var shared = Bounds.Grown(TouchGap).Intersect(other.Bounds.Grown(TouchGap));
        var nearest = Engine2D.Approach.Far;
        if (shared.IsEmpty)
            return nearest;
        foreach (var mine in pieces)
        {
            foreach (var theirs in other.pieces)
            {
                if (mine.Approach(theirs) is var approach && approach.Gap < nearest.Gap)
                    nearest = approach;
            }
        }
        // Of two parallel edges any point is the nearest, even a far corner of the floor.
        return nearest with { Point = Vector2.Clamp(nearest.Point, shared.Min, shared.Max) };
    }

    internal void EndPairs() => Life++;

    internal override void OnMoved() => isStale = true;

    internal override void OnLayerChanged()
    {
        Form++;
        if (Step.IsListed)
            Physics.World.Pairs.NoteLayerChange(this);
    }

    protected override void OnActivate() => Physics.World.Add(this);

    protected override void OnDeactivate() => EndPairs();

    /// <summary>Gives the pieces in the world, using the old ones again where it can.</summary>
    private protected abstract Convex[] Place(Convex[] old, Matrix3x2 toWorld);

    private protected void Reshape<T>(ref T stored, T value)
    {
        (stored, isStale) = (value, true);
        Form++;
    }

    private void Refresh()
    {
        if (!isStale)
            return;
        isStale = false;
        var toWorld = Matrix3x2.CreateTranslation(Offset) * Object.LocalToWorld;
        if (toWorld with { Translation = default } != placedWith with { Translation = default })
            Form++;
        placedWith = toWorld;
        pieces = toWorld.GetDeterminant() == 0 ? [] : Place(pieces, toWorld);
        bounds = pieces is [var first, ..] ? first.Bounds : new(toWorld.Translation, toWorld.Translation);
        foreach (var piece in pieces)
            bounds = bounds.Union(piece.Bounds);
    }
}
