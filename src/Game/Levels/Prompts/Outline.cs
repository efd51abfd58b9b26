namespace Duskwharf.LevelEdit;

/// <summary>The edge that a thing's sprites show while its prompt is shown.</summary>
public static class Outline
{
    public static void ShowOutline(SceneObject? outlineObject, bool isShown)
    {
        foreach (var sprite in Is.Alive(outlineObject) ? outlineObject.AllBelow<SpriteRenderer>() : [])
            sprite.Material.SetFloat("_AlphaTreshold", isShown ? 0.5f : 1);
    }

    /// <summary>And the area before the thing is as wide as it is seen to be.</summary>
    public static void Follow(SceneObject? outlineObject, params ReadOnlySpan<OperationTip?> tips)
    {
        foreach (var tip in tips)
        {
            Frame(outlineObject, tip);
            tip?.ReachAllOf(outlineObject);
        }
    }

    /// <summary>For a thing whose area feels more than her.</summary>
    public static void Frame(SceneObject? outlineObject, OperationTip? tip)
    {
        tip?.Framed = outlineObject;
        tip?.OnTipShow = isShown => ShowOutline(outlineObject, isShown);
    }
}
