namespace Duskwharf;

/// <summary>A cell, counted from 1 at the upper left.</summary>
public readonly record struct CellInfo(int RowIndex, int CloumnIndex);

/// <summary>A box on the board. Its place is its upper left corner.</summary>
public sealed class MovealeBlock : Component, IPointerEnter, IPointerDown
{
    public required SpriteRenderer TargetGraphic;
    public Sprite? UnfocusSprite, FocusSprite, SelectedSprite;

    /// <summary>Holds the two arrows, which are there while it is chosen.</summary>
    public required SceneObject MoveBtnTransform;

    /// <summary>To the left or down; to the right or up.</summary>
    public BlockMouseMoveButton? NegativeMoveButton, PositiveMoveButton;

    public Type BlockType;
    public int WidthOfUnit = 1, HeightOfUnit = 1;

    /// <summary>Its upper left cell.</summary>
    public int CurCellRowIndex, CurCellColumnIndex;

    private AcquireMedicamentGame? HostGame;

    public enum Type
    {
        Barrier,
        Target,
    }

    public enum Status
    {
        Unfocus,
        Focus,
        Selected,
    }

    public enum Direction
    {
        Vertical,
        Horizontal,
    }

    public Direction BlockDirection => WidthOfUnit >= HeightOfUnit ? Direction.Horizontal : Direction.Vertical;

    [NotData]
    public CellInfo Cell
    {
        get => new(CurCellRowIndex, CurCellColumnIndex);
        set => (CurCellRowIndex, CurCellColumnIndex) = value;
    }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            if (field == Status.Unfocus)
                HostGame?.BlockChooseAudio?.Play();
            field = value;
            Object.Get<BoxShape>()?.Enabled = value != Status.Selected;
            MoveBtnTransform.Active = value == Status.Selected;
            TargetGraphic.Sprite = value == Status.Selected ? SelectedSprite : value == Status.Focus ? FocusSprite : UnfocusSprite;
        }
    }

    public void Initialize(AcquireMedicamentGame host)
    {
        HostGame = host;
        NegativeMoveButton?.HostGame = host;
        PositiveMoveButton?.HostGame = host;
    }

    public BlockMouseMoveButton? ButtonOf(Duskwharf.Direction direction) =>
        direction is Duskwharf.Direction.Up or Duskwharf.Direction.Right ? PositiveMoveButton : NegativeMoveButton;

    /// <summary>A square one slides every way.</summary>
    public bool SlidesTo(Duskwharf.Direction direction) =>
        direction is Duskwharf.Direction.Up or Duskwharf.Direction.Down ? HeightOfUnit >= WidthOfUnit : WidthOfUnit >= HeightOfUnit;

    /// <summary>Its top row and its left column; the boxes are one cell wide.</summary>
    public bool IsCellOccupy(int row, int column) =>
        (row == CurCellRowIndex && column >= CurCellColumnIndex && column < CurCellColumnIndex + WidthOfUnit)
        || (column == CurCellColumnIndex && row >= CurCellRowIndex && row < CurCellRowIndex + HeightOfUnit);

    /// <summary>Whether keys can go on from here to another box. Sideways, one that begins a single row off is passed over when it looks the same, unless they stand side by side.</summary>
    public bool SeesThatWay(MovealeBlock other, Duskwharf.Direction direction)
    {
        var (down, right) = (other.CurCellRowIndex - CurCellRowIndex, other.CurCellColumnIndex - CurCellColumnIndex);
        var isSideBySide = down < HeightOfUnit && -down < other.HeightOfUnit;
        var isPassedOver = other.BlockDirection == BlockDirection && Math.Abs(right) == 1 && Math.Abs(down) == 1 && !isSideBySide;
        return direction switch
        {
            Duskwharf.Direction.Up => down < 0,
            Duskwharf.Direction.Down => down > 0,
            Duskwharf.Direction.Right => right > 0 && !isPassedOver,
            _ => right < 0 && !isPassedOver,
        };
    }

    public void OnPointerEnter(PointerInfo pointer) => HostGame?.OnBlockMouseEnter(this);

    public void OnPointerDown(PointerInfo pointer) => HostGame?.OnBlockMouseDown(this);
}

/// <summary>Where the wanted box has to go, in the cells of the board and usually beyond its edge.</summary>
public sealed class TerminalBlock : Component
{
    public int WidthOfUnit = 1, HeightOfUnit = 1, CurCellRowIndex, CurCellColumnIndex;

    public CellInfo Cell => new(CurCellRowIndex, CurCellColumnIndex);

    public bool IsContainCell(int row, int column) =>
        row >= CurCellRowIndex && row < CurCellRowIndex + HeightOfUnit && column >= CurCellColumnIndex && column < CurCellColumnIndex + WidthOfUnit;
}
