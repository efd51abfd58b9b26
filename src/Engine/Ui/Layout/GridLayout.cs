/*
 * Derives rows and columns from the child count and the room, for the size of the block as well as
 * for each child's cell.
 */
namespace Engine2D;

/// <summary>Children in cells of one size, row by row from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize
    {
        get;
        set => Reshape(ref field, value);
    } = new(100);

    public Vector2 Spacing
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>With 0, as many as fit.</summary>
    public int Columns
    {
        get;
        set => Reshape(ref field, value);
    }

    private Vector2 Pitch => CellSize + Spacing;
    /// <summary>
    /// The last cell needs no gap, so one is added to the room: cells of 100 with gaps of 10 fit
    /// three times into 320, as 330 / 110. The 0.001 keeps rounding from losing a column.
    /// </summary>
    private int ColumnCount => Columns > 0 ? Columns : Math.Max(1, (int)((Room.Width + Spacing.X + 0.001f) / Pitch.X));

    /// <summary>
    /// Without children, the formula would give a negative width once there is spacing.
    /// </summary>
    private protected override Vector2 Measure(List<Rect> children) => children.Count == 0
        ? Vector2.Zero
        : new Vector2(Math.Min(children.Count, ColumnCount), (children.Count - 1) / ColumnCount + 1) * Pitch - Spacing;

    private protected override void Arrange(List<Rect> children, Bounds block)
    {
        for (var i = 0; i < children.Count; i++)
        {
            var (row, column) = Math.DivRem(i, ColumnCount);
            children[i].Size = CellSize;
            Put(children[i], new Bounds(block.Min.X + column * Pitch.X, block.Max.Y - row * Pitch.Y - CellSize.Y, CellSize.X, CellSize.Y));
        }
    }
}
