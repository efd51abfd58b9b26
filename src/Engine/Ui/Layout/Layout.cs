namespace Engine2D;

/// <summary>A component that knows how large its object would like to be. <see cref="SizeFitter"/> asks it.</summary>
public interface IHasPreferredSize
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
}

/// <summary>A component that sets rectangles. It runs late in a frame in which something that it depends on has changed.</summary>
public abstract class LayoutPart : Component, IUiElement
{
    internal bool IsStale { get; set; }

    /// <summary>Asks for a new layout in this frame.</summary>
    public void Invalidate()
    {
        if (!IsStale && ActiveAndEnabled)
            Layout.Enqueue(this);
    }

    internal abstract void Apply();

    internal override void OnResized() => Invalidate();

    internal override void OnChildrenChanged() => Invalidate();

    protected override void OnActivate() => Invalidate();

    private protected void Change<T>(ref T stored, T value)
    {
        stored = value;
        Invalidate();
    }
}

public static class Layout
{
    // Each round settles one level of nesting at least. Layouts that push each other for ever go on in the next frame.
    private const int MostRounds = 16;

    private static readonly PerWorld<List<LayoutPart>> stale = new(() => []);

    /// <summary>Lays out a rectangle and everything below it at once, even while it is hidden.</summary>
    public static void Now(Rect rect)
    {
        var parts = rect.Object.AllBelow<LayoutPart>(enabledOnly: true);
        // Widths run down the tree, heights come back up, and places follow from both.
        foreach (var part in parts.Concat(Enumerable.Reverse(parts)).Concat(parts))
            part.Apply();
    }

    internal static void Enqueue(LayoutPart part)
    {
        part.IsStale = true;
        stale.Value.Add(part);
    }

    internal static void Settle()
    {
        Canvas.PlaceAll();
        var parts = stale.Value;
        for (var round = 0; round < MostRounds && parts.Count > 0; round++)
        {
            var count = parts.Count;
            for (var i = 0; i < count; i++)
            {
                parts[i].IsStale = false;
                if (parts[i].ActiveAndEnabled)
                    parts[i].Apply();
            }
            parts.RemoveRange(0, count);
        }
    }
}
