namespace Duskwharf;

/// <summary>
/// A cable of the patch panel. Its place among its siblings is the row that it leads to, and the place of the line above it
/// is the row that it comes from.
/// </summary>
public sealed class PatchWire : Component
{
    /// <summary>The cable that stays in its row, and those that go one, two and more rows down.</summary>
    public List<Sprite> Shapes = [];

    /// <summary>By the row that it comes from. With none it keeps its own.</summary>
    public List<Color> Colors = [];

    public float RowHeight = 140;

    protected override void OnCreate()
    {
        var from = Object.GetAbove<SignalOutputLine>()!.Object.SiblingIndex;
        var (rows, image) = (Object.SiblingIndex - from, Object.Need<Image>());
        image.Sprite = Shapes[Math.Abs(rows)];
        image.Color = from < Colors.Count ? Colors[from] : image.Color;
        image.SetNativeSize();
        Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { Y = -rows * RowHeight / 2 };
        Object.LocalScale = new(1, rows < 0 ? -1 : 1);
    }
}
