/*
 * Joins its sources with "or": the bound key or pad, then a touch, then LevelPress or the mouse,
 * so one source is enough and none can veto another. Touched decides how a finger is read, by a
 * named on-screen button when VituralInputManager.UsesButtons is set and by a gesture otherwise.
 * Nothing is stored in this class between calls.
 */
using static Duskwharf.GameDef.ActionType;
using static Duskwharf.VituralInputManager.InputOrder;

namespace Duskwharf;

/// <summary>The plan of walking through a level. Keys, pads and the mouse always answer, and the touch controls where there are any.</summary>
public class NormalInput : InputBase
{
    /// <summary>
    /// The count must match exactly and is compared anew at each call, so the answer holds as long
    /// as four fingers stay down, and a fifth ends it.
    /// </summary>
    private const int FingersForTheBoard = 4;

    /// <summary>
    /// Left and right are worked out apart, so a key for one and a finger for the other make both
    /// true.
    /// </summary>
    public override bool LeftKeyPressed() => GetKey(Key_Move_Left, Joypad_Move_Horizontal, false) || Touched(LeftMove, static touch => touch.LeftKeyPressed())
        || LevelPress.Way < 0;
    public override bool RightKeyPressed() => GetKey(Key_Move_Right, Joypad_Move_Horizontal) || Touched(RightMove, static touch => touch.RightKeyPressed())
        || LevelPress.Way > 0;
    public override bool RunKeyPressed() => GetKey(Key_Run, Joypad_Run) || Touched(ChangeSpeed, static touch => touch.RunKeyPressed())
        || LevelPress.Runs;
    /// <summary>
    /// Takes no tap under the gesture scheme, unlike GetQTEInputDown: its touch part needs
    /// UsesButtons.
    /// </summary>
    public override bool GetResearchInputDown() => GetKeyDown(Key_Research, Joypad_Research) || (VituralInputManager.UsesButtons && Touch?.IsTargetButtonPressed(Interaction) == true);
    public override bool GetQTEInputDown() => GetKeyDown(Key_Research, Joypad_Research) || Touched(QTEClick, IsTap);
    public override bool GetQTEQuitInputDown() => GetKeyDown(Key_Cancle, Joypad_Cancle) || Touched(QTEQuit, IsQuit) || IsClick(1);
    public override bool PushBoxExit() => GetKeyDown(Key_DragBox_Exit, Joypad_DragBox_Exit) || Touched(Interaction, IsQuit) || IsClick(1);
    public override bool GetExitGameWinOpen() => GetKeyDown(Key_ExitGameWinOpen, Joypad_ExitGameWinOpen) || Touch?.IsTargetButtonPressed(PauseGame) == true;

    public override bool UpKeyPressed() => GetKey(Key_Move_Up, Joypad_Move_Vertical);
    public override bool DownKeyPressed() => GetKey(Key_Move_Down, Joypad_Move_Vertical, false);
    public override float GetUpKeyValue() => GetLAxis(horizontal: false, vertical: true).Y;
    /// <summary>
    /// Signed, not cut off at zero: a stick at -0.4 gives -0.4 for up and 0.4 for down.
    /// </summary>
    public override float GetDownKeyValue() => -GetUpKeyValue();
    public override bool CameraUpPressed() => GetKey(Key_CameraMove_Up, Joypad_CameraMove_Up);
    public override bool CameraDownPressed() => GetKey(Key_CameraMove_Down, Joypad_CameraMove_Down, false);
    public override bool GetItemWinOpenKeyDown() => GetKeyDown(Key_ItemWin_Open, Joypad_ItemWin_Open) || IsClick(1);
    public override bool GetFunctionWinOpenKeyDown() => GetKeyDown(Key_FunctionalWin_Open, Joypad_FunctionalWin_Open);
    public override bool GetCancelKeyDown_Option() => GetKeyDown(Key_Cancle, Joypad_Cancle);
    public override bool GetGearSystemOpenKeyDown() => GetKeyDown(Key_Gear_System_On_Off, Joypad_Gear_System_On_Off) || Touches.Count == FingersForTheBoard;
    /// <summary>
    /// Null means no press in this frame, or no main camera to turn the position into a world X.
    /// </summary>
    public override float? LeftMouseButtonDown() => Mouse.Down(0) ? Camera.Main?.ToWorld(Mouse.Position).X : null;

    private static bool IsTap(VituralInputManager touch) => touch.GetResearchInputDown();

    private static bool IsQuit(VituralInputManager touch) => touch.IsTargetButtonPressed(CommonQuit);

    /// <summary>
    /// Without touch controls Touch is null and the answer is false, so the other sources decide.
    /// </summary>
    private static bool Touched(VituralInputManager.InputOrder button, Predicate<VituralInputManager> gesture) =>
        Touch is { } touch && (VituralInputManager.UsesButtons ? touch.IsTargetButtonPressed(button) : gesture(touch));
}
