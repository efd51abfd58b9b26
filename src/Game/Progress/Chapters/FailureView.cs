/*
 * Shows a failure text with a button, and stops time 1.1 seconds later, keeping the request in
 * pause. The button runs RestartGame, which starts the Restart routine. That releases the request,
 * resets the role, loads the last archive, waits 1.25 seconds and hides the view.
 */
namespace Duskwharf.ChapterProcessUI;

/// <summary>Tells the player what went wrong, and takes her back to the last save.</summary>
public sealed class FailureView : ChapterProcessCtrlView
{
    private const float SecondsUntilTimeStops = 1.1f;
    private const float SecondsToReload = 1.25f;

    public required Text FailureTip;

    private readonly Slot restart = new();
    private ControlRequest? pause;

    public override ViewType ViewType => ViewType.Failure;

    /// <summary>She is on her way back to the last save.</summary>
    public bool IsReloading => restart.Running;

    public override void Show(int configDataID)
    {
        EventDispatcher.TriggerEvent(GameEvent.GameSystem.OnGameFailure);
        _ButtonList[0].IsDisable = false;
        base.Show(configDataID);
        Later(SecondsUntilTimeStops, () => pause = InputControl.StopTime(this));
    }

    public void RestartGame()
    {
        // Keeps a second click from starting another reload while this one runs; Show enables the
        // button again.
        _ButtonList[0].IsDisable = true;
        RepairPlatformManager.Instance?.LevelObjectModual.ClearCache();
        restart.Routine = Routines.Run(Restart(), this);
    }

    /// <summary>
    /// Here the id is that of the text itself, not of a table row.
    /// </summary>
    protected override void SetConfigData(int configDataID) => FailureTip.Content = LocalizationManager.Instance.GetCurLocal(configDataID);

    protected override void SetButtonOnclickAction() => _ButtonList[0].SetOnClickAction(RestartGame);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        CancelLater();
    }

    private IEnumerator Restart()
    {
        // After a restart at, say, 0.5 seconds the stop is still to come, and would halt time amid
        // the reload.
        CancelLater();
        pause?.Release();
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleReset);
        AutoSaveArchive.ClearOperFlagOnGameRestart();
        if (ScreenMaskManager.Instance is { ShowFilmCount: > 0 } masks)
            masks.HideFilmMask();
        Main.Instance!.LoadLastArchive();
        yield return Wait.Seconds(SecondsToReload);
        VituralInputManager.Instance?.Reset();
        Hide();
    }
}
