/*
 * Finds the screen position at which to point at an object, and checks whether a pointer there
 * would reach it. Of throws where TryFind returns false, and Reachable takes the place from Of and
 * compares the topmost hit there with the target.
 */
namespace Engine2D;

/// <summary>Where a player would point at an object.</summary>
internal static class ScreenPlaces
{
    public static Vector2 Of(SceneObject target)
    {
        target.World.MakeCurrent();
        return TryFind(target, out var place) ? place : throw new InvalidOperationException($"No camera shows {target}.");
    }

    /// <summary>
    /// When this returns false, the place is still in world space and no use as a screen position.
    /// </summary>
    public static bool TryFind(SceneObject target, out Vector2 place)
    {
        place = target.Get<Shape>(enabledOnly: true)?.Bounds.Center ?? target.RectIfAny?.Bounds.Center ?? target.Position.XY;
        if (Canvas.IsOnScreen(target))
            return true;
        using var cameras = Scratch<Camera>.Rent();
        Camera.CollectActive(cameras.List);
        // The last fitting camera is taken, in line with the order in which PointerHit tries them.
        if (cameras.List.FindLast(camera => camera.Target is null && camera.Layers.Has(target.Layer)) is not { } camera)
            return false;
        place = camera.ToScreen(place);
        return true;
    }

    public static Vector2 Reachable(SceneObject target)
    {
        var place = Of(target);
        // A place outside the safe area counts as hitting nothing, so it throws too.
        var top = Screen.SafeArea.Contains(place) ? PointerHit.At(place).Object : null;
        return top is not null && IsPartOf(target, top)
            ? place
            : throw new InvalidOperationException($"{target} cannot be clicked: at {place} lies {top?.Path ?? "nothing that takes the pointer"}.");
    }

    /// <summary>What lies topmost in a target's place takes the pointer for it.</summary>
    public static bool IsPartOf(SceneObject target, SceneObject top) =>
        top == target || top.IsBelow(target) || (target.ActiveInScene && target.IsBelow(top));
}
