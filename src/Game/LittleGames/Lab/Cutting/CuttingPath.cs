namespace Duskwharf;

/// <summary>The cut along one edge. It is seen through a mask that grows behind the gun, from either end.</summary>
public sealed class CuttingPath : Component
{
    public Axis PathAxis;

    /// <summary>For a cut to the right or down, and for one to the left or up.</summary>
    public required SpriteMask PositiveDirPath, NegativeDirPath;

    private SpriteMask? _CurUsePath;

    public enum Axis
    {
        Horizontal,
        Vertical,
    }

    /// <summary>Chooses the mask of a cut and shows it.</summary>
    public void GetPathByDir(Vector2 start, Vector2 target)
    {
        var isPositive = PathAxis == Axis.Vertical ? target.Y <= start.Y : target.X > start.X;
        _CurUsePath = isPositive ? PositiveDirPath : NegativeDirPath;
        Show(start);
        _CurUsePath.Object.Active = true;
    }

    /// <summary>Opens the cut as far as the gun has come.</summary>
    public void Show(Vector2 gun)
    {
        var (size, length) = (_CurUsePath!.Size!.Value, Vector2.Abs(gun - _CurUsePath.Object.Position.XY));
        _CurUsePath.Size = PathAxis == Axis.Vertical ? size with { Y = length.Y } : size with { X = length.X };
    }
}
