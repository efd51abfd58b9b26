namespace Engine2D;

/// <summary>
/// Keeps the sprites below it together, so that two figures of many parts can pass each other. The whole lies at this
/// order; the sprites' own orders only sort them among themselves.
/// </summary>
public sealed class SortingGroup : Component
{
    public SortingLayer SortingLayer { get; set; }
    public int Order { get; set; }
}
