namespace Duskwharf;

/// <summary>A place on a track where the pin can rest.</summary>
public sealed class RotateUnlockTransferPoint : Component
{
    public const float MAX_CONNECT_DISTANCE = 2.65f, APPROXIMATE_DISTANCE = 0.005f;

    /// <summary>Where the pin may go from here, if it lies straight ahead.</summary>
    public List<RotateUnlockTransferPoint> TouchablePointList = [];

    /// <summary>The way out.</summary>
    public bool IsTerminalPoint;

    /// <summary>The track on which it lies.</summary>
    [NotData]
    public RotateLockLine? HostLine { get; set; }

    /// <summary>The nearest that way, or none.</summary>
    public RotateUnlockTransferPoint? GetTargetPointByDirection(Direction direction)
    {
        var ahead = direction.ToVector();
        return TouchablePointList.Where(point => IsAhead(Away(point))).MinBy(point => Vector2.Dot(Away(point), ahead));

        bool IsAhead(Vector2 away) =>
            Vector2.Dot(away, ahead) is > 0 and <= MAX_CONNECT_DISTANCE && Math.Abs(away.X * ahead.Y - away.Y * ahead.X) <= APPROXIMATE_DISTANCE;
    }

    private Vector2 Away(RotateUnlockTransferPoint point) => (point.Object.Position - Object.Position).XY;
}

/// <summary>A track on a ring or on the frame.</summary>
public sealed class RotateLockLine : Component
{
    private BoxShape? _LineCollider;

    public float Left => _LineCollider!.Bounds.Min.X;
    public float Right => _LineCollider!.Bounds.Max.X;
    public float Top => _LineCollider!.Bounds.Max.Y;
    public float Bottom => _LineCollider!.Bounds.Min.Y;

    public void Initialize()
    {
        _LineCollider = Object.Need<BoxShape>();
        Object.AllBelow<RotateUnlockTransferPoint>().ForEach(point => point.HostLine = this);
    }
}
