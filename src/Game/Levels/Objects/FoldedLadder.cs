namespace Duskwharf.LevelEdit;

/// <summary>A ladder that can be let down from above. For her up there it is a way already, which begins with that.</summary>
public sealed class FoldedLadder : Component
{
    public required SceneObject Ladder;

    public (OperationTip? Tip, Vector2 From, Vector2 To) Way => (Object.GetBelow<ResearchTrigger>()?.MyOperationTip, Object.Position.XY, Ladder.Position.XY);
}
