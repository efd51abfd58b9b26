/*
 * Runs a lock of sliding boxes: GameInitialize counts the cells, snaps each box to its own and
 * makes the target box the current one. Pointer events and GameInputHandle both work on
 * _CurSelectedBlock, which has to be Selected before keys or a pull move it; otherwise keys go
 * from box to box. TryMove asks GetTargetCellInfo for a free cell and starts Slide, which holds
 * IsLoseControl until the box arrives. Then the target's cell is compared with the terminal's, and
 * a match solves the lock.
 */
namespace Duskwharf;

/// <summary>
/// A cabinet packed with boxes. Each slides along its long side, one cell at a time, and one of them has to reach the goal
/// beside the board. They are chosen and moved with the pointer, or with keys alone.
/// </summary>
[NeedsStates("Lock", "AcquireLock_Open")]
public sealed class AcquireMedicamentGame : BaseLittleGame
{
    /// <summary>The board. Its drawn size and its place are those of the cells.</summary>
    public required SpriteRenderer PathBackgroundGraphic;

    public AudioSource? BlockMoveAudio, BlockChooseAudio;

    /// <summary>The side of a cell with its border, and the border that it shares with the next.</summary>
    public float LengthOfCellSide, SizeOfCellBorder;

    public required TerminalBlock TerminalBlock;
    public required Animator LockAnimator;

    private const float _BlockMoveVelocity = 3.75f, OpeningSeconds = 2.883f;

    private readonly Pull pull = new();
    private List<MovealeBlock> _OperCellArray = [];
    private MovealeBlock _TargetBlock = null!, _CurSelectedBlock = null!;
    private int _RowCount, _ColumnCount;

    /// <summary>
    /// Neighbouring cells share a border, so the way from one to the next is the side less one
    /// border.
    /// </summary>
    private Vector2 Step => new(LengthOfCellSide - SizeOfCellBorder);

    // Once one has been taken, the mouse may pass over others on its way to the place where that should go.
    public void OnBlockMouseEnter(MovealeBlock block)
    {
        if (_CurSelectedBlock.CurStatus != MovealeBlock.Status.Selected)
            Choose(block, MovealeBlock.Status.Focus);
    }

    public void OnBlockMouseDown(MovealeBlock block) => Choose(block, MovealeBlock.Status.Selected);

    // Whoever has pulled the box by its arrow has moved it already.
    public void OnMoveButtonClicked(BlockMouseMoveButton button)
    {
        if (!pull.HasMoved)
            TryMove(button.MoveDirection);
    }

    protected override void GameInitialize()
    {
        // Shared borders make the quotient fall short of the count, and rounding makes up for it.
        // Six cells of side 1.1 with a border of 0.1 measure 6.1; 6.1 / 1.1 is about 5.55, which
        // gives 6.
        var board = PathBackgroundGraphic.Bounds.Size;
        (_RowCount, _ColumnCount) = ((int)MathF.Round(board.Y / LengthOfCellSide), (int)MathF.Round(board.X / LengthOfCellSide));
        _OperCellArray = Object.AllBelow<MovealeBlock>();
        foreach (var block in _OperCellArray)
        {
            block.Initialize(this);
            block.Object.Position = block.Object.Position.WithXY(AnchorOf(block.Cell));
        }
        // Single throws unless exactly one box is of type Target. From here on the current box is
        // not null, which the methods below rely on.
        _CurSelectedBlock = _TargetBlock = _OperCellArray.Single(block => block.BlockType == MovealeBlock.Type.Target);
    }

    protected override void OnGameStarted()
    {
        _CurSelectedBlock.CurStatus = MovealeBlock.Status.Focus;
    }

    protected override void OnFrame()
    {
        if (LittleGameViewEx.MousePlace is { } pointer)
        {
            if (Mouse.Down(0) && !IsLoseControl && IsOnBoard(pointer))
            {
                // A press anywhere on the board or the goal selects the current box, also when it
                // lands beside it.
                _CurSelectedBlock.CurStatus = MovealeBlock.Status.Selected;
                pull.Begin(pointer, _CurSelectedBlock.TargetGraphic.Bounds, Step);
            }
            pull.Follow(pointer);
        }
        base.OnFrame();
    }

    protected override void GameInputHandle()
    {
        var isPicked = _CurSelectedBlock.CurStatus == MovealeBlock.Status.Selected;
        // A key goes before the pull, which is asked only while a box is picked. The pull is told
        // which ways are free, whereas a key may point at an obstacle and then gets the wrong
        // sound from TryMove.
        var direction = InputControl.ReadStepInGamePlaySystem().ToDirection() ?? (isPicked ? pull.Next(Step, way => GetTargetCellInfo(way) is not null) : null);
        if (direction is { } way)
        {
            if (isPicked)
                TryMove(way);
            else
                BlockNavigation(way);
        }
        // If a direction came in the same frame, BlockNavigation has already changed the current
        // box, and it is the new one that gets picked.
        if (InputControl.GetAKeyDownInGamePlaySystem())
            _CurSelectedBlock.CurStatus = isPicked ? MovealeBlock.Status.Focus : MovealeBlock.Status.Selected;
    }

    protected override void OnGameReset() { }

    private bool IsOnBoard(Vector2 place) => PathBackgroundGraphic.Bounds.Contains(place) || TerminalBlock.Object.Need<SpriteRenderer>().Bounds.Contains(place);

    private void Choose(MovealeBlock block, MovealeBlock.Status status)
    {
        if (IsLoseControl)
            return;
        // Choosing the same box again must not pass through Unfocus, or its status setter would
        // play the choosing sound once more.
        if (block != _CurSelectedBlock)
            _CurSelectedBlock.CurStatus = MovealeBlock.Status.Unfocus;
        _CurSelectedBlock = block;
        block.CurStatus = status;
    }

    private Vector2 AnchorOf(CellInfo cell)
    {
        var board = PathBackgroundGraphic.Bounds;
        var pitch = LengthOfCellSide - SizeOfCellBorder;
        // Rows count downwards while Y grows upwards. With side 1.1 and border 0.1, row 3, column
        // 2 lies 1.1 right of the board's left edge and 2.1 below its top.
        return new(board.Min.X + SizeOfCellBorder + pitch * (cell.CloumnIndex - 1), board.Max.Y - SizeOfCellBorder - pitch * (cell.RowIndex - 1));
    }

    private void TryMove(Direction direction)
    {
        if (IsLoseControl)
            return;
        // The arrow flashes for keys as well, and before the way is checked, so a blocked try
        // shows too.
        if (_CurSelectedBlock.SlidesTo(direction))
            _CurSelectedBlock.ButtonOf(direction)?.OnClicked();
        if (GetTargetCellInfo(direction) is { } cell)
            RunNow(Slide(_CurSelectedBlock, direction, cell));
        else
            PuzzleSounds.Wrong();
    }

    /// <summary>Where the chosen box gets by one step. None if something is in the way, or if it does not slide that way.</summary>
    private CellInfo? GetTargetCellInfo(Direction direction)
    {
        // The first cell is the box's new upper left, the second the one its leading edge enters.
        // A box two wide at row 3, column 2 going right gets (3, 3) and enters (3, 4). Testing
        // that one cell is enough, because a box is one cell wide across its way.
        var (block, (row, column)) = (_CurSelectedBlock, _CurSelectedBlock.Cell);
        if (!block.SlidesTo(direction))
            return null;
        var (cell, entered) = direction switch
        {
            Direction.Up => (new CellInfo(row - 1, column), new CellInfo(row - 1, column)),
            Direction.Right => (new(row, column + 1), new(row, column + block.WidthOfUnit)),
            Direction.Down => (new(row + 1, column), new(row + block.HeightOfUnit, column)),
            _ => (new(row, column - 1), new(row, column - 1)),
        };
        // Cells of the goal count as ground too, so a box can leave the board there.
        var isOnBoard = entered.RowIndex >= 1 && entered.RowIndex <= _RowCount && entered.CloumnIndex >= 1 && entered.CloumnIndex <= _ColumnCount;
        return (isOnBoard || TerminalBlock.IsContainCell(entered.RowIndex, entered.CloumnIndex))
            && !_OperCellArray.Exists(other => other != block && other.IsCellOccupy(entered.RowIndex, entered.CloumnIndex)) ? cell : null;
    }

    private IEnumerator Slide(MovealeBlock block, Direction direction, CellInfo cell)
    {
        // Without control no second slide can start, so Cell may keep its old value until the box
        // has arrived.
        IsLoseControl = true;
        BlockMoveAudio?.Play();
        var (start, end) = (block.Object.Position, AnchorOf(cell));
        // Only the axis of the move changes. MoveTowards has to land exactly on the target for the
        // loop to end.
        var target = direction is Direction.Left or Direction.Right ? start with { X = end.X } : start with { Y = end.Y };
        while (block.Object.Position != target)
        {
            yield return null;
            var (at, step) = (block.Object.Position, _BlockMoveVelocity * Clock.Step);
            block.Object.Position = at with { X = Mathx.MoveTowards(at.X, target.X, step), Y = Mathx.MoveTowards(at.Y, target.Y, step) };
        }
        block.Cell = cell;
        // Both cells are upper left ones and must be equal; touching the goal does not do. When
        // solved, control is not given back here.
        if (_TargetBlock.Cell == TerminalBlock.Cell)
            Solve(Open());
        else
            IsLoseControl = false;
    }

    private IEnumerator Open()
    {
        LockAnimator.Play("AcquireLock_Open");
        yield return Wait.Seconds(OpeningSeconds);
    }

    private void BlockNavigation(Direction direction)
    {
        var current = _CurSelectedBlock;
        // The nearest of the boxes that SeesThatWay allows. If there is none, the focus stays
        // where it is.
        var next = _OperCellArray.Where(block => block != current && current.SeesThatWay(block, direction))
            .MinBy(block => Vector2.Distance(PointOf(block), PointOf(current)));
        if (next is null)
            return;
        next.CurStatus = MovealeBlock.Status.Focus;
        current.CurStatus = MovealeBlock.Status.Unfocus;
        _CurSelectedBlock = next;
    }

    // Halfway along the upper or the left edge.
    private Vector2 PointOf(MovealeBlock block)
    {
        var (at, half) = (block.Object.Position.XY, SizeOfCellBorder * 0.5f);
        return block.HeightOfUnit < block.WidthOfUnit ? at + new Vector2(half * block.WidthOfUnit, -half) : at + new Vector2(half, -half * block.HeightOfUnit);
    }
}
