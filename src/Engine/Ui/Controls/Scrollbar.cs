namespace Engine2D;

/// <summary>A slider whose handle is as long as the part that is seen. Its value runs from 0 at the bottom to 1 at the top.</summary>
public class Scrollbar : Slider
{
    public Scrollbar() => Vertical = true;

    /// <summary>The length of the handle, as a part of its track.</summary>
    public float Size
    {
        get;
        set
        {
            field = Mathx.Clamp01(value);
            PlaceParts();
        }
    } = 0.2f;

    private protected override float HandleLength => Size;
}
