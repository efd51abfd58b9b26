namespace Duskwharf;

/// <summary>Whatever held keys push sets off slowly and gathers speed, so that a tap can aim at something small.</summary>
public sealed class GatheringSpeed
{
    private const float FirstShare = 0.25f, SecondsToSpeed = 1.2f;

    private float heldFor;

    /// <summary>The share of its full speed in this frame. Ask in every frame.</summary>
    public float Next(Vector2 push)
    {
        heldFor = push == Vector2.Zero ? 0 : heldFor + Clock.RealStep;
        return float.Lerp(FirstShare, 1, Math.Min(1, heldFor / SecondsToSpeed));
    }
}
