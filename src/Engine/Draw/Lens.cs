using SkiaSharp;

namespace Engine2D;

/// <summary>Shows what lies under it larger, softer, or both. It draws that a second time, so keep it no larger than it must be.</summary>
public sealed class Lens : SortedDrawable
{
    private readonly SKRoundRect outline = new();

    /// <summary>In the units of the object.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>An ellipse; otherwise a box.</summary>
    public bool Round { get; set; } = true;

    public float Zoom { get; set; } = 2;

    /// <summary>How far the picture is smeared, in pixels of the screen; 0 leaves it sharp.</summary>
    public float Blur { get; set; }

    /// <summary>Layers that only the lens shows, besides those that its camera does.</summary>
    public LayerMask Reveals { get; set; }

    /// <summary>A small picture of what lies under it, for the blur.</summary>
    internal RenderTarget? Soft { get; set; }

    internal Bounds Frame => Bounds.Around(Vector2.Zero, Size);

    // Only the renderer knows what lies under it.
    internal override void Draw(Painter painter, float alpha)
    {
    }

    internal void ClipTo(SKCanvas canvas)
    {
        if (Round)
            outline.SetOval(Frame.ToSkia());
        else
            outline.SetRect(Frame.ToSkia());
        canvas.ClipRoundRect(outline, antialias: true);
    }

    protected override void OnDeactivate()
    {
        Soft?.Free();
        Soft = null;
    }
}
