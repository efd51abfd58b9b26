namespace Duskwharf.LevelEdit;

/// <summary>
/// Whoever closed the game here would be caught before she has looked round, and again after each new try. So she begins at the
/// level's entrance.
/// </summary>
public sealed class NoPlaceToBegin : Component
{
    /// <summary>Once it is active, nothing threatens her here any more.</summary>
    [RefersTo<EventExDefine>] public int SafeEventID;

    public bool Holds(Vector2 place) =>
        !EventModel.IsIn(SafeEventID, EventState.Activity) && Object.Need<Shape>().Bounds.Contains(place);
}
