namespace Duskwharf.GramophoneGame;

/// <summary>The one in the bar.</summary>
public sealed class GameController : GramophoneBase;
