namespace Duskwharf;

/// <summary>The gramophone from before the bar's. It closes before its reward comes.</summary>
public sealed class GramophoneAdjustGame : GramophoneBase
{
    protected override bool RewardsBeforeClosing => false;
}
