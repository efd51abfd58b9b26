namespace Duskwharf;

/// <summary>A star over a target, which the sight wanders along. Whoever follows it keeps the record, and the target refills it.</summary>
public sealed class ShootRobotGameTargetInfo
{
    public Vector3 Center { get; internal set; }
    public float Range1 { get; internal set; }
    public float Range2 { get; internal set; }
    public List<Vector3> PointList { get; } = [];

    /// <summary>How far its points lie from the centre.</summary>
    public float Range3 { get; internal set; }
}

/// <summary>Two rings to shoot at: the inner one counts double.</summary>
public sealed class ShootRobotGameTarget : Component
{
    public float Range1 = 0.2f, Range2 = 0.8f, Range3 = 1;
    public int HP = 2;

    private const int Hit = 1, Broken = 2;
    private const int Points = 5;

    /// <summary>Every second of five points around a circle, so that the lines between them cross over the target.</summary>
    private static readonly int[] star = [0, 2, 4, 1, 3];

    /// <summary>Tells a hit: 1 when it still stands, 2 when it is broken.</summary>
    public event Action<int>? onTargetBreak;

    public int CurrentHP { get; private set; }

    public ShootRobotGameTargetInfo TargetInfo { get; } = new();

    public Vector3 Center => Object.Position;

    public void Init() => CurrentHP = HP;

    public void Show(bool visible) => Object.Active = visible;

    /// <summary>Gives the same record every time, with a new star in it.</summary>
    public ShootRobotGameTargetInfo GetRandomPath()
    {
        (TargetInfo.Center, TargetInfo.Range1, TargetInfo.Range2, TargetInfo.Range3) = (Center, Range1, Range2, Range3);
        TargetInfo.PointList.Clear();
        var turn = Rng.Float(0, MathF.Tau);
        Span<Vector3> circle = stackalloc Vector3[Points];
        for (var i = 0; i < Points; i++)
        {
            var (y, x) = MathF.SinCos(turn + Rng.Float(i, i + 1) * MathF.Tau / Points);
            circle[i] = Center + Range3 * new Vector3(x, y, 0);
        }
        foreach (var i in star)
            TargetInfo.PointList.Add(circle[i]);
        return TargetInfo;
    }

    /// <returns>False for a miss.</returns>
    public bool Shoot(Vector3 shotPosition)
    {
        var distance = Vector3.Distance(shotPosition, Center);
        if (distance > Range2)
            return false;
        CurrentHP -= distance <= Range1 ? 2 : 1;
        onTargetBreak?.Invoke(CurrentHP < 1 ? Broken : Hit);
        return true;
    }
}
