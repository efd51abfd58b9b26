namespace Duskwharf;

public sealed class Rotate : Component
{
    /// <summary>Degrees a second about each axis. The world is flat, so only z counts.</summary>
    public Vector3 rotation = new(10, -15, 7.5f);

    protected override void OnFrame() => Object.Turn(rotation.Z * Clock.Step);
}

/// <summary>Turns clockwise, and takes its time to follow a change of speed.</summary>
public sealed class RotateUtility : Component
{
    public float AnglePerSecond;

    /// <summary>By how many degrees a second the speed may change in a second.</summary>
    public float ChangePerSecond = 1;

    public float NowAnglePerSecond { get; private set; }

    protected override void OnStartup() => NowAnglePerSecond = AnglePerSecond;

    protected override void OnFrame()
    {
        NowAnglePerSecond = Mathx.MoveTowards(NowAnglePerSecond, AnglePerSecond, ChangePerSecond * Clock.Step);
        Object.Turn(-NowAnglePerSecond * Clock.Step);
    }
}
