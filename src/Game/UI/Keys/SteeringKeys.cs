using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>The keys that stand for the pointer in views made for it. They are read by their bindings, whatever the input plan.</summary>
public static class SteeringKeys
{
    /// <summary>Each part is -1, 0 or 1.</summary>
    public static Vector2 Held => new(
        Axis(Key_FunctionalWin_Left, Key_FunctionalWin_Right, Joypad_FunctionalWin_Horizontal),
        Axis(Key_FunctionalWin_Down, Key_FunctionalWin_Up, Joypad_FunctionalWin_Vertical));

    public static bool IsConfirmDown => InputBase.GetKeyDown(Key_Commit, Joypad_Commit);

    public static bool IsConfirmHeld => InputBase.GetKey(Key_Commit, Joypad_Commit);

    public static bool IsBackDown =>
        InputBase.GetKeyDown(Key_Cancle, Joypad_Cancle) || InputBase.GetKeyDown(Key_ItemWin_Close, Joypad_ExitGameWinOpen) || Mouse.Down(1);

    private static int Axis(ActionType minus, ActionType plus, ActionType pad) =>
        (IsOn(plus, pad, true) ? 1 : 0) - (IsOn(minus, pad, false) ? 1 : 0);

    // Down as well, or a tap within one frame would be lost.
    private static bool IsOn(ActionType key, ActionType pad, bool positive) =>
        InputBase.GetKey(key, pad, positive) || InputBase.GetKeyDown(key, pad, positive);
}
