/*
 * Finds what a pointer at a screen position hits, by walking the collected draw items from last to
 * first. Screen canvases come first, without a camera. Only if they give nothing are the cameras
 * tried, last collected first, each with the point in its own world space. A result without an
 * object means that nothing was hit.
 */
namespace Engine2D;

/// <summary>What lies topmost under a point of the screen.</summary>
/// <param name="Camera">None on a screen canvas.</param>
internal readonly record struct PointerHit(SceneObject? Object, Camera? Camera, bool IsUi)
{
    public static PointerHit At(Vector2 position)
    {
        using var items = Scratch<DrawItem>.Rent();
        using var cameras = Scratch<Camera>.Rent();
        DrawList.Collect(items.List, shapesToo: true);
        Camera.CollectActive(cameras.List);

        var hit = Topmost(items.List, position, null);
        for (var i = cameras.List.Count - 1; i >= 0 && hit.Object is null; i--)
        {
            // A camera that renders into a target is passed over.
            if (cameras.List[i] is { Target: null } camera)
                hit = Topmost(items.List, camera.ToWorld(position), camera);
        }
        return hit;
    }

    // What is transparent lets the pointer through. Only the room around a small button stays that button's, until something below wants it.
    private static PointerHit Topmost(List<DrawItem> items, Vector2 point, Camera? camera)
    {
        var room = default(PointerHit);
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            var owner = item.What.Object;
            var isSeen = camera is null ? item.Depth.OnScreen : !item.Depth.OnScreen && camera.Layers.Has(owner.Layer);
            if (!isSeen || !item.BlocksPointer || item.Clip?.Contains(point) == false)
                continue;
            if (item.What is Graphic { PointerTarget: true } graphic && owner.Rect.Contains(point))
            {
                if (graphic.Covers(point))
                    return room.UnlessTakenBy(new(owner, camera, IsUi: true));
                // Inside the rectangle but not covered: only the first such owner is remembered,
                // and the search goes on below it.
                if (room.Object is null && UiEvents.NearestPointerTaker(owner) is not null)
                    room = new(owner, camera, IsUi: true);
            }
            if (item.What is Shape shape && shape.Contains(point) && shape.IsInWorld && UiEvents.NearestPointerTaker(owner) is not null)
                return room.UnlessTakenBy(new(owner, camera, IsUi: false));
        }
        return room;
    }

    /// <summary>
    /// The remembered room yields only to a hit whose pointer taker is not above the room's owner.
    /// Over its own clickable panel a button keeps its margin; over another button that one wins.
    /// </summary>
    private PointerHit UnlessTakenBy(PointerHit below) =>
        Object is null || (UiEvents.NearestPointerTaker(below.Object) is { } taker && !Object.IsBelow(taker)) ? below : this;
}
