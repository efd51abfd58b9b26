namespace Duskwharf;

/// <summary>A wall that is seen in place of the room behind it, until she is in there. What it hides can't be clicked.</summary>
public sealed class Front : Component
{
    private SpriteRenderer Picture => field ??= Object.Need<SpriteRenderer>();

    public bool Hides(Vector2 place) => ActiveAndEnabled && Picture is { ActiveAndEnabled: true, Color.A: > 0.5f } && Picture.SeenBounds.Contains(place);
}
