/*
 * Forwards the game's input questions to one plan object, so that callers need not know which mode
 * of play is on. A query passes through Answering, which picks the plan afresh on each call from
 * the requests and written plans that the rest of InputControl keeps. Nothing is stored here, but
 * a query is not always free of effects: looking for the holder of the keys may record that they
 * have moved, and the plans may remember what they were asked. A query from another mode is no
 * error; it goes to the current plan all the same. A new query needs a method on InputBase, since
 * that is the type that Answering returns.
 */
namespace Duskwharf;

// Each query is handed to the current plan.
public static partial class InputControl
{
    /// <summary>
    /// HaveKeysJustMoved has to come first, because its look for the top request is what notices a
    /// change of holder. If a view is released in frame 100, the first query after that writes 100
    /// into MovedInFrame, and the plain InputBase answers for the rest of that frame; from frame
    /// 101 on InputPlan answers. Without this, the press that closed the view would also reach
    /// whatever lay below it. A plan changed by writing InputPlan does not count here, only in
    /// HasJustChangedPlan. Two queries in one frame can get different plans if the keys move
    /// between them.
    /// </summary>
    private static InputBase Answering => HaveKeysJustMoved ? state.Value._InputBase : InputPlan;

    // Walking
    public static bool LeftKeyIsPressed() => Answering.LeftKeyPressed();
    /// <summary>
    /// Control taken without a plan, as by TakeControl or PlayerLoseCtrl, does not silence the
    /// walking queries, for FindTop looks only at requests that have a plan. Whether she may act is
    /// told by ForceLoseControl and the StandBy event.
    /// </summary>
    public static bool RightKeyIsPressed() => Answering.RightKeyPressed();
    public static bool UpKeyIsPressed() => Answering.UpKeyPressed();
    public static bool DownKeyIsPressed() => Answering.DownKeyPressed();
    public static float GetUpKeyValue() => Answering.GetUpKeyValue();
    public static float GetDownKeyValue() => Answering.GetDownKeyValue();
    public static bool CameraUpIsPressed() => Answering.CameraUpPressed();
    public static bool CameraDownPressed() => Answering.CameraDownPressed();
    public static bool PushBoxExit() => Answering.PushBoxExit();
    public static bool RunKeyIsPressed() => Answering.RunKeyPressed();
    public static bool GetResearchInputDown() => Answering.GetResearchInputDown();
    /// <summary>
    /// Opening is asked here and closing among the menus, by two methods of the plan. A window that
    /// takes the keys as it opens is kept from the same press by Answering.
    /// </summary>
    public static bool GetItemWinOpenKeyDown() => Answering.GetItemWinOpenKeyDown();
    public static bool GetFunctionWinOpenKeyDown() => Answering.GetFunctionWinOpenKeyDown();
    /// <summary>
    /// The answer is a nullable number, not a yes or no. Test it for null before using it, since 0
    /// is an answer too.
    /// </summary>
    public static float? LeftMouseButtonIsPressed() => Answering.LeftMouseButtonDown();
    public static bool GetGearSystemOpenKeyDown() => Answering.GetGearSystemOpenKeyDown();
    public static bool GetQTEQuitInputDown() => Answering.GetQTEQuitInputDown();
    public static bool GetQTEInputDown() => Answering.GetQTEInputDown();

    // Menus and views
    public static bool GetAKeyDownInUI() => Answering.AKeyInputDownInUI();
    /// <summary>
    /// The plan says that the key is held only to those who have also asked GetAKeyDownInUI. That
    /// is why ReadHeldConfirmInUI joins the two with a single bar: a double one would skip this
    /// call in the frame of the press.
    /// </summary>
    public static bool GetAKeyMoveInUI() => Answering.AKeyInputMoveInUI();
    /// <summary>
    /// ReadConfirmInUI and ReadHeldConfirmInUI ask this last and drop the answer; the call is there
    /// for what the plan notes when asked.
    /// </summary>
    public static bool GetAKeyUpInUI() => Answering.AKeyInputUpInUI();
    public static bool GetBKeyDownInUI() => Answering.BKeyInputDownInUI();
    public static bool GetBKeyMoveInUI() => Answering.BKeyInputMoveInUI();
    public static bool GetBKeyUpInUI() => Answering.BKeyInputUpInUI();
    public static bool GetXKeyDownInUI() => Answering.XKeyInputDownInUI();
    public static bool GetResetKeyDownInUI() => Answering.GetResetKeyInputDownInUI();
    public static bool GetResetKeyUpInUI() => Answering.GetResetKeyInputUpInUI();
    /// <summary>
    /// This may still be zero in the frame of the press, so ReadHeldInUI then takes the step from
    /// GetAxisDownInUI instead.
    /// </summary>
    public static Vector2 GetAxisMoveInUI() => Answering.GetAxisMoveInUI();
    /// <summary>
    /// Asked alone, this would answer one press and no second one, because the plan notices the
    /// release only through the Move and Up queries. ReadStepInUI asks all three in the right
    /// order, once a frame.
    /// </summary>
    public static Vector2 GetAxisDownInUI() => Answering.GetAxisDownInUI();
    /// <summary>
    /// A release has no direction, so this is a yes or no where the other two give a vector.
    /// </summary>
    public static bool GetAxisUpInUI() => Answering.GetAxisUpInUI();
    public static Vector2 GetLBAxisDownInUI() => Answering.GetLBAxisDownInUI();
    public static Vector2 GetLBAxisMoveInUI() => Answering.GetLBAxisMoveInUI();
    public static bool GetLBAxisUpInUI() => Answering.GetLBAxisUpInUI();
    public static bool GetItemWinCloseKeyDown() => Answering.GetItemWinCloseKeyDown();
    public static bool GetFunctionWinCloseKeyDown() => Answering.GetFunctionWinCloseKeyDown();
    public static bool GetExitGameWinOpenKeyDown() => Answering.GetExitGameWinOpen();
    public static bool GetChapterUIEnterKeyDown() => Answering.GetChapterUIEnterKeyDown();
    public static bool GetChapterUIEnterKeyUp() => Answering.GetChapterUIEnterKeyUp();
    public static bool GetChapterUIQuitKeyDown() => Answering.GetChapterUIQuitKeyDown();
    public static Vector2 GetAxisDownInChapterUI() => Answering.GetAxisDownInChapterUI();
    public static Vector2 GetAxisMoveInChapterUI() => Answering.GetAxisMoveInChapterUI();
    /// <summary>
    /// ReadStepInChapterUI calls this for its effect on the plan, after the Down and Move queries
    /// for the same axis.
    /// </summary>
    public static bool GetAxisUpInChapterUI() => Answering.GetAxisUpInChapterUI();
    public static bool GetCancelKeyDownInUI() => Answering.CancelKeyDownInUI();
    public static bool GetCancelKeytMoveInUI() => Answering.CancelKeytMoveInUI();
    public static bool GetCancelKeyUpInUI() => Answering.CancelKeyUpInUI();
    public static bool GetLastImageKeyDownInUI() => Answering.GetLastImageKeyDownInUI();
    public static bool GetNextImageKeyDownInUI() => Answering.GetNextImageKeyDownInUI();
    public static bool GetLastImageKeyUpInUI() => Answering.GetLastImageKeyUpInUI();
    public static bool GetNextImageKeyUpInUI() => Answering.GetNextImageKeyUpInUI();
    public static bool GetCompositeKeyDownInUI() => Answering.GetCompositeKeyDown();
    public static bool GetLittleGameTab() => Answering.GetLittleGameTab();

    // The title and its notices
    public static bool GetAKeyDownInUIStartScene() => Answering.AKeyInputDownInUIStartScene();
    public static bool GetAKeyMoveInUIStartScene() => Answering.AKeyInputMoveInUIStartScene();
    public static bool GetAKeyUpInUIStartScene() => Answering.AKeyInputUpInUIStartScene();
    public static bool GetBKeyDownInUIStartScene() => Answering.BKeyInputDownInUIStartScene();
    public static bool GetBKeyMoveInUIStartScene() => Answering.BKeyInputMoveInUIStartScene();
    public static bool GetBKeyUpInUIStartScene() => Answering.BKeyInputUpInUIStartScene();
    public static Vector2 GetAxisDownInUIStartScene() => Answering.GetAxisDownInUIStartScene();
    public static Vector2 GetAxisMoveInUIStartScene() => Answering.GetAxisMoveInUIStartScene();
    /// <summary>
    /// The title has its own three axis queries, and ReadStepInUIStartScene asks them together.
    /// Those of the menus do not stand in for them.
    /// </summary>
    public static bool GetAxisUpInUIStartScene() => Answering.GetAxisUpInUIStartScene();
    public static bool GetNoticeOpenState() => Answering.GetNoticeOpenState();

    // Option menus
    public static bool GetAKeyDown_Option() => Answering.GetSubmitKeyDown_Option();
    /// <summary>
    /// The plan calls this key cancel and the A key submit, so look for those names when changing
    /// what an option menu hears.
    /// </summary>
    public static bool GetBKeyDown_Option() => Answering.GetCancelKeyDown_Option();
    public static bool GetUpKeyDown_Option() => Answering.GetUpKeyDown_Option();
    public static bool GetDownKeyDown_Option() => Answering.GetDownKeyDown_Option();

    // The examination table
    public static bool GetAKeyDown_Table() => Answering.GetAKeyDown_Table();
    public static bool GetBKeyDown_Table() => Answering.GetBKeyDown_Table();
    public static bool GetUpKeyDown_Table() => Answering.GetUpKeyDown_Table();
    public static bool GetDownKeyDown_Table() => Answering.GetDownKeyDown_Table();
    public static bool GetLeftKeyDown_Table() => Answering.GetLeftKeyDown_Table();
    public static bool GetRightKeyDown_Table() => Answering.GetRightKeyDown_Table();
    public static Vector2 GetAxis_Table() => Answering.GetAxis_Table();
    /// <summary>
    /// The button number is handed on unchanged. As this goes through the plan, it is covered by
    /// the quiet frame after the keys move; code that reads the mouse directly has to ask HasKeys
    /// for that.
    /// </summary>
    public static bool GetMouseButtonDown(int button) => Answering.GetMouseButtonDown(button);
    /// <summary>
    /// A release that falls in the frame in which the keys move is not told by the current plan, so
    /// whoever waits for one can miss it here.
    /// </summary>
    public static bool GetMouseButtonUp(int button) => Answering.GetMouseButtonUp(button);

    // Level movies
    public static bool GetAKeyDown_Movie() => Answering.GetSubmitKeyDown_Movie();

    // Dialogue
    public static bool GetDialogNextKeyDown() => Answering.GetDialogNextKeyDown();

    // Item cards
    public static bool GetInquiryCloseKeyDown() => Answering.BKeyInputDownInInquiry();
    /// <summary>
    /// The same answer as GetInquiryCloseKeyDown under a second name: a change to the plan's method
    /// changes both.
    /// </summary>
    public static bool GetBKeyDownInInquiry() => Answering.BKeyInputDownInInquiry();

    // Investigations, boards and most puzzles
    public static bool GetLeftAxisInGamePlaySystem() => Answering.GetLeftAxisInGamePlaySystem();
    public static bool GetRightAxisInGamePlaySystem() => Answering.GetRightAxisInGamePlaySystem();
    public static bool GetUpAxisInGamePlaySystem() => Answering.GetUpAxisInGamePlaySystem();
    public static bool GetDownAxisInGamePlaySystem() => Answering.GetDownAxisInGamePlaySystem();
    public static bool GetLeftAxisUpInGamePlaySystem() => Answering.GetLeftAxisUpInGamePlaySystem();
    public static bool GetRightAxisUpInGamePlaySystem() => Answering.GetRightAxisUpInGamePlaySystem();
    /// <summary>
    /// The first Up is the direction and the second the release.
    /// </summary>
    public static bool GetUpAxisUpInGamePlaySystem() => Answering.GetUpAxisUpInGamePlaySystem();
    public static bool GetDownAxisUpInGamePlaySystem() => Answering.GetDownAxisUpInGamePlaySystem();
    public static float GetLeftAxisOffsetInGamePlaySystem() => Answering.GetLeftAxisOffsetInGamePlaySystem();
    public static float GetRightAxisOffsetInGamePlaySystem() => Answering.GetRightAxisOffsetInGamePlaySystem();
    public static float GetUpAxisOffsetInGamePlaySystem() => Answering.GetUpAxisOffsetInGamePlaySystem();
    public static float GetDownAxisOffsetInGamePlaySystem() => Answering.GetDownAxisOffsetInGamePlaySystem();
    /// <summary>
    /// ReadStepInGamePlaySystem asks this first and stops at the first yes, so left and up pushed
    /// together give (-1, 0), and up is not asked in that frame. Code that does not ask in every
    /// frame needs ForgetSteps, or a new push counts as the old one.
    /// </summary>
    public static bool GetLeftAxisSingleTimeInGamePlaySystem() => Answering.GetLeftAxisSingleTimeInGamePlaySystem();
    public static bool GetRightAxisSingleTimeInGamePlaySystem() => Answering.GetRightAxisSingleTimeInGamePlaySystem();
    /// <summary>
    /// Up counts as positive Y in ReadStepInGamePlaySystem, giving (0, 1), and down gives (0, -1).
    /// </summary>
    public static bool GetUpAxisSingleTimeInGamePlaySystem() => Answering.GetUpAxisSingleTimeInGamePlaySystem();
    public static bool GetDownAxisSingleTimeInGamePlaySystem() => Answering.GetDownAxisSingleTimeInGamePlaySystem();
    public static bool GetAKeyDownInGamePlaySystem() => Answering.GetAKeyDownInGamePlaySystem();
    public static bool GetAKeyUpInGamePlaySystem() => Answering.GetAKeyUpInGamePlaySystem();
    public static bool GetBKeyDownInGamePlaySystem() => Answering.GetBKeyDownInGamePlaySystem();
    public static bool GetBKeyUpInGamePlaySystem() => Answering.GetBKeyUpInGamePlaySystem();
    public static bool GetXKeyDownInGamePlaySystem() => Answering.GetXKeyDownInGamePlaySystem();
    public static bool GetXKeyUpInGamePlaySystem() => Answering.GetXKeyUpInGamePlaySystem();
    public static bool GetYKeyDownInGamePlaySystem() => Answering.GetYKeyDownInGamePlaySystem();
    public static bool GetYKeyUpInGamePlaySystem() => Answering.GetYKeyUpInGamePlaySystem();
    public static bool GetQKeyDownInGamePlaySystem() => Answering.GetQKeyDownInGamePlaySystem();
    public static bool GetQKeyUpInGamePlaySystem() => Answering.GetQKeyUpInGamePlaySystem();
    public static bool GetL1KeyDownInGamePlaySystem() => Answering.GetL1KeyDownInGamePlaySystem();
    public static bool GetL1KeyUpInGamePlaySystem() => Answering.GetL1KeyUpInGamePlaySystem();
    public static bool GetR1KeyDownInGamePlaySystem() => Answering.GetR1KeyDownInGamePlaySystem();
    public static bool GetR1KeyUpInGamePlaySystem() => Answering.GetR1KeyUpInGamePlaySystem();
    public static bool GetL2KeyDownInGamePlaySystem() => Answering.GetL2KeyDownInGamePlaySystem();
    public static bool GetR2KeyDownInGamePlaySystem() => Answering.GetR2KeyDownInGamePlaySystem();
    public static bool GetLastImageKeyDownInGamePlaySystem() => Answering.GetLastImageKeyDownInGamePlaySystem();
    public static bool GetNextImageKeyDownInGamePlaySystem() => Answering.GetNextImageKeyDownInGamePlaySystem();
    public static bool GetGearRevocationKeyDownInGamePlaySystem() => Answering.GetGearRevocationKeyDownInGamePlaySystem();
    public static bool GetGearRevocationKeyUpInGamePlaySystem() => Answering.GetGearRevocationKeyUpInGamePlaySystem();
    public static bool GetGearClearKeyDownInGamePlaySystem() => Answering.GetGearClearKeyDownInGamePlaySystem();
    public static bool GetTurnOverGearSystemKeyDownInGamePlaySystem() => Answering.GetTurnOverGearSystemKeyDownInGamePlaySystem();
    public static bool GetSpeedKeyDownInGamePlaySystem() => Answering.GetSpeedKeyDownInGamePlaySystem();
    public static bool GetSpeedKeyUpInGamePlaySystem() => Answering.GetSpeedKeyUpInGamePlaySystem();
    public static bool GetLeftQTEKeyDownInGamePlaySystem() => Answering.GetLeftQTEKeyDownInGamePlaySystem();
    public static bool GetRightQTEKeyDownInGamePlaySystem() => Answering.GetRightQTEKeyDownInGamePlaySystem();
    /// <summary>
    /// Reset in the menus is a separate method of the plan, so a change for puzzles has to be made
    /// for this one.
    /// </summary>
    public static bool GetResetKeyDownInGamePlaySystem() => Answering.GetResetKeyDownInGamePlaySystem();
    public static bool GetResetKeyUpInGamePlaySystem() => Answering.GetResetKeyUpInGamePlaySystem();

    // The platform game
    public static bool IsLeftDirKeyPressed() => Answering.IsLeftDirKeyPressed();
    public static bool IsRightDirKeyPressed() => Answering.IsRightDirKeyPressed();
    /// <summary>
    /// PlatformGameInput becomes the current plan through TakeKeys or ChangePlatformGameInputEx;
    /// until then, another plan answers this.
    /// </summary>
    public static bool IsJumpKeyPressed() => Answering.IsJumpKeyPressed();
}
