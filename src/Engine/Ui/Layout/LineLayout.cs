/*
 * Lines children up along one axis, given as a unit vector, so the same vector arithmetic serves
 * rows and columns. The base class gets the block's size from Measure, places that block inside
 * the padding and passes it to Arrange.
 */
namespace Engine2D;

/// <summary>Children in one line, each at its own size.</summary>
public abstract class LineLayout : LayoutGroup
{
    private readonly Vector2 along;

    private protected LineLayout(Vector2 along) => this.along = along;

    public float Spacing
    {
        get;
        set => Reshape(ref field, value);
    }

    private Vector2 Across => Vector2.One - along;

    private protected override Vector2 Measure(List<Rect> children)
    {
        // Without children the count less one would be -1 and take a spacing away, so it stops at
        // 0.
        var (length, breadth) = (along * Spacing * Math.Max(0, children.Count - 1), Vector2.Zero);
        foreach (var child in children)
            (length, breadth) = (length + child.Size * along, Vector2.Max(breadth, child.Size * Across));
        return length + breadth;
    }

    private protected override void Arrange(List<Rect> children, Bounds block)
    {
        var passed = Vector2.Zero;
        foreach (var child in children)
        {
            var size = child.Size * along + block.Size * Across;
            // Y points up, so a column fills from the block's top: with Max.Y 100, heights 20 and
            // 30 and spacing 5, the corners lie at 80 and 45.
            var corner = new Vector2(block.Min.X + passed.X, block.Max.Y - passed.Y - size.Y);
            Put(child, Alignment.Place(child.Size, new Bounds(corner, corner + size)));
            passed += (child.Size + new Vector2(Spacing)) * along;
        }
    }
}

/// <summary>From left to right.</summary>
public sealed class HorizontalLayout() : LineLayout(Vector2.UnitX);

/// <summary>From top to bottom.</summary>
public sealed class VerticalLayout() : LineLayout(Vector2.UnitY);
