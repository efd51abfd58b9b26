namespace Engine2D;

/// <summary>A drawable of the scene: it lies where its sorting layer and order say. On a screen canvas only the order counts.</summary>
public abstract class SortedDrawable : Drawable
{
    public SortingLayer SortingLayer { get; set; }

    /// <summary>Within a sorting layer, a higher order lies in front.</summary>
    public int Order { get; set; }

    private protected Color ShownColor(float alpha) => Color * new Color(1, 1, 1, alpha);
}
