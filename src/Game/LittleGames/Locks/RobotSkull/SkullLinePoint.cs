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
