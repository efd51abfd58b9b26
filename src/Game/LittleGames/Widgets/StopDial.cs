namespace Duskwharf;

/// <summary>The turning part of a knob on a scale of numbered stops. It turns to its stop and does not jump there.</summary>
public sealed class StopDial : Component
{
    public int Stops = 4;

    private const float StopAngle = 50, Quickness = 18;

    // Kept here, because an object's own angle starts anew after a full turn.
    private float angle;

    /// <summary>From 0, which is the leftmost.</summary>
    [NotData]
    public int Stop { get; set; }

    private float Goal => ((Stops - 1) / 2f - Stop) * StopAngle;

    /// <summary>Puts it there at once.</summary>
    public void Set(int stop)
    {
        Stop = stop;
        Object.LocalAngle = angle = Goal;
    }

    protected override void OnFrame() => Object.LocalAngle = angle = Mathx.Lerp(angle, Goal, Math.Min(Clock.Step * Quickness, 1));
}
