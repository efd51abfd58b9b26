namespace Engine2D;

public enum Ease
{
    Linear,

    /// <summary>Starts and ends softly.</summary>
    Smooth,

    /// <summary>Starts softly.</summary>
    In,

    /// <summary>Ends softly.</summary>
    Out,

    /// <summary>Goes a little too far and comes back.</summary>
    OutBack,
}

public static class Eases
{
    private const float Overshoot = 1.70158f;

    /// <summary>How much of the way is done after a part of the time.</summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        Ease.Smooth => t * t * (3 - 2 * t),
        Ease.In => t * t,
        Ease.Out => t * (2 - t),
        Ease.OutBack => 1 + (t - 1) * (t - 1) * ((Overshoot + 1) * (t - 1) + Overshoot),
        _ => t,
    };
}
