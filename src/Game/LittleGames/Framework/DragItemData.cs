namespace Duskwharf;

/// <summary>What is being dragged, and how it looks at its source, under the pointer and at its receiver.</summary>
public sealed class DragItemData
{
    public object? Data { get; set; }
    public Sprite? Source { get; set; }
    public Sprite? Drag { get; set; }
    public Sprite? Receive { get; set; }
}
