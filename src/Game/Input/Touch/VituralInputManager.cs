namespace Duskwharf;

/// <summary>
/// The controls of a touch screen: on-screen buttons, or drags and taps. This file answers the input plans; the gestures
/// and the showing and hiding of buttons have files of their own.
/// </summary>
public sealed partial class VituralInputManager : SceneSingleton<VituralInputManager>
{
    /// <summary>The root of the buttons that only their own control scheme shows. Pause and common quit stand outside it.</summary>
    public SceneObject? ViewObject;

    public required VituralInputButton LeftMoveButton, RightMoveButton, PauseButton;
    public required VituralSpeedChangeButton ChangeSpeedButton;
    public required VituralInterationButton InteractionButton;
    public required VituralQTEButton QTEButton;
    public required VituralQTEQuitButton QTEQuitButton, CommonQuitButton;

    /// <summary>Reserved: nothing shows or hides it.</summary>
    public VituralInputButton? CameraScaleButton;

    public enum InputOrder
    {
        LeftMove,
        RightMove,
        ChangeSpeed,
        Interaction,
        PauseGame,
        CameraScale,
        QTEClick,
        QTEQuit,
        CommonQuit,
    }

    /// <summary>A phone is always played by one, and a desktop for as long as its screen is touched and nothing else.</summary>
    public static bool IsPlayedByFinger => Device.IsPhone || Touches.AreInUse;

    public static bool UsesButtons => IsPlayedByFinger && GameSettingManager.Instance.Settings.MobileDeviceInputType == GameSettingManager.OnScreenButtons;

    /// <summary>Left and right are held; the speed is a toggle; the others answer once for each press.</summary>
    public bool IsTargetButtonPressed(InputOrder order) => order switch
    {
        InputOrder.LeftMove => LeftMoveButton.IsPressed,
        InputOrder.RightMove => RightMoveButton.IsPressed,
        InputOrder.ChangeSpeed => ChangeSpeedButton.IsOnRunningSpeed,
        InputOrder.Interaction => InteractionButton.TakePress()
            || (!InputControl.IsNormalInput() && Touches.All is [{ Phase: TouchPhase.Began }]),
        InputOrder.PauseGame => PauseButton.TakePress(),
        InputOrder.CameraScale => CameraScaleButton?.TakePress() == true,
        InputOrder.QTEClick => QTEButton.TakePress(),
        InputOrder.QTEQuit => QTEQuitButton.TakePress(),
        InputOrder.CommonQuit => CommonQuitButton.TakePress(),
        _ => false,
    };

    /// <summary>Anywhere, while she does not walk.</summary>
    public bool IsTapped() => UsesButtons ? IsTargetButtonPressed(InputOrder.Interaction) : GetPushBoxStateCancel();
}
