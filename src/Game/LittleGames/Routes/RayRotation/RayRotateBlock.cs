namespace Duskwharf;

public enum RayRotateBlockType
{
    /// <summary>Open on every side: the ray passes.</summary>
    None,

    /// <summary>The ray ends in it.</summary>
    Point,

    /// <summary>Open above and to the right: the ray turns.</summary>
    TwoRoad,

    /// <summary>Closed below: the ray splits.</summary>
    ThreeRoad,
}

public sealed class RayRotateBlock : TurningPiece
{
    public RayRotateBlockType MyType;

    /// <summary>The way that its picture faces while it is not turned.</summary>
    public Direction StartDirection;

    public Sprite? NoneSprite, PointSprite, TwoRoadSprite, ThreeRoadSprite;

    public Direction CurrentDirection => StartDirection.TurnedBy(Object.Angle);

    /// <summary>The ways out for a ray that travels so, the main one first. None where it is stopped.</summary>
    public (Direction First, Direction? Second)? Exits(Direction travel, bool isBranch)
    {
        var (entry, facing) = (travel.Clockwise(2), CurrentDirection);
        var (left, right) = (facing.Clockwise(3), facing.Clockwise(1));
        return MyType switch
        {
            RayRotateBlockType.None => (travel, null),
            RayRotateBlockType.ThreeRoad when isBranch => (travel, null),
            RayRotateBlockType.TwoRoad when entry == facing => (right, null),
            RayRotateBlockType.TwoRoad when entry == right => (facing, null),
            RayRotateBlockType.ThreeRoad when entry == left => (facing, right),
            RayRotateBlockType.ThreeRoad when entry == facing => (left, right),
            RayRotateBlockType.ThreeRoad when entry == right => (left, facing),
            _ => null,
        };
    }
}

public sealed class RayRotateAxle : TurningAxle;
