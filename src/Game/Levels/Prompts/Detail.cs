namespace Duskwharf;

/// <summary>A part of the picture on which one may well click, and that has no prompt. There is a line about it, or it stands for a thing.</summary>
public sealed class Detail : Component
{
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>It looks as if one could stand there. She says from where she is why not.</summary>
    public bool IsOutOfReach;

    /// <summary>A click means this, as long as it can be used.</summary>
    public SceneObject? Thing;

    public OperationTip? Tip => Thing?.AllBelow<OperationTip>(inactiveToo: true).Find(static tip => tip.CanBeUsed);

    private Bounds Seen => Object.Get<SpriteRenderer>()?.SeenBounds ?? Object.Need<Shape>().Bounds;

    public static Detail? At(Vector2 place) => LevelManager.Instance.GetNowLevel()?.AllBelow<Detail>().Find(detail => detail.Seen.Contains(place));

    /// <summary>She has got onto it.</summary>
    public bool Carries(Vector2 feet) => Object.GetAbove<JumpDownArea>()?.IsUnder(feet) == true;

    public void Comment() => NewEventListener.PushUnlessRunning(EventID);
}
