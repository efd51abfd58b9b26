namespace Duskwharf;

/// <summary>A hum of the pads that goes on for as long as it is asked for, and changes with what it is asked for.</summary>
public static class InquiryCursorVibrator
{
    private const float Seconds = 0.25f;

    private static readonly PerWorld<(float Strength, double Until)> humming = new();

    public static void StopVibration() => DoVibration(0);

    /// <param name="strength">From 0, which ends it, to 1.</param>
    public static void DoVibration(float strength)
    {
        var (before, until) = humming.Value;
        if (strength == before && (strength == 0 || Clock.RealNow < until))
            return;
        humming.Value = (strength, Clock.RealNow + Seconds / 2);
        foreach (var pad in Pads.All)
        {
            if (strength > 0)
                pad.Vibrate(strength, strength, Seconds);
            else
                pad.StopVibration();
        }
    }
}
