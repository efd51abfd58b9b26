/*
 * Gives the bus its keys, grouped by topic for the reader only: EventDispatcher sees the text of a
 * constant and neither its name nor its class. The first handler registered under a text fixes the
 * signature for it until the last one is removed. Registering, removing or raising with another
 * delegate type throws an EventException, so sender and listeners must agree on the payload types,
 * which are not recorded here. A text that nobody listens to is no error; the raise does nothing,
 * so a wrong constant goes unnoticed. Messenger has a separate router and does not hear these
 * names.
 */
namespace Duskwharf;

/// <summary>The names of the events on the bus. Not to be confused with the numbered game events of the story.</summary>
public static class GameEvent
{
    /// <summary>
    /// Payloads are matched by exact type, with no conversion. For example, TriggerEvent(name, 1)
    /// infers Action&lt;int&gt;, so a listener registered as Action&lt;float&gt; makes the raise
    /// throw, although an int converts to a float in an ordinary call. Without a listener the same
    /// raise passes silently, so test changes of a payload with a listener in place.
    /// </summary>
    public static class Player
    {
        public const string ClimbTop = "ClimbTop";
        public const string ClimbBottom = "ClimbBottom";
        public const string LoseControl = "LoseControl";
        public const string PlayResearchAnimation = "PlayResearchAnimation";
        public const string ShowHeadIcon = "ShowHeadIcon";
        public const string ShowHeadContent = "ShowHeadContent";
        public const string RobotRepair = "RobotRepair";
        public const string FinishRepair = "FinishRepair";
        public const string TurnCorner = "TurnCorner";
        public const string StandBy = "StandBy";
        public const string RespondOrder = "RespondOrder";
        public const string CommunicateWithNPC = "CommunicateWithNPC";
        public const string TransformFromDoor = "TransformFromDoor";
        public const string ChangeClothes = "ChangeClothes";
        /// <summary>
        /// A string here, while GameEvent.QTE is a class. Within Player the plain name QTE means
        /// this constant, so the class needs its full name there.
        /// </summary>
        public const string QTE = "QTE";
        public const string MuteListener = "MuteListener";
        public const string RoleCreated = "RoleCreated";
        public const string RoleHide = "RoleHide";
        public const string RoleFakeHide = "RoleFakeHide";
        public const string RoleReset = "RoleReset";
        public const string RoleResearch = "RoleResearch";
        public const string RoleMove = "RoleMove";
        public const string RoleDirection = "RoleDirection";
        /// <summary>
        /// Shares only its first letters with the event QTE. Lookup compares the whole text, case
        /// included, so neither event reaches the other's handlers.
        /// </summary>
        public const string QTETimeChanged = "QTETimeChanged";
        public const string OutPushBoxState = "OutPushBoxState";
        public const string MoveDirMode = "MoveDirMode";
        public const string MoveSpeedMode = "MoveSpeedMode";
        public const string ChangeIdleMoveMode = "ChangeIdleMoveMode";
    }

    public static class GameSystem
    {
        /// <summary>
        /// GameRoutines.RunUntilReset registers the Stop of its routine under this name, so raising
        /// it ends the routines that must not outlive one game. Raise it before
        /// EventDispatcher.Reset: that call swaps the router and drops the handlers without running
        /// them, and the routines would carry on.
        /// </summary>
        public const string OnResetGameManager = "OnResetGameManager";
        public const string OnGameFailure = "OnGameFailure";
        public const string ClearSideMissionWhenChangeLevel = "ClearSideMissionWhenChangeLevel";
        public const string OnLanguageChanged = "OnLanguageChanged";
        public const string OnAchievementAcquire = "OnAchievementAcquire";
    }

    public static class QTE
    {
        /// <summary>
        /// The key of an event, whereas State below is a type that can serve as a payload. A
        /// listener that takes a State is not matched by a raise that passes an int, even for the
        /// same number.
        /// </summary>
        public const string QTEState = "QTEState";

        /// <summary>
        /// Numbered by position from Ready = 0 to Quit = 4. Ready is therefore also what an unset
        /// State field holds. Inserting a member in the middle shifts the numbers after it, which
        /// matters wherever they are stored or cast.
        /// </summary>
        public enum State
        {
            Ready,
            Hold,
            Success,
            Fail,
            Quit,
        }
    }

    public static class Level
    {
        public const string LevelLoadBegin = "LevelLoadBegin";
        public const string LevelLoadedSuccessfully = "LevelLoadedSuccessfully";
        /// <summary>
        /// An event of its own and not a part of LevelLoadedSuccessfully. Raising one does not
        /// raise the other, so code that needs both groups of listeners must raise both, in the
        /// order it wants them to run.
        /// </summary>
        public const string LevelLoadedSuccessfullyUI = "LevelLoadedSuccessfullyUI";
        public const string LevelShowedOver = "LevelShowedOver";
    }

    public static class LevelItem
    {
        public const string SetEnableMirrorItem = "SetEnableMirrorItem";
        public const string SetEnableTargetObject = "SetEnableTargetObject";
    }

    public static class LoadSystem
    {
        public const string OnConfigLoadCompleted = "OnConfigLoadCompleted";
    }

    public static class TriggerEventSystem
    {
        public const string OnPushEvent = "OnPushEvent";
        public const string OnPushObtainEvent = "OnPushObtainEvent";
    }

    public static class ItemSystem
    {
        /// <summary>
        /// The text differs from the constant's name. Anything that gives the event as plain text
        /// must use OnItemSystemOpen, since a lookup by the constant's name finds no handlers.
        /// </summary>
        public const string OnItemSystemOpenShow = "OnItemSystemOpen";
        public const string OnItemSystemSetEnable = "OnItemSystemSetEnable";
        public const string OnItemUseSuccess = "OnItemUseSuccess";
        public const string OnItemUseFail = "OnItemUseFail";
        public const string OnItemUseSuccessAfterUIHide = "OnItemUseSuccessAfterUIHide";
    }

    public static class SettingView
    {
        public const string ShowSettingView = "ShowSettingView";
    }

    public static class DialogSystem
    {
        public const string OnDialogViewReset = "OnDialogViewReset";
        public const string OnDialogViewSetText = "OnDialogViewSetText";
        public const string OnDialogViewAddChooseText = "OnDialogViewAddChooseText";
        public const string OnDialogShow = "OnDialogShow";
        public const string OnDialogViewSetIcon = "OnDialogViewSetIcon";
    }

    public static class HistorySystem
    {
        public const string OnHistoryViewInit = "OnHistoryViewInit";
        public const string OnHistoryViewSetEnable = "OnHistoryViewSetEnable";
        public const string OnHistorySetViewInputHandleCall = "OnHistorySetViewInputHandleCall";
        public const string OnNewHistoryAcquire = "OnNewHistoryAcquire";
    }

    public static class LevelSystem
    {
        public const string OnLevelViewInit = "OnLevelViewInit";
        public const string OnLevelSetEnable = "OnLevelSetEnable";
        public const string OnLevelSetViewInputHandleCall = "OnLevelSetViewInputHandleCall";
    }

    public static class MissionSystem
    {
        public const string OnMissionViewOpen = "OnMissionViewOpen";
        public const string OnMissionViewClose = "OnMissionViewClose";
        public const string OnMissionSetViewInputHandleCall = "OnMissionSetViewInputHandleCall";
    }

    public static class TipsSystem
    {
        /// <summary>
        /// One name cannot carry two signatures, as the router keeps one delegate type for each. A
        /// variant that passes other arguments needs a name of its own, as with this pair.
        /// </summary>
        public const string OnTipsViewAddItemHasIcon = "OnTipsViewAddItemHasIcon";
        public const string OnTipsViewAddItem = "OnTipsViewAddItem";
    }

    public static class LittleGameSystem
    {
        public const string OnOpenLittleGame = "OnOpenLittleGame";
        public const string OnCloseLittleGame = "OnCloseLittleGame";
        public const string OnResetLittleGame = "OnResetLittleGame";
        /// <summary>
        /// The spelling is part of the key. Changing the text here is harmless to code that uses
        /// the constant once it is rebuilt, but cuts off whatever spells the name out.
        /// </summary>
        public const string OnComplateLittleGame = "OnComplateLittleGame";
        public const string DisplayDialogView = "DisplayDialogView";
        /// <summary>
        /// Has the same text as UIManager.OnDialogViewOpen, so both constants lead to one chain of
        /// handlers. A raise through either runs the listeners of both, and all of them must have
        /// the same signature.
        /// </summary>
        public const string OnDialogViewOpen = "OnDialogViewOpen";
        public const string OnTargetDialogShow = "OnTargetDialogShow";
        public const string OnDialogViewClose = "OnDialogViewClose";
        public const string LoseGameControl = "LoseGameControl";
        public const string RecoverGameControl = "RecoverGameControl";
        public const string OnWidgetFocusChanged = "OnWidgetFocusChanged";
        public const string OnWidgetClicked = "OnWidgetClicked";
        public const string OnExitViewDisplay = "OnExitViewDisplay";
        public const string OnExitViewHide = "OnExitViewHide";
        public const string OnGamePassed = "OnGamePassed";
        public const string OpenDialogInternal = "OpenDialogInternal";
        public const string OnTipViewClosed = "OnTipViewClosed";
        public const string UpdateCircuitWireInfo = "UpdateCircuitWireInfo";
        public const string ElectricPowerReassignment = "ElectricPowerReassignment";
        public const string OnElectricCircuitCaseChanged = "OnElectricCircuitCaseChanged";
        public const string OnOilTankExplosion = "OnOilTankExplosion";
        public const string OnRobotFrozen = "OnRobotFrozen";
        public const string OnBoxDropDown = "OnBoxDropDown";
        public const string OnBoxSmashed = "OnBoxSmashed";
        public const string OnRoleTouchedJumpableArea = "OnRoleTouchedJumpableArea";
        public const string Refresh2DChildren = "Refresh2DChildren";
        public const string EnableAnimator = "EnableAnimator";
        public const string DisableAnimator = "DisableAnimator";
    }

    public static class InquiryGameSystem
    {
        public const string OnInquiryPatternSwitched = "OnInquiryPatternSwitched";
        /// <summary>
        /// Registered under OnNextLevelCanCombination, which is also the name that the log and the
        /// EventException messages show.
        /// </summary>
        public const string OnNextLevelCombination = "OnNextLevelCanCombination";
        public const string OnGearTipShow = "OnGearTipShow";
        public const string OnGearTipClose = "OnGearTipClose";
    }

    public static class TableUI
    {
        public const string OnOpenTalkTableUI = "OnOpenTalkTableUI";
        public const string OnCloseTalkTableUI = "OnCloseTalkTableUI";
    }

    public static class UIManager
    {
        public const string OnRegisterResidentUI = "OnRegisterResidentUI";
        public const string OnShowItemView = "OnShowItemView";
        /// <summary>
        /// The same event to the bus as LittleGameSystem.OnDialogViewOpen. Changing the payload for
        /// one means changing the senders and listeners of the other as well.
        /// </summary>
        public const string OnDialogViewOpen = "OnDialogViewOpen";
    }

    public static class ChapterUIManager
    {
        public const string OnRegisteChapterUI = "OnRegisteChapterUI";
    }

    public static class HintView
    {
        public const string OnHintViewClose = "OnHintViewClose";
    }

    /// <summary>
    /// Inside GameEvent the plain name Camera means this class and not the camera component.
    /// </summary>
    public static class Camera
    {
        /// <summary>
        /// GameComponent.Listen takes handlers with up to two values. An event that carries three
        /// or four, which TriggerEvent allows, has to be registered another way, with its removal
        /// handed to UndoWithListening so that it still ends with the component's listening.
        /// </summary>
        public const string CameraMove = "CameraMove";
        public const string CameraMoveBack = "CameraMoveBack";
        public const string CameraZoomChange = "CameraZoomChange";
        public const string CameraZoomReturn = "CameraZoomReturn";
        public const string CameraImmediatelyMove = "CameraImmediatelyMove";
        public const string CameraSizeReadapt = "CameraSizeReadapt";
        public const string CameraLookAt = "CameraLookAt";
        public const string ReturnCameraLookAt = "ReturnCameraLookAt";
        public const string SetLookAtTopValue = "SetLookAtTopValue";
        public const string SetLookAtBottomValue = "SetLookAtBottomValue";
        public const string ReturnLookAtValue = "ReturnLookAtValue";
        public const string SetYGainValue = "SetYGainValue";
        public const string ReturnYGainValue = "ReturnYGainValue";
        public const string StartArriveAtRole = "StartArriveAtRole";
        public const string ArriveAtRole = "ArriveAtRole";
        public const string LookAtArrived = "LookAtArrived";
    }

    public static class Audio
    {
        public const string ReduceListenAudioVolume = "ReduceListenAudioVolume";
        public const string RestoreListenAudioVolume = "RestoreListenAudioVolume";
    }
}
