/*
 * Sets its CanvasGroup's alpha from the subclass's IsLit, at once on activation and gradually in
 * later frames.
 */
namespace Duskwharf;

/// <summary>What does not answer now is dark.</summary>
public abstract class LitWhile : Component
{
    private const float DarkAlpha = 0.45f, ChangesPerSecond = 4;

    protected abstract bool IsLit { get; }

    private CanvasGroup Group => field ??= Object.Need<CanvasGroup>();

    private float Aim => IsLit ? 1 : DarkAlpha;

    protected override void OnActivate() => Group.Alpha = Aim;

    /// <summary>
    /// Real time; the whole way of 0.55 takes about 0.14 seconds.
    /// </summary>
    protected override void OnFrame() => Group.Alpha = Mathx.MoveTowards(Group.Alpha, Aim, Clock.RealStep * ChangesPerSecond);
}
