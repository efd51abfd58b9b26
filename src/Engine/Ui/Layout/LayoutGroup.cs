namespace Engine2D;

/// <summary>Places the active children in their order. Disabled, it leaves them where they are.</summary>
public abstract class LayoutGroup : LayoutPart, IHasPreferredSize
{
    /// <summary>May be negative.</summary>
    public Edges Padding
    {
        get;
        set => Reshape(ref field, value);
    }

    public Alignment Alignment
    {
        get;
        set => Change(ref field, value);
    }

    public float PreferredWidth => PreferredSize.X;
    public float PreferredHeight => PreferredSize.Y;

    private Vector2 PreferredSize
    {
        get
        {
            using var children = ActiveChildren();
            return Measure(children.List) + Padding.Size;
        }
    }

    private protected Bounds Room => Padding.Inside(Object.Rect.Box);

    internal override void Apply()
    {
        using var children = ActiveChildren();
        Arrange(children.List, Alignment.Place(Measure(children.List), Room));
    }

    /// <summary>The size of the block that the children make together.</summary>
    private protected abstract Vector2 Measure(List<Rect> children);

    private protected abstract void Arrange(List<Rect> children, Bounds block);

    private protected static void Put(Rect child, Bounds box) =>
        child.Object.LocalPosition = child.Object.LocalPosition.WithXY(box.At(child.Pivot));

    /// <summary>For changes that alter the preferred size.</summary>
    private protected void Reshape<T>(ref T stored, T value)
    {
        Change(ref stored, value);
        Object?.Get<SizeFitter>()?.Invalidate();
    }

    private Scratch<Rect> ActiveChildren()
    {
        var children = Scratch<Rect>.Rent();
        foreach (var child in Object.ChildSpan)
        {
            if (child.Active)
                children.List.Add(child.Rect);
        }
        return children;
    }
}
