namespace Duskwharf;

/// <summary>The on-screen controls of a touch screen. So far it has its counters and no buttons, and no scene places it.</summary>
public sealed class VituralInputManager : SceneSingleton<VituralInputManager>
{
    /// <summary>The root of the buttons.</summary>
    public SceneObject? ViewObject;

    /// <summary>One half of the screen moves, and the other acts.</summary>
    public bool IsSplitScreenMode;

    private bool wasShown;
    private int hideRequests;
    private int pauseHideRequests;

    public enum InputOrder
    {
        LeftMove,
        RightMove,
        ChangeSpeed,
        Interaction,
        PauseGame,
        QTEClick,
        QTEQuit,
        CommonQuit,
    }

    /// <summary>The direction of the drag under way; 0 for none.</summary>
    public int CurDragDir => 0;

    /// <summary>Counted: each write of true needs its write of false.</summary>
    [NotData]
    public bool IsViewHide
    {
        get => hideRequests > 0;
        set => hideRequests += value ? 1 : -1;
    }

    /// <inheritdoc cref="IsViewHide"/>
    [NotData]
    public bool IsHidePauseButtonByEvent
    {
        get => pauseHideRequests > 0;
        set => pauseHideRequests += value ? 1 : -1;
    }

    /// <summary>A finger that is lifted confirms.</summary>
    public bool IsConfirmPressed() => Touches.All is [{ Phase: TouchPhase.Ended }];

    public void OnSceneLoaded()
    {
        if (!wasShown)
            ViewObject?.Active = GameSettingManager.Instance.Settings.MobileDeviceInputType == GameSettingManager.OnScreenButtons;
        wasShown = true;
    }

    /// <summary>Forgets what game events have asked to hide.</summary>
    public void Reset() => pauseHideRequests = 0;

    // It has no buttons and knows no gestures yet.
    public bool IsTargetButtonPressed(InputOrder button) => false;
    public bool LeftKeyPressed() => false;
    public bool RightKeyPressed() => false;
    public bool RunKeyPressed() => false;
    public bool GetResearchInputDown() => false;
}
