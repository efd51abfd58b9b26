namespace Duskwharf;

/// <summary>Four keys on the screen, for a puzzle that is steered. The bound directions do the same.</summary>
public sealed class ArrowKeys : Component
{
    public required LittleGameVirtualButton Up, Down, Left, Right;

    private Vector2 Pushed => new(Sign(Right) - Sign(Left), Sign(Up) - Sign(Down));

    /// <summary>Where they push. Ask once in every frame.</summary>
    public Vector2 Read() => Pushed + InputControl.ReadHeldInUI();

    private static int Sign(LittleGameVirtualButton button) => button.IsPressed ? 1 : 0;
}
