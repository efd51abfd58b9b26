namespace Duskwharf;

/// <summary>The lamps along a wire. They come on one after the other, so that one sees where the power comes from.</summary>
public sealed class LampRow(Component wire, SceneObject? lamps)
{
    public const string On = "Light_ON", StaysOn = "Light_ON_Loop", Off = "Light_OFF";

    private const float SecondsPerLamp = 0.07f;

    private double reachesEndAt;

    public Animator[] LightAnimators { get; } = [.. lamps?.AllBelow<Animator>() ?? []];

    public bool IsLightUp { get; private set; }

    /// <param name="feeder">The light runs on from its end, if it is still on its way there.</param>
    public void LightUp(LampRow? feeder = null)
    {
        if (IsLightUp)
            return;
        IsLightUp = true;
        var start = Math.Max(0, (float)((feeder?.reachesEndAt ?? 0) - Clock.Now));
        reachesEndAt = Clock.Now + start + LightAnimators.Length * SecondsPerLamp;
        for (var i = 0; i < LightAnimators.Length; i++)
        {
            var (lamp, after) = (LightAnimators[i], start + i * SecondsPerLamp);
            if (after == 0)
                lamp.Play(On);
            else
                wire.Later(after, () => lamp.Play(On), $"lamp {i}");
        }
    }

    /// <param name="replays">Set once by whoever wants the steady light to begin again, in step with other lamps.</param>
    public void Light(ref bool replays, LampRow? feeder = null)
    {
        if (replays)
            BeginAgain();
        else
            LightUp(feeder);
        replays = false;
    }

    public void LightOff()
    {
        if (!IsLightUp)
            return;
        IsLightUp = false;
        for (var i = 0; i < LightAnimators.Length; i++)
        {
            wire.CancelLater($"lamp {i}");
            LightAnimators[i].Play(Off);
        }
    }

    private void BeginAgain()
    {
        foreach (var lamp in LightAnimators)
        {
            (lamp.Object.Active, lamp.Object.Active) = (false, true);
            lamp.Play(StaysOn);
        }
        IsLightUp = true;
    }
}
