namespace Duskwharf;

/// <summary>
/// Whether she has done anything yet on what she plays. Before that there is nothing to lose, and nobody asks whether she wants to leave.
/// What only opens something to be read is no move, nor is the way to the next thing that the keys could press.
/// </summary>
public sealed class MovesMade
{
    private bool isPressed;

    public bool Any { get; private set; }

    public void Forget() => Any = isPressed = false;

    /// <summary>Call it once in every frame.</summary>
    public void Follow(SceneObject board)
    {
        var isHers = InputControl.HasKeys(board);
        isPressed = isHers && (Mouse.Down(0) || isPressed);
        Any |= isHers && ((isPressed && Mouse.Up(0)) || (IsKeyDown && board.Get<PointerSteering>() is null));
        isPressed &= !Mouse.Up(0);
    }

    private static bool IsKeyDown => Keys.AnyDown && !Mouse.Down(0) && !Keys.Down("Help") && !SteeringKeys.IsBackDown;
}
