namespace Duskwharf.LevelEdit;

/// <summary>A ladder that can be let down from above. For her up there it is a way already, which begins with that.</summary>
public sealed class FoldedLadder : Component, ILeadsOn
{
    public required SceneObject Ladder;

    public IEnumerable<Way> WaysFor(Vector2 feet) => [new(Object.GetBelow<ResearchTrigger>()?.MyOperationTip, Object.Position.XY, Ladder.Position.XY)];
}
