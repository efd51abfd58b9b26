namespace Duskwharf;

/// <summary>A bar with an indicator on it, and a marker over the range where the indicator should be.</summary>
public abstract class TimingBar : Component
{
    public required SpriteRenderer FoundationBar, BarIndicator;

    /// <summary>In the world, like all places on the bar.</summary>
    protected float IndicatorX
    {
        get => BarIndicator.Object.Position.X;
        set => BarIndicator.Object.Position = BarIndicator.Object.Position with { X = value };
    }

    protected void Mark(SpriteRenderer marker, float start, float end)
    {
        marker.Size = new(end - start, FoundationBar.Bounds.Size.Y);
        marker.Object.Position = new((start + end) / 2, FoundationBar.Object.Position.Y, 0);
    }
}
