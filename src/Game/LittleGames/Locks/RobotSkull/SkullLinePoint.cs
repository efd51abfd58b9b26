namespace Duskwharf;

/// <summary>A stop of the rails, with the ways that lead from it.</summary>
public sealed class SkullLinePoint : Component
{
    public bool IsTerminalPoint;
    public Navigation NavigationInfo = new();

    public enum Direction
    {
        Horizontal,
        Vertical,
    }

    public NavigationPoint? WayTo(NavigationDirection direction) => direction switch
    {
        NavigationDirection.Left => NavigationInfo.LeftNavPoint,
        NavigationDirection.Right => NavigationInfo.RightNavPoint,
        NavigationDirection.Up => NavigationInfo.UpNavPoint,
        NavigationDirection.Down => NavigationInfo.DownNavPoint,
        _ => null,
    };

    /// <summary>Where whatever runs that way comes to rest once it has been there. None if it does not come there.</summary>
    public SkullLinePoint? StopBehind(SceneObject place, NavigationDirection direction) =>
        StraightRun.From(this, stop => stop.WayTo(direction)?.NavTerminalPoint).Select(stop => stop.WayTo(direction))
            .FirstOrDefault(way => way?.MovePaths.Exists(part => part.PointTransform == place) == true)?.NavTerminalPoint;

    public sealed class Navigation
    {
        public NavigationPoint? LeftNavPoint, RightNavPoint, UpNavPoint, DownNavPoint;
    }

    public sealed class NavigationPoint
    {
        /// <summary>The stop at its end. A way without one is closed.</summary>
        public SkullLinePoint? NavTerminalPoint;

        public List<NavPointInfo> MovePaths = [];
    }

    public sealed class NavPointInfo
    {
        public required SceneObject PointTransform;

        /// <summary>Along which axis it gets there.</summary>
        public Direction MoveDirection;

        /// <summary>A tunnel: it is gone here, and comes out at the next.</summary>
        public bool IsHideWhenTouch;
    }
}

/// <summary>Holds the stops and whatever else lies on the rails. A click there sends the key.</summary>
public sealed class SkullRails : Component, IPointerClick
{
    public required SkullKeyBlock KeyBlock;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (KeyBlock.BelongStage is { GameManager.IsLoseControl: false })
            KeyBlock.TryMoveTo(Object.Children.MinBy(place => Vector2.Distance(place.Position.XY, pointer.World))!);
    }
}
