namespace Duskwharf;

/// <summary>The gramophone from before the bar's.</summary>
public sealed class GramophoneAdjustGame : GramophoneBase;
