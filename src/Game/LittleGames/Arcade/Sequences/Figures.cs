namespace Duskwharf;

/// <summary>Turns what a figure holds, and the arms that hold it, towards what is aimed at, on top of whatever its animations do.</summary>
public sealed class TakesAim : Component
{
    public SceneObject? Target;

    /// <summary>What it holds.</summary>
    public required SceneObject Hold;

    /// <summary>All that turns.</summary>
    public List<SceneObject> Parts = [];

    /// <summary>Lies there while the figure does not hold it.</summary>
    public SceneObject? AtRest;

    /// <summary>Where it points by itself, in degrees above the horizon.</summary>
    public float RestAngle;

    private const float TurnsInSeconds = 0.12f;

    private float turn;

    protected override void OnActivate() => AtRest?.Active = false;

    protected override void OnDeactivate()
    {
        if (Is.Alive(AtRest))
            AtRest.Active = true;
    }

    protected override void OnLateFrame()
    {
        var wanted = 0f;
        if (Target is { ActiveInScene: true })
        {
            var way = Target.Position - Hold.Position;
            wanted = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - RestAngle;
        }
        turn = Mathx.Lerp(turn, wanted, 1 - MathF.Exp(-Clock.Step / TurnsInSeconds));
        foreach (var part in Parts)
            part.LocalAngle += turn;
    }
}

/// <summary>The effect of a shot: something flies in from the object that the effect hangs on.</summary>
public sealed class FliesIn : Component
{
    public required SceneObject Flyer;

    /// <summary>Heard from that object, since it may last longer than the effect.</summary>
    public AudioClip? Sound;

    private const float Seconds = 0.07f;

    private float flown;

    protected override void OnStartup() => Object.Parent?.Get<AudioSource>()?.PlayOnce(Sound);

    protected override void OnFrame()
    {
        flown += Clock.Step / Seconds;
        var (from, way) = (Object.Parent!.Position, Object.Position - Object.Parent.Position);
        Flyer.Position = from + way * Math.Min(1, flown);
        Flyer.Angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        Flyer.Active = flown < 1;
    }
}

/// <summary>Mirrors what looks to the left, so that it is never upside down while it turns about.</summary>
public sealed class KeepsUpright : Component
{
    protected override void OnLateFrame() => Object.LocalScale = Object.LocalScale with { Y = Object.Angle is > 90 and < 270 ? -1 : 1 };
}
