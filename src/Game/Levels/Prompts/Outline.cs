namespace Duskwharf.LevelEdit;

/// <summary>The edge that a thing's sprites show while its prompt is shown.</summary>
public static class Outline
{
    public static void ShowOutline(SceneObject? outlineObject, bool isShown)
    {
        foreach (var sprite in Is.Alive(outlineObject) ? outlineObject.AllBelow<SpriteRenderer>() : [])
            sprite.Material.SetFloat("_AlphaTreshold", isShown ? 0.5f : 1);
    }

    public static void Follow(SceneObject? outlineObject, params ReadOnlySpan<OperationTip?> tips)
    {
        foreach (var tip in tips)
        {
            tip?.Framed = outlineObject;
            tip?.OnTipShow = isShown => ShowOutline(outlineObject, isShown);
            tip?.ReachAllOf(outlineObject);
        }
    }
}
