namespace Duskwharf;

/// <summary>A piece with a length of pipe that joins two of its sides.</summary>
public sealed class AccessBoxBlock : TurningPiece
{
    /// <summary>The two sides, while the piece stands upright.</summary>
    public Direction Direction1, Direction2;

    public Direction CurrentDirection1 => Direction1.TurnedBy(Object.Angle);
    public Direction CurrentDirection2 => Direction2.TurnedBy(Object.Angle);

    public bool LeadsTo(Direction side) => side == CurrentDirection1 || side == CurrentDirection2;
}

public sealed class AccessBoxAxle : TurningAxle;
