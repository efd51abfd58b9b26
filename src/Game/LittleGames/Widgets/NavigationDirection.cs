namespace Duskwharf;

/// <summary>The way in which a piece is sent on.</summary>
public enum NavigationDirection
{
    Left,
    Right,
    Up,
    Down,
    None,
}
