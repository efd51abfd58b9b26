namespace Duskwharf;

/// <summary>
/// A part of a trap that repeats one motion for as long as the trap is out. It begins anew, at the pace of the moment, each
/// time the trap is put up.
/// </summary>
public abstract class TowerClimbMotion : Component
{
    private Vector3 place;
    private float angle, seconds, cycles;

    /// <summary>Every second cycle runs backwards.</summary>
    protected virtual bool BackAndForth => true;

    /// <param name="way">How much of the motion is done.</param>
    protected abstract void Show(Vector3 place, float angle, float way);

    protected override void OnCreate() => (place, angle) = (Object.LocalPosition, Object.LocalAngle);

    protected override void OnActivate()
    {
        seconds = Object.Parent!.Need<TowerClimbSpeedControll>().GetDuraTime();
        cycles = 0;
        Show(place, angle, 0);
    }

    protected override void OnFrame()
    {
        cycles = (cycles + Clock.Step / seconds) % 2;
        Show(place, angle, cycles < 1 ? cycles : BackAndForth ? 2 - cycles : cycles - 1);
    }
}

/// <summary>Slides to the side and back.</summary>
public sealed class TowerClimbMove : TowerClimbMotion
{
    public float LeftX;

    protected override void Show(Vector3 place, float angle, float way) => Object.LocalPosition = place with { X = place.X + LeftX * way };
}

/// <summary>Swings.</summary>
public sealed class TowerClimbRotation1 : TowerClimbMotion
{
    public float MaxAngle;

    protected override void Show(Vector3 place, float angle, float way) => Object.LocalAngle = angle + MaxAngle * way;
}

/// <summary>Turns on and on. What looks the same after a part of a full turn can make that part its cycle.</summary>
public sealed class TowerClimbRotation2 : TowerClimbMotion
{
    public float Angle;

    protected override bool BackAndForth => false;

    protected override void Show(Vector3 place, float angle, float way) => Object.LocalAngle = angle + Angle * way;
}
