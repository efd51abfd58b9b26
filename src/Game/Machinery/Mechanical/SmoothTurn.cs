namespace Duskwharf;

/// <summary>A picture that comes after when code turns the object above it from one stop to the next.</summary>
public sealed class SmoothTurn : Component
{
    public float DegreesPerSecond = 420;

    private float? shown;

    protected override void OnLateFrame()
    {
        var target = Object.Parent!.Angle;
        var way = Mathx.Angle360(target - (shown ?? target));
        way = way > 180 ? way - 360 : way;
        var step = Math.Clamp(way, -DegreesPerSecond * Clock.Step, DegreesPerSecond * Clock.Step);
        shown = Mathx.Angle360((shown ?? target) + step);
        Object.Angle = shown.Value;
    }

    protected override void OnDeactivate() => shown = null;
}
