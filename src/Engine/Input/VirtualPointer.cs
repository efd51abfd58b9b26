namespace Engine2D;

/// <summary>
/// Something that reads the mouse by itself and so takes no pointer event. Steering by keys or pad stops at it all the same.
/// </summary>
public interface IPointerSpot
{
    /// <summary>It can be used now.</summary>
    bool IsOffered { get; }
}

/// <summary>Something that a pointer can use, and where it would point at it.</summary>
public sealed record PointerTarget(SceneObject Thing, Vector2 Place);

/// <summary>
/// Moves and presses the mouse in the player's place, so that keys and pads can do all that a mouse can: hover, hold, drag.
/// For everybody who asks, it is the mouse. It ends as soon as the real one moves.
/// </summary>
public static class VirtualPointer
{
    public static bool IsInUse => Devices.Current.IsSteered;

    /// <summary>False while it is off the screen, too.</summary>
    public static bool IsAt(Vector2 position) => Devices.Current.MouseIsThere && Mouse.Position == position;

    /// <summary>In reference pixels. Reaches the game in the next frame, like all input.</summary>
    public static void MoveTo(Vector2 position) => Devices.Current.Steer(position);

    /// <summary>To where a player would point at it.</summary>
    public static void MoveTo(SceneObject target)
    {
        if (ScreenPlaces.TryFind(target, out var place))
            MoveTo(place);
    }

    /// <summary>None while no camera shows it.</summary>
    public static PointerTarget? Find(SceneObject thing) => ScreenPlaces.TryFind(thing, out var place) ? new(thing, place) : null;

    /// <summary>False while something else that takes the pointer lies over it.</summary>
    public static bool Reaches(SceneObject target) =>
        ScreenPlaces.TryFind(target, out var place) && (PointerHit.At(place).Object is not { } top || ScreenPlaces.IsPartOf(target, top));

    /// <summary>It would be used now, where the pointer is.</summary>
    public static bool IsOn(SceneObject target) => Is.Alive(target) && (Pointers.Taker == target || (target.ActiveInScene && IsSpot(target)));

    /// <summary>Keeps the left button down, or lets it go.</summary>
    public static void Hold(bool down) => Devices.Current.MouseButtons[0].Set(down);

    /// <summary>Keeps the pointer on that thing while the left button is down, wherever a hand moves the mouse meanwhile.</summary>
    public static void HoldOn(SceneObject target) => Devices.Current.HeldAt = ScreenPlaces.TryFind(target, out var place) ? place : Devices.Current.HeldAt;

    /// <summary>Takes the pointer off the screen, so that it lights up nothing.</summary>
    public static void Leave()
    {
        if (IsInUse)
            Devices.Current.LoseMouse();
    }

    /// <summary>What a pointer can use below an object, and that nothing covers.</summary>
    public static List<PointerTarget> FindTargets(SceneObject root)
    {
        List<PointerTarget> targets = [];
        using var items = Scratch<DrawItem>.Rent();
        DrawList.Collect(items.List, shapesToo: true);
        foreach (var item in items.List)
        {
            var owner = item.What.Object;
            if (item.What is not (Graphic { PointerTarget: true } or Shape) || !(owner == root || owner.IsBelow(root)))
                continue;
            var isSpot = IsSpot(owner);
            if ((isSpot ? owner : UiEvents.NearestPointerTaker(owner)) is not { } taker || targets.Exists(known => known.Thing == taker) || !ScreenPlaces.TryFind(owner, out var place))
                continue;
            if (isSpot || UiEvents.NearestPointerTaker(PointerHit.At(place).Object) == taker)
                targets.Add(new(taker, place));
        }
        return targets;
    }

    private static bool IsSpot(SceneObject target) => target.Get<IPointerSpot>() is { IsOffered: true };
}
