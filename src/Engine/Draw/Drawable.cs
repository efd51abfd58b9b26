namespace Engine2D;

/// <summary>A component that is seen.</summary>
public abstract class Drawable : Component
{
    private Material? material;

    /// <summary>Multiplied into what is drawn.</summary>
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>From its first use on this is the component's own copy, so that changing it touches nobody else.</summary>
    [CopiedByHand]
    public Material Material
    {
        get => material is { IsShared: false } ? material : material = material is null ? new() : new(material);
        set => material = value;
    }

    internal Material? MaterialIfAny => material;

    /// <summary>What it takes its pixels from, where it shows a picture.</summary>
    internal virtual Texture? Picture => null;

    /// <param name="alpha">What the canvas groups above leave of it.</param>
    internal abstract void Draw(Painter painter, float alpha);

    internal override void OnCopied(Component original)
    {
        material = ((Drawable)original).material;
        if (material is { IsShared: false })
            material = new(material);
    }
}
