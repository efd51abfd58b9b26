/*
 * Holds the geometry and rules of the block grid: which cells are free, where a block is drawn,
 * which one gets the focus next and when the way is clear. TryMoveBlock changes BlockPos at once
 * and lets the picture slide after it, so the tests do not depend on the animation. IsCheckEmpty
 * serves both the test of a move and that of success, and it knows the blocks in MyBlockList
 * alone, so AjustPosition has to fill an empty list first.
 */
namespace Duskwharf;

// A grid with blocks. It is solved when nothing lies on the straight way between two marks outside it.
public sealed partial class HackerLevel
{
    /// <summary>Found by itself when it is empty.</summary>
    public List<HackerBolck> MyBlockList = [];

    public HackerBolck? StartBlock, EndBlock;

    /// <summary>The size of a cell, and the gap between two.</summary>
    public Vector2 BlockRectSize, Space;

    /// <summary>Columns and rows.</summary>
    public Vector2 LevelSize;

    public int MaxSteps = 3;

    /// <summary>
    /// Compared with dot products of unit vectors, so these are cosines and not angles: 0.5 lets
    /// through what is less than 60 degrees off.
    /// </summary>
    private const float MINANGLE = 0.5f, ANGLE_45 = 0.526f;

    /// <summary>
    /// The order decides a diagonal: (1, 1) gives 0.707 for both right and up, and right is found
    /// first.
    /// </summary>
    private static readonly Vector2[] ways = [-Vector2.UnitX, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    [NotData]
    public HackerBolck? FocusBlock
    {
        get;
        set
        {
            // The new block gets the focus look even if IsSelected is true, so PointAt, Press and
            // MoveFocus change the focus only while nothing is chosen.
            field?.MyState = HackerBlockState.None;
            field = value;
            value?.MyState = HackerBlockState.IsFocus;
        }
    }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            FocusBlock?.MyState = value ? HackerBlockState.IsSelected : HackerBlockState.IsFocus;
            MyParentRoot.AudioChoose?.Play();
        }
    }

    private Vector2 Pitch => BlockRectSize + Space;

    /// <summary>By one cell. False if something is in the way.</summary>
    public bool TryMoveBlock(HackerBolck? block, Vector2 direction)
    {
        // Find returns zero if no way fits. A zero direction normalizes to NaN, fails the
        // comparisons and ends there too.
        var way = Array.Find(ways, way => Vector2.Dot(way, Vector2.Normalize(direction)) > ANGLE_45);
        if (block is null || way == Vector2.Zero)
            return false;
        if (!IsFree(block, way))
        {
            MyParentRoot.AudioRefuse?.Play();
            block.Refuse(way);
            return false;
        }
        MyParentRoot.AudioMove?.Play();
        block.BlockPos += way;
        block.SlideTo(PlaceOf(block));
        return true;
    }

    public bool IsCheckEmpty(int cx, int cy, HackerBolck? except = null) =>
        cx >= 0 && cy >= 0 && cx < LevelSize.X && cy < LevelSize.Y && !MyBlockList.Exists(block => block != except && block.Covers(cx, cy));

    /// <summary>With both marks inside the grid there is nothing to clear.</summary>
    public bool CheckSuccess()
    {
        // Without both marks the first move that succeeds solves the level.
        if (StartBlock is null || EndBlock is null)
            return true;
        // Marks at (2, -1) and (2, 6) in a grid of 6 by 6 give the corner (2, -1), hence the cells
        // from (2, 0) to (2, 5) if the start is one cell wide.
        var corner = Vector2.Min(StartBlock.BlockPos, EndBlock.BlockPos);
        var (from, size) = corner switch
        {
            { Y: < 0 } => (corner with { Y = 0 }, LevelSize with { X = StartBlock.BlockSize.X }),
            { X: < 0 } => (corner with { X = 0 }, LevelSize with { Y = StartBlock.BlockSize.Y }),
            _ => (default, default),
        };
        // For marks inside the grid the size is zero, so there are no cells, and All is true of
        // nothing.
        return CellsOf(from, size).All(cell => IsCheckEmpty((int)cell.X, (int)cell.Y));
    }

    /// <summary>Puts every block where its cell is.</summary>
    public void AjustPosition()
    {
        var blocks = Object.AllBelow<HackerBolck>();
        // A list that was filled by hand is kept as it is. The marks stay out of a found one, but
        // are placed below with the rest.
        if (MyBlockList is [])
            MyBlockList.AddRange(blocks.Where(block => block != StartBlock && block != EndBlock));
        blocks.ForEach(block => block.Object.LocalPosition = block.Object.LocalPosition.WithXY(PlaceOf(block)));
    }

    private static IEnumerable<Vector2> CellsOf(Vector2 corner, Vector2 size)
    {
        for (var x = 0; x < size.X; x++)
        {
            for (var y = 0; y < size.Y; y++)
                yield return corner + new Vector2(x, y);
        }
    }

    /// <summary>
    /// The block itself is excepted, since one that is two cells wide still covers one of its own
    /// cells after a step sideways.
    /// </summary>
    private bool IsFree(HackerBolck block, Vector2 way) => CellsOf(block.BlockPos + way, block.BlockSize).All(cell => IsCheckEmpty((int)cell.X, (int)cell.Y, block));

    private bool IsInGrid(Vector2 place) => new Bounds(Vector2.Zero, Pitch * LevelSize).Contains(place);

    /// <summary>
    /// A gap comes before the first cell as well. With cells of 50 and gaps of 4, column 2 begins
    /// at 2 * 54 + 4 = 112.
    /// </summary>
    private Vector2 PlaceOf(HackerBolck block) => Pitch * block.BlockPos + Space;

    private Bounds AreaOf(HackerBolck block) => new(PlaceOf(block), PlaceOf(block) + Pitch * block.BlockSize - Space);

    // To the block that lies nearest and straightest that way.
    private void MoveFocus(Vector2 direction)
    {
        // The direction must have length 1. One straight ahead at 200 scores 1 / 200 = 0.005 and
        // loses to one at 100 with a cosine of 0.8, which scores 0.008. If none fits, the default
        // tuple has a null Block.
        var next = MyBlockList.Where(block => block != FocusBlock)
            .Select(block => (Block: block, Way: AreaOf(block).Center - AreaOf(FocusBlock!).Center))
            .Select(one => (one.Block, Straight: Vector2.Dot(Vector2.Normalize(one.Way), direction), Far: one.Way.Length()))
            .Where(one => one.Straight > MINANGLE).OrderByDescending(one => one.Straight / one.Far).FirstOrDefault().Block;
        if (next is null)
        {
            MyParentRoot.AudioRefuse?.Play();
            return;
        }
        FocusBlock = next;
        MyParentRoot.AudioChoose?.Play();
    }
}
