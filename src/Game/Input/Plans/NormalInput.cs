using static Duskwharf.GameDef.ActionType;
using static Duskwharf.VituralInputManager.InputOrder;

namespace Duskwharf;

/// <summary>The plan of walking through a level. Keys, pads and the mouse always answer, and the touch controls where there are any.</summary>
public class NormalInput : InputBase
{
    private const int FingersForTheBoard = 4;
    private const float MouseWalksFrom = 0.2f, MouseRunsFrom = 4;

    /// <summary>
    /// How far to her right the mouse points while its button is held, having come down on the level; else 0. A prompt or notice that
    /// comes up under it on the way must not stop her. Nor does she set out for what is in reach, as long as that may be a click.
    /// </summary>
    private static float MouseAhead =>
        Mouse.Held(0) && Touches.Count == 0 && !Pointers.PressedUi && LevelPress.Last is not { Thing: not null, IsClick: true } ? WayToMouse : 0;

    private static float WayToMouse =>
        LevelPress.Last.Goal is { } goal && RoleManager.Instance?.GetRole() is { } role ? goal.X - role.GetPosition().X : 0;

    /// <summary>The x of the place to which the held mouse leads her. None for what may still be a click.</summary>
    public static float? MouseLeadsTo =>
        InputControl.IsNormalInput() && !InputControl.ForceLoseControl && MouseAhead is not 0 and var way && !LevelPress.Last.IsClick
            ? RoleManager.Instance!.GetRole()!.GetPosition().X + way
            : null;

    /// <summary>Held there, the mouse would lead her to its place: nothing that she cannot pass lies between.</summary>
    public static bool CanFollowMouse =>
        WayToMouse is var way && Math.Abs(way) > MouseWalksFrom && RoleManager.Instance?.GetRole() is { } role
        && role.MayWalk(way) && role.StateMachine.GetWallRay(new(Math.Sign(way), 0), Math.Abs(way)) is null;

    public override bool LeftKeyPressed() => GetKey(Key_Move_Left, Joypad_Move_Horizontal, false) || Touched(LeftMove, static touch => touch.LeftKeyPressed())
        || MouseAhead < -MouseWalksFrom;
    public override bool RightKeyPressed() => GetKey(Key_Move_Right, Joypad_Move_Horizontal) || Touched(RightMove, static touch => touch.RightKeyPressed())
        || MouseAhead > MouseWalksFrom;
    public override bool RunKeyPressed() => GetKey(Key_Run, Joypad_Run) || Touched(ChangeSpeed, static touch => touch.RunKeyPressed())
        || Math.Abs(MouseAhead) > MouseRunsFrom;
    public override bool GetResearchInputDown() => GetKeyDown(Key_Research, Joypad_Research) || Touched(Interaction, IsTap);
    public override bool GetQTEInputDown() => GetKeyDown(Key_Research, Joypad_Research) || Touched(QTEClick, IsTap);
    public override bool GetQTEQuitInputDown() => GetKeyDown(Key_Cancle, Joypad_Cancle) || Touched(QTEQuit, IsQuit) || IsClick(1);
    public override bool PushBoxExit() => GetKeyDown(Key_DragBox_Exit, Joypad_DragBox_Exit) || Touched(Interaction, IsQuit) || IsClick(1);
    public override bool GetExitGameWinOpen() => GetKeyDown(Key_ExitGameWinOpen, Joypad_ExitGameWinOpen) || Touch?.IsTargetButtonPressed(PauseGame) == true;

    public override bool UpKeyPressed() => GetKey(Key_Move_Up, Joypad_Move_Vertical);
    public override bool DownKeyPressed() => GetKey(Key_Move_Down, Joypad_Move_Vertical, false);
    public override float GetUpKeyValue() => GetLAxis(horizontal: false, vertical: true).Y;
    public override float GetDownKeyValue() => -GetUpKeyValue();
    public override bool CameraUpPressed() => GetKey(Key_CameraMove_Up, Joypad_CameraMove_Up);
    public override bool CameraDownPressed() => GetKey(Key_CameraMove_Down, Joypad_CameraMove_Down, false);
    public override bool GetItemWinOpenKeyDown() => GetKeyDown(Key_ItemWin_Open, Joypad_ItemWin_Open) || IsClick(1);
    public override bool GetFunctionWinOpenKeyDown() => GetKeyDown(Key_FunctionalWin_Open, Joypad_FunctionalWin_Open);
    public override bool GetCancelKeyDown_Option() => GetKeyDown(Key_Cancle, Joypad_Cancle);
    public override bool GetGearSystemOpenKeyDown() => GetKeyDown(Key_Gear_System_On_Off, Joypad_Gear_System_On_Off) || Touches.Count == FingersForTheBoard;
    public override float? LeftMouseButtonDown() => Mouse.Down(0) ? Camera.Main?.ToWorld(Mouse.Position).X : null;

    private static bool IsTap(VituralInputManager touch) => touch.GetResearchInputDown();

    private static bool IsQuit(VituralInputManager touch) => touch.IsTargetButtonPressed(CommonQuit);

    private static bool Touched(VituralInputManager.InputOrder button, Predicate<VituralInputManager> gesture) =>
        Touch is { } touch && (VituralInputManager.UsesButtons ? touch.IsTargetButtonPressed(button) : gesture(touch));
}
