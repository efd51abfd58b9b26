/*
 * Passes a click on a spot to its owner, a stage or a whole game, which decides whether the click
 * counts.
 */
namespace Duskwharf;

/// <summary>The spot where something is found by clicking it.</summary>
[NeedsStates("", "TipsOpenCloses")]
public abstract class SearchSpot : Component, IPointerClick
{
    public required Animator TipAnimator;

    public void Hide() => TipAnimator.Play("TipsOpenCloses");

    public abstract void OnPointerClick(PointerInfo pointer);
}

public sealed class SkullSearchTip : SearchSpot
{
    [NotData]
    public SkullSearchingStage? BelongStage { get; set; }

    /// <summary>
    /// The stage enters itself in its Initialize; before that a click does nothing.
    /// </summary>
    public override void OnPointerClick(PointerInfo pointer) => BelongStage?.OnSearchCompleted();
}

public sealed class SkullOpenTip : SearchSpot
{
    [NotData]
    public OpenSkullGame? HostGame { get; set; }

    public override void OnPointerClick(PointerInfo pointer) => HostGame?.OnSearchCompleted();
}
