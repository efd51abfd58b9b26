namespace Duskwharf;

// Each query is handed to the current plan.
public static partial class InputControl
{
    // Walking
    public static bool LeftKeyIsPressed() => InputPlan.LeftKeyPressed();
    public static bool RightKeyIsPressed() => InputPlan.RightKeyPressed();
    public static bool UpKeyIsPressed() => InputPlan.UpKeyPressed();
    public static bool DownKeyIsPressed() => InputPlan.DownKeyPressed();
    public static float GetUpKeyValue() => InputPlan.GetUpKeyValue();
    public static float GetDownKeyValue() => InputPlan.GetDownKeyValue();
    public static bool CameraUpIsPressed() => InputPlan.CameraUpPressed();
    public static bool CameraDownPressed() => InputPlan.CameraDownPressed();
    public static bool PushBoxExit() => InputPlan.PushBoxExit();
    public static bool RunKeyIsPressed() => InputPlan.RunKeyPressed();
    public static bool GetResearchInputDown() => InputPlan.GetResearchInputDown();
    public static bool GetItemWinOpenKeyDown() => InputPlan.GetItemWinOpenKeyDown();
    public static bool GetFunctionWinOpenKeyDown() => InputPlan.GetFunctionWinOpenKeyDown();
    public static float? LeftMouseButtonIsPressed() => InputPlan.LeftMouseButtonDown();
    public static bool GetGearSystemOpenKeyDown() => InputPlan.GetGearSystemOpenKeyDown();
    public static bool GetQTEQuitInputDown() => InputPlan.GetQTEQuitInputDown();
    public static bool GetQTEInputDown() => InputPlan.GetQTEInputDown();

    // Menus and views
    public static bool GetAKeyDownInUI() => InputPlan.AKeyInputDownInUI();
    public static bool GetAKeyMoveInUI() => InputPlan.AKeyInputMoveInUI();
    public static bool GetAKeyUpInUI() => InputPlan.AKeyInputUpInUI();
    public static bool GetBKeyDownInUI() => InputPlan.BKeyInputDownInUI();
    public static bool GetBKeyMoveInUI() => InputPlan.BKeyInputMoveInUI();
    public static bool GetBKeyUpInUI() => InputPlan.BKeyInputUpInUI();
    public static bool GetXKeyDownInUI() => InputPlan.XKeyInputDownInUI();
    public static bool GetResetKeyDownInUI() => InputPlan.GetResetKeyInputDownInUI();
    public static bool GetResetKeyUpInUI() => InputPlan.GetResetKeyInputUpInUI();
    public static Vector2 GetAxisMoveInUI() => InputPlan.GetAxisMoveInUI();
    public static Vector2 GetAxisDownInUI() => InputPlan.GetAxisDownInUI();
    public static bool GetAxisUpInUI() => InputPlan.GetAxisUpInUI();
    public static Vector2 GetLBAxisDownInUI() => InputPlan.GetLBAxisDownInUI();
    public static Vector2 GetLBAxisMoveInUI() => InputPlan.GetLBAxisMoveInUI();
    public static bool GetLBAxisUpInUI() => InputPlan.GetLBAxisUpInUI();
    public static bool GetItemWinCloseKeyDown() => InputPlan.GetItemWinCloseKeyDown();
    public static bool GetFunctionWinCloseKeyDown() => InputPlan.GetFunctionWinCloseKeyDown();
    public static bool GetExitGameWinOpenKeyDown() => InputPlan.GetExitGameWinOpen();
    public static bool GetChapterUIEnterKeyDown() => InputPlan.GetChapterUIEnterKeyDown();
    public static bool GetChapterUIEnterKeyUp() => InputPlan.GetChapterUIEnterKeyUp();
    public static bool GetChapterUIQuitKeyDown() => InputPlan.GetChapterUIQuitKeyDown();
    public static Vector2 GetAxisDownInChapterUI() => InputPlan.GetAxisDownInChapterUI();
    public static Vector2 GetAxisMoveInChapterUI() => InputPlan.GetAxisMoveInChapterUI();
    public static bool GetAxisUpInChapterUI() => InputPlan.GetAxisUpInChapterUI();
    public static bool GetCancelKeyDownInUI() => InputPlan.CancelKeyDownInUI();
    public static bool GetCancelKeytMoveInUI() => InputPlan.CancelKeytMoveInUI();
    public static bool GetCancelKeyUpInUI() => InputPlan.CancelKeyUpInUI();
    public static bool GetLastImageKeyDownInUI() => InputPlan.GetLastImageKeyDownInUI();
    public static bool GetNextImageKeyDownInUI() => InputPlan.GetNextImageKeyDownInUI();
    public static bool GetLastImageKeyUpInUI() => InputPlan.GetLastImageKeyUpInUI();
    public static bool GetNextImageKeyUpInUI() => InputPlan.GetNextImageKeyUpInUI();
    public static bool GetCompositeKeyDownInUI() => InputPlan.GetCompositeKeyDown();
    public static bool GetLittleGameTab() => InputPlan.GetLittleGameTab();

    // The title and its notices
    public static bool GetAKeyDownInUIStartScene() => InputPlan.AKeyInputDownInUIStartScene();
    public static bool GetAKeyMoveInUIStartScene() => InputPlan.AKeyInputMoveInUIStartScene();
    public static bool GetAKeyUpInUIStartScene() => InputPlan.AKeyInputUpInUIStartScene();
    public static bool GetBKeyDownInUIStartScene() => InputPlan.BKeyInputDownInUIStartScene();
    public static bool GetBKeyMoveInUIStartScene() => InputPlan.BKeyInputMoveInUIStartScene();
    public static bool GetBKeyUpInUIStartScene() => InputPlan.BKeyInputUpInUIStartScene();
    public static Vector2 GetAxisDownInUIStartScene() => InputPlan.GetAxisDownInUIStartScene();
    public static Vector2 GetAxisMoveInUIStartScene() => InputPlan.GetAxisMoveInUIStartScene();
    public static bool GetAxisUpInUIStartScene() => InputPlan.GetAxisUpInUIStartScene();
    public static bool GetNoticeOpenState() => InputPlan.GetNoticeOpenState();

    // Option menus
    public static bool GetAKeyDown_Option() => InputPlan.GetSubmitKeyDown_Option();
    public static bool GetBKeyDown_Option() => InputPlan.GetCancelKeyDown_Option();
    public static bool GetUpKeyDown_Option() => InputPlan.GetUpKeyDown_Option();
    public static bool GetDownKeyDown_Option() => InputPlan.GetDownKeyDown_Option();

    // The examination table
    public static bool GetAKeyDown_Table() => InputPlan.GetAKeyDown_Table();
    public static bool GetBKeyDown_Table() => InputPlan.GetBKeyDown_Table();
    public static bool GetUpKeyDown_Table() => InputPlan.GetUpKeyDown_Table();
    public static bool GetDownKeyDown_Table() => InputPlan.GetDownKeyDown_Table();
    public static bool GetLeftKeyDown_Table() => InputPlan.GetLeftKeyDown_Table();
    public static bool GetRightKeyDown_Table() => InputPlan.GetRightKeyDown_Table();
    public static Vector2 GetAxis_Table() => InputPlan.GetAxis_Table();
    public static bool GetMouseButtonDown(int button) => InputPlan.GetMouseButtonDown(button);
    public static bool GetMouseButtonUp(int button) => InputPlan.GetMouseButtonUp(button);

    // Level movies
    public static bool GetAKeyDown_Movie() => InputPlan.GetSubmitKeyDown_Movie();

    // Dialogue
    public static bool GetDialogNextKeyDown() => InputPlan.GetDialogNextKeyDown();

    // Item cards
    public static bool GetInquiryCloseKeyDown() => InputPlan.BKeyInputDownInInquiry();
    public static bool GetBKeyDownInInquiry() => InputPlan.BKeyInputDownInInquiry();

    // Investigations, boards and most puzzles
    public static bool GetLeftAxisInGamePlaySystem() => InputPlan.GetLeftAxisInGamePlaySystem();
    public static bool GetRightAxisInGamePlaySystem() => InputPlan.GetRightAxisInGamePlaySystem();
    public static bool GetUpAxisInGamePlaySystem() => InputPlan.GetUpAxisInGamePlaySystem();
    public static bool GetDownAxisInGamePlaySystem() => InputPlan.GetDownAxisInGamePlaySystem();
    public static bool GetLeftAxisUpInGamePlaySystem() => InputPlan.GetLeftAxisUpInGamePlaySystem();
    public static bool GetRightAxisUpInGamePlaySystem() => InputPlan.GetRightAxisUpInGamePlaySystem();
    public static bool GetUpAxisUpInGamePlaySystem() => InputPlan.GetUpAxisUpInGamePlaySystem();
    public static bool GetDownAxisUpInGamePlaySystem() => InputPlan.GetDownAxisUpInGamePlaySystem();
    public static float GetLeftAxisOffsetInGamePlaySystem() => InputPlan.GetLeftAxisOffsetInGamePlaySystem();
    public static float GetRightAxisOffsetInGamePlaySystem() => InputPlan.GetRightAxisOffsetInGamePlaySystem();
    public static float GetUpAxisOffsetInGamePlaySystem() => InputPlan.GetUpAxisOffsetInGamePlaySystem();
    public static float GetDownAxisOffsetInGamePlaySystem() => InputPlan.GetDownAxisOffsetInGamePlaySystem();
    public static bool GetLeftAxisSingleTimeInGamePlaySystem() => InputPlan.GetLeftAxisSingleTimeInGamePlaySystem();
    public static bool GetRightAxisSingleTimeInGamePlaySystem() => InputPlan.GetRightAxisSingleTimeInGamePlaySystem();
    public static bool GetUpAxisSingleTimeInGamePlaySystem() => InputPlan.GetUpAxisSingleTimeInGamePlaySystem();
    public static bool GetDownAxisSingleTimeInGamePlaySystem() => InputPlan.GetDownAxisSingleTimeInGamePlaySystem();
    public static bool GetAKeyDownInGamePlaySystem() => InputPlan.GetAKeyDownInGamePlaySystem();
    public static bool GetAKeyUpInGamePlaySystem() => InputPlan.GetAKeyUpInGamePlaySystem();
    public static bool GetBKeyDownInGamePlaySystem() => InputPlan.GetBKeyDownInGamePlaySystem();
    public static bool GetBKeyUpInGamePlaySystem() => InputPlan.GetBKeyUpInGamePlaySystem();
    public static bool GetXKeyDownInGamePlaySystem() => InputPlan.GetXKeyDownInGamePlaySystem();
    public static bool GetXKeyUpInGamePlaySystem() => InputPlan.GetXKeyUpInGamePlaySystem();
    public static bool GetYKeyDownInGamePlaySystem() => InputPlan.GetYKeyDownInGamePlaySystem();
    public static bool GetYKeyUpInGamePlaySystem() => InputPlan.GetYKeyUpInGamePlaySystem();
    public static bool GetQKeyDownInGamePlaySystem() => InputPlan.GetQKeyDownInGamePlaySystem();
    public static bool GetQKeyUpInGamePlaySystem() => InputPlan.GetQKeyUpInGamePlaySystem();
    public static bool GetL1KeyDownInGamePlaySystem() => InputPlan.GetL1KeyDownInGamePlaySystem();
    public static bool GetL1KeyUpInGamePlaySystem() => InputPlan.GetL1KeyUpInGamePlaySystem();
    public static bool GetR1KeyDownInGamePlaySystem() => InputPlan.GetR1KeyDownInGamePlaySystem();
    public static bool GetR1KeyUpInGamePlaySystem() => InputPlan.GetR1KeyUpInGamePlaySystem();
    public static bool GetL2KeyDownInGamePlaySystem() => InputPlan.GetL2KeyDownInGamePlaySystem();
    public static bool GetR2KeyDownInGamePlaySystem() => InputPlan.GetR2KeyDownInGamePlaySystem();
    public static bool GetLastImageKeyDownInGamePlaySystem() => InputPlan.GetLastImageKeyDownInGamePlaySystem();
    public static bool GetNextImageKeyDownInGamePlaySystem() => InputPlan.GetNextImageKeyDownInGamePlaySystem();
    public static bool GetGearRevocationKeyDownInGamePlaySystem() => InputPlan.GetGearRevocationKeyDownInGamePlaySystem();
    public static bool GetGearRevocationKeyUpInGamePlaySystem() => InputPlan.GetGearRevocationKeyUpInGamePlaySystem();
    public static bool GetGearClearKeyDownInGamePlaySystem() => InputPlan.GetGearClearKeyDownInGamePlaySystem();
    public static bool GetTurnOverGearSystemKeyDownInGamePlaySystem() => InputPlan.GetTurnOverGearSystemKeyDownInGamePlaySystem();
    public static bool GetSpeedKeyDownInGamePlaySystem() => InputPlan.GetSpeedKeyDownInGamePlaySystem();
    public static bool GetSpeedKeyUpInGamePlaySystem() => InputPlan.GetSpeedKeyUpInGamePlaySystem();
    public static bool GetLeftQTEKeyDownInGamePlaySystem() => InputPlan.GetLeftQTEKeyDownInGamePlaySystem();
    public static bool GetRightQTEKeyDownInGamePlaySystem() => InputPlan.GetRightQTEKeyDownInGamePlaySystem();
    public static bool GetResetKeyDownInGamePlaySystem() => InputPlan.GetResetKeyDownInGamePlaySystem();
    public static bool GetResetKeyUpInGamePlaySystem() => InputPlan.GetResetKeyUpInGamePlaySystem();

    // The platform game
    public static bool IsLeftDirKeyPressed() => InputPlan.IsLeftDirKeyPressed();
    public static bool IsRightDirKeyPressed() => InputPlan.IsRightDirKeyPressed();
    public static bool IsJumpKeyPressed() => InputPlan.IsJumpKeyPressed();
}
