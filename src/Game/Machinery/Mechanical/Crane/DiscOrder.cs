namespace Duskwharf;

/// <summary>What a line of the crane's consoles can carry. A step of a program is a list of them.</summary>
public enum DiscOrder
{
    None,
    LeftMove,
    RightMove,
    Electromagnetic,
}
