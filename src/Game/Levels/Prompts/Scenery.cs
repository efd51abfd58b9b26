namespace Duskwharf;

/// <summary>A part of the picture on which one may well click, and that has no prompt. There is only a line about it.</summary>
public sealed class Scenery : Component
{
    [RefersTo<EventExDefine>] public required int EventID;

    /// <summary>It looks as if one could stand there. She says from where she is why not.</summary>
    public bool IsOutOfReach;

    public static Scenery? At(Vector2 place) =>
        LevelManager.Instance.GetNowLevel()?.AllBelow<Scenery>().Find(scenery => scenery.Object.Need<Shape>().Bounds.Contains(place));

    public void Comment() => NewEventListener.PushUnlessRunning(EventID);
}
