/*
 * Gives callers one fixed set of questions about input, so that they can ask the plan in hand
 * without knowing which mode of play it serves. Each has a neutral body that returns false, zero
 * or null, and a question that a derived plan leaves alone reads like a key at rest. The bodies
 * here read no device and keep no state. Overrides can build on the static methods of the class,
 * such as GetKeyDown, GetKeyUp and GetLAxis. The key lookups among those also record the device
 * used last, which a neutral answer leaves as it was.
 */
namespace Duskwharf;

// Every question that a plan can answer. A plan overrides those of its own mode of play; the rest get no answer.
public partial class InputBase
{
    // Walking
    public virtual bool LeftKeyPressed() => false;
    /// <summary>
    /// These are virtual with a body, not abstract, so InputBase itself can serve as a plan. One
    /// abstract question would forbid creating it and force every concrete plan to answer. A new
    /// question needs a resting value too: true would look like a key that is down in each plan
    /// that does not override it.
    /// </summary>
    public virtual bool RightKeyPressed() => false;
    public virtual bool UpKeyPressed() => false;
    public virtual bool DownKeyPressed() => false;
    /// <summary>
    /// An amount where the questions above give yes or no. 0 is the resting value, so a caller can
    /// use it in a sum without asking first whether the plan answers.
    /// </summary>
    public virtual float GetUpKeyValue() => 0;
    public virtual float GetDownKeyValue() => 0;
    public virtual bool CameraUpPressed() => false;
    public virtual bool CameraDownPressed() => false;
    public virtual bool PushBoxExit() => false;
    public virtual bool RunKeyPressed() => false;
    public virtual bool GetResearchInputDown() => false;
    public virtual bool GetItemWinOpenKeyDown() => false;
    public virtual bool GetFunctionWinOpenKeyDown() => false;
    /// <summary>
    /// Null means no answer and differs from 0, which an override may return. A caller has to test
    /// for a value before using the number.
    /// </summary>
    public virtual float? LeftMouseButtonDown() => null;
    public virtual bool GetGearSystemOpenKeyDown() => false;
    public virtual bool GetQTEQuitInputDown() => false;
    public virtual bool GetQTEInputDown() => false;

    // Menus and views
    public virtual bool AKeyInputDownInUI() => false;
    /// <summary>
    /// For an ordinary key GetKeyDown tests Keys.Down, GetKey tests Keys.Held and GetKeyUp tests
    /// Keys.Up. An override has to pick the one that its question means: with GetKey in place of
    /// GetKeyDown, one press would answer in each frame for as long as it is held.
    /// </summary>
    public virtual bool AKeyInputMoveInUI() => false;
    public virtual bool AKeyInputUpInUI() => false;
    public virtual bool BKeyInputDownInUI() => false;
    public virtual bool BKeyInputMoveInUI() => false;
    public virtual bool BKeyInputUpInUI() => false;
    public virtual bool XKeyInputDownInUI() => false;
    public virtual bool XKeyInputMoveInUI() => false;
    public virtual bool YKeyInputDownInUI() => false;
    public virtual bool YKeyInputMoveInUI() => false;
    public virtual bool GetResetKeyInputDownInUI() => false;
    public virtual bool GetResetKeyInputUpInUI() => false;
    /// <summary>
    /// Zero stands both for no answer and for a stick at rest. GetLAxis can fill an override:
    /// GetLAxis(true, false) reads only the horizontal part and leaves Y at 0. It also gives zero
    /// while text is being typed.
    /// </summary>
    public virtual Vector2 GetAxisMoveInUI() => Vector2.Zero;
    public virtual Vector2 GetAxisDownInUI() => Vector2.Zero;
    /// <summary>
    /// GetKeyUp cannot supply this for a stick, because it does not answer for axes. An override
    /// has to compare with the frame before, for example 0.8 then and 0 now.
    /// </summary>
    public virtual bool GetAxisUpInUI() => false;
    public virtual Vector2 GetLBAxisDownInUI() => Vector2.Zero;
    public virtual Vector2 GetLBAxisMoveInUI() => Vector2.Zero;
    public virtual bool GetLBAxisUpInUI() => false;
    public virtual bool GetItemWinCloseKeyDown() => false;
    public virtual bool GetFunctionWinCloseKeyDown() => false;
    public virtual bool GetExitGameWinOpen() => false;
    public virtual bool GetChapterUIEnterKeyDown() => false;
    public virtual bool GetChapterUIEnterKeyUp() => false;
    public virtual bool GetChapterUIQuitKeyDown() => false;
    public virtual Vector2 GetAxisDownInChapterUI() => Vector2.Zero;
    public virtual Vector2 GetAxisMoveInChapterUI() => Vector2.Zero;
    public virtual bool GetAxisUpInChapterUI() => false;
    public virtual bool CancelKeyDownInUI() => false;
    public virtual bool CancelKeytMoveInUI() => false;
    public virtual bool CancelKeyUpInUI() => false;
    public virtual bool GetLastImageKeyDownInUI() => false;
    public virtual bool GetNextImageKeyDownInUI() => false;
    public virtual bool GetLastImageKeyUpInUI() => false;
    public virtual bool GetNextImageKeyUpInUI() => false;
    public virtual bool GetCompositeKeyDown() => false;
    public virtual bool GetLittleGameTab() => false;

    // The title and its notices
    public virtual bool AKeyInputDownInUIStartScene() => false;
    /// <summary>
    /// Separate from the InUI questions despite the like names. Overriding AKeyInputDownInUI leaves
    /// AKeyInputDownInUIStartScene false, so a plan that serves both kinds of view has to override
    /// both.
    /// </summary>
    public virtual bool AKeyInputMoveInUIStartScene() => false;
    public virtual bool AKeyInputUpInUIStartScene() => false;
    public virtual bool BKeyInputDownInUIStartScene() => false;
    public virtual bool BKeyInputMoveInUIStartScene() => false;
    public virtual bool BKeyInputUpInUIStartScene() => false;
    public virtual Vector2 GetAxisMoveInUIStartScene() => Vector2.Zero;
    public virtual Vector2 GetAxisDownInUIStartScene() => Vector2.Zero;
    public virtual bool GetAxisUpInUIStartScene() => false;
    public virtual bool GetNoticeOpenState() => false;

    // Option menus
    public virtual bool GetSubmitKeyDown_Option() => false;
    /// <summary>
    /// Asking a plan that lacks these gives false without an error or a log entry. When a menu does
    /// not react, check first which plan is being asked.
    /// </summary>
    public virtual bool GetCancelKeyDown_Option() => false;
    public virtual bool GetUpKeyDown_Option() => false;
    public virtual bool GetDownKeyDown_Option() => false;

    // The examination table
    public virtual bool GetAKeyDown_Table() => false;
    public virtual bool GetBKeyDown_Table() => false;
    public virtual bool GetUpKeyDown_Table() => false;
    public virtual bool GetDownKeyDown_Table() => false;
    public virtual bool GetLeftKeyDown_Table() => false;
    public virtual bool GetRightKeyDown_Table() => false;
    public virtual Vector2 GetAxis_Table() => Vector2.Zero;
    /// <summary>
    /// The button number has no effect here. An override can pass it to IsClick, which also demands
    /// that no finger touches the screen.
    /// </summary>
    public virtual bool GetMouseButtonDown(int button) => false;
    public virtual bool GetMouseButtonUp(int button) => false;

    // Level movies
    public virtual bool GetSubmitKeyDown_Movie() => false;

    // Dialogue
    public virtual bool GetDialogNextKeyDown() => false;
    public virtual bool AKeyInputMoveInDialog() => false;
    public virtual bool AKeyInputUpInDialog() => false;
    public virtual bool BKeyInputDownInDialog() => false;
    public virtual bool BKeyInputMoveInDialog() => false;
    public virtual bool BKeyInputUpInDialog() => false;
    public virtual bool XKeyInputDownInDialog() => false;
    public virtual bool XKeyInputMoveInDialog() => false;
    public virtual bool XKeyInputUpInDialog() => false;
    public virtual bool YKeyInputDownInDialog() => false;
    public virtual bool YKeyInputMoveInDialog() => false;
    public virtual bool YKeyInputUpInDialog() => false;
    public virtual Vector2 GetAxisMoveInDialog() => Vector2.Zero;
    /// <summary>
    /// GetRAxis falls back on the same Horizontal and Vertical axes as GetLAxis when its own axis
    /// reads 0. Overrides that use both can therefore report one push for both sticks.
    /// </summary>
    public virtual Vector2 GetRAxisMoveInDialog() => Vector2.Zero;
    public virtual Vector2 GetAxisDownInDialog() => Vector2.Zero;
    public virtual bool GetAxisUpInDialog() => false;
    public virtual Vector2 GetRAxisDownInDialog() => Vector2.Zero;
    public virtual bool GetRAxisUpInDialog() => false;
    public virtual bool RTKeyPressedInDialog() => false;
    public virtual bool RBKeyInputUpInDialog() => false;
    public virtual bool LBKeyInputUpInDialog() => false;
    public virtual Vector2 GetLBAxisDownInDialog() => Vector2.Zero;
    public virtual Vector2 GetLBAxisMoveInDialog() => Vector2.Zero;
    public virtual bool GetLBAxisUpInDialog() => false;

    // Item cards
    public virtual bool BKeyInputDownInInquiry() => false;

    // Investigations, boards and most puzzles
    public virtual bool GetLeftAxisInGamePlaySystem() => false;
    /// <summary>
    /// One axis can serve two of these through the positive argument of GetKey. At -0.5 the
    /// positive side yields -0.5 and the negative side 0.5, and only the second is above the dead
    /// zone of 0.001.
    /// </summary>
    public virtual bool GetRightAxisInGamePlaySystem() => false;
    public virtual bool GetUpAxisInGamePlaySystem() => false;
    public virtual bool GetDownAxisInGamePlaySystem() => false;
    public virtual bool GetLeftAxisUpInGamePlaySystem() => false;
    public virtual bool GetRightAxisUpInGamePlaySystem() => false;
    public virtual bool GetUpAxisUpInGamePlaySystem() => false;
    public virtual bool GetDownAxisUpInGamePlaySystem() => false;
    /// <summary>
    /// An amount for each side, 0 at rest. Nothing here fixes the sign for left or down, so
    /// override and caller have to agree on it.
    /// </summary>
    public virtual float GetLeftAxisOffsetInGamePlaySystem() => 0;
    public virtual float GetRightAxisOffsetInGamePlaySystem() => 0;
    public virtual float GetUpAxisOffsetInGamePlaySystem() => 0;
    public virtual float GetDownAxisOffsetInGamePlaySystem() => 0;
    public virtual bool GetAKeyDownInGamePlaySystem() => false;
    public virtual bool GetAKeyUpInGamePlaySystem() => false;
    public virtual bool GetBKeyDownInGamePlaySystem() => false;
    public virtual bool GetBKeyUpInGamePlaySystem() => false;
    public virtual bool GetYKeyDownInGamePlaySystem() => false;
    public virtual bool GetYKeyUpInGamePlaySystem() => false;
    public virtual bool GetL1KeyDownInGamePlaySystem() => false;
    public virtual bool GetL1KeyUpInGamePlaySystem() => false;
    public virtual bool GetR1KeyDownInGamePlaySystem() => false;
    public virtual bool GetR1KeyUpInGamePlaySystem() => false;
    public virtual bool GetL2KeyDownInGamePlaySystem() => false;
    public virtual bool GetR2KeyDownInGamePlaySystem() => false;
    /// <summary>
    /// An answer once per push cannot come from GetKeyDown alone if the action names an axis, since
    /// that is true in each frame of the push. An override then has to remember the frame before.
    /// </summary>
    public virtual bool GetLeftAxisSingleTimeInGamePlaySystem() => false;
    public virtual bool GetRightAxisSingleTimeInGamePlaySystem() => false;
    public virtual bool GetUpAxisSingleTimeInGamePlaySystem() => false;
    public virtual bool GetDownAxisSingleTimeInGamePlaySystem() => false;
    public virtual bool GetXKeyDownInGamePlaySystem() => false;
    public virtual bool GetXKeyUpInGamePlaySystem() => false;
    public virtual bool GetQKeyDownInGamePlaySystem() => false;
    public virtual bool GetQKeyUpInGamePlaySystem() => false;
    public virtual bool GetGearRevocationKeyDownInGamePlaySystem() => false;
    public virtual bool GetGearRevocationKeyUpInGamePlaySystem() => false;
    public virtual bool GetGearClearKeyDownInGamePlaySystem() => false;
    public virtual bool GetTurnOverGearSystemKeyDownInGamePlaySystem() => false;
    public virtual bool GetLastImageKeyDownInGamePlaySystem() => false;
    public virtual bool GetNextImageKeyDownInGamePlaySystem() => false;
    public virtual bool GetSpeedKeyDownInGamePlaySystem() => false;
    public virtual bool GetSpeedKeyUpInGamePlaySystem() => false;
    public virtual bool GetLeftQTEKeyDownInGamePlaySystem() => false;
    public virtual bool GetRightQTEKeyDownInGamePlaySystem() => false;
    public virtual bool GetResetKeyDownInGamePlaySystem() => false;
    public virtual bool GetResetKeyUpInGamePlaySystem() => false;

    // The platform game
    public virtual bool IsLeftDirKeyPressed() => false;
    /// <summary>
    /// Left and right are asked separately, so an override may answer true to both in one frame;
    /// the caller decides what that means.
    /// </summary>
    public virtual bool IsRightDirKeyPressed() => false;
    public virtual bool IsJumpKeyPressed() => false;
}
