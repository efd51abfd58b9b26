namespace Duskwharf.LevelEdit.Move;

/// <summary>Each says what the <see cref="MovePart.TargetValue"/> of its part means.</summary>
public enum MoveType
{
    /// <summary>Nothing.</summary>
    Idel = -1,

    /// <summary>x is seconds.</summary>
    Stay,

    /// <summary>x is a place in the world.</summary>
    NormalHorizontal,

    /// <summary>y is a height in the world.</summary>
    Ladder,

    /// <summary>A point in the world, reached in a straight line.</summary>
    SpecialDirection,

    /// <inheritdoc cref="Stay"/>
    GoInDoor,

    /// <inheritdoc cref="NormalHorizontal"/>
    RunHorizontal,

    /// <summary>The speed at which its body leaves the ground.</summary>
    Jump,
}

public sealed class MovePart
{
    public MoveType MyMoveType;
    public Vector2 TargetValue;

    /// <summary>Played as the part begins; and, in a jump, as the fall does.</summary>
    public string AnimationName = "", AnimationName2 = "";
}

public sealed class MovePath
{
    public List<MovePart> Parts = [];
    public bool IsLoop;
}
