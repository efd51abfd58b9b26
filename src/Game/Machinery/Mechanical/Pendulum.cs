namespace Duskwharf;

/// <summary>Lets what hangs from a thing that code moves sideways swing behind it.</summary>
public sealed class Pendulum : Component
{
    /// <summary>In units; a long one swings slowly.</summary>
    public float Length = 2;

    /// <summary>The part of its swing that it loses in a second, roughly.</summary>
    public float Damping = 1.6f;

    /// <summary>How much of a sudden start or stop it takes over.</summary>
    public float Looseness = 0.35f;

    private float? lastX;
    private float lastSpeed, turning;

    protected override void OnLateFrame()
    {
        if (Clock.Step <= 0)
            return;
        var x = Object.Position.X;
        var speed = (x - (lastX ?? x)) / Clock.Step;
        var angle = Object.LocalAngle > 180 ? Object.LocalAngle - 360 : Object.LocalAngle;
        turning += (lastSpeed - speed) * Looseness / Length * float.RadiansToDegrees(1) - (Physics.Gravity / Length * angle + Damping * turning) * Clock.Step;
        (lastX, lastSpeed, Object.LocalAngle) = (x, speed, angle + turning * Clock.Step);
    }
}
