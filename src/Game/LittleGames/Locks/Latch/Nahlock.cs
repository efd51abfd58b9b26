namespace Duskwharf;

/// <summary>A slot of the board, or a latch that lies on one.</summary>
public sealed class Nahlock : Component
{
    public Type NahlockType;
    public Sprite? NormalSprite, SelectedSprite;

    /// <summary>Of a latch: shown while it is the chosen one.</summary>
    public SceneObject? Arrow;

    /// <summary>Of a slot: no latch can enter it from that side.</summary>
    public bool IsTopDirBreak, IsBottomDirBreak, IsLeftDirBreak, IsRightDirBreak;

    /// <summary>Of a latch: the slot on which it came to rest.</summary>
    public Nahlock? CurFittedNahlock;

    public enum Type
    {
        Normal,

        /// <summary>A slot that must be covered by a target.</summary>
        Terminus,

        /// <summary>A latch that is only in the way, or of help.</summary>
        Auxiliary,

        Target,
    }

    public enum Status
    {
        Unfocus,
        Focus,
        Selected,
    }

    public bool IsLatch => NahlockType is Type.Auxiliary or Type.Target;

    public Vector2 Place => Object.Position.XY;

    public Bounds Area => Object.Need<SpriteRenderer>().Bounds;

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            field = value;
            Object.Need<SpriteRenderer>().Sprite = value == Status.Selected ? SelectedSprite : NormalSprite;
            Arrow?.Active = value == Status.Focus;
        }
    }

    public bool IsBrokenTowards(Direction side) => side switch
    {
        Direction.Up => IsTopDirBreak,
        Direction.Down => IsBottomDirBreak,
        Direction.Left => IsLeftDirBreak,
        _ => IsRightDirBreak,
    };
}
