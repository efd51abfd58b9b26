namespace Engine2D;

/// <summary>Cuts UI by the object's rectangle. What is cut off takes no pointer either.</summary>
public sealed class Mask : CutMask, IUiElement
{
    internal override Bounds Frame => Object.Rect.Box;
}
