/*
 * Runs the stage in which catches are opened one after another, by pointer or by key. OnStageStart
 * shows the opening line, and its close selects a catch and gives control. Each opening then leads
 * to CheckIsStageCompleted, which moves the selection on or, with none left shut, brings the
 * closing line. When that closes, Open plays the animation and hands over to the game.
 */
namespace Duskwharf;

/// <summary>The helmet: its catches open in any order, and stay open.</summary>
[NeedsStates("", "Game1_Open", "Game1_Close")]
public sealed class OutermostLayerStage : RobotSkullGameStage
{
    private const int Shell = 1;
    private const float PauseSeconds = 1;

    private List<SliderLock> _SliderLocks = [];

    [NotData]
    public SliderLock? SelectedSliderLock
    {
        get;
        set => Highlight.Move(ref field, value, static (one, isLit) => one.ViewStatus = isLit ? SliderLock.Status.Focus : SliderLock.Status.Normal);
    }

    public override void Initialize()
    {
        base.Initialize();
        _SliderLocks = Object.AllBelow<SliderLock>();
        _SliderLocks.ForEach(one => one.HostStage = this);
    }

    public override void OnStageStart()
    {
        RegisteEvent();
        DisplayDialog(StageStartDialogID, StageDialogType.StageStartDialog);
    }

    public override void InputHandle()
    {
        if (!InputControl.GetAKeyDownInGamePlaySystem() || SelectedSliderLock is not { } selected)
            return;
        selected.OnClicked();
        CheckIsStageCompleted();
    }

    /// <summary>Selects the next catch that is shut, or goes on when none is.</summary>
    public void CheckIsStageCompleted()
    {
        if (_SliderLocks.Exists(one => !one.IsUnlocked))
        {
            // The search begins at the front of the list, not behind the current catch: with A, B
            // and C shut, opening B selects A.
            SelectedSliderLock = GetNextLock(SelectedSliderLock);
            return;
        }
        // SliderLock refuses clicks without control, so another click during the pause cannot
        // queue the closing line twice.
        GameManager.IsLoseControl = true;
        Later(PauseSeconds, () => DisplayDialog(StageCompleteDialogID, StageDialogType.StageCompletedDialog));
    }

    protected override void OnStageStartDialogClose()
    {
        SelectedSliderLock ??= _SliderLocks.FirstOrDefault();
        GameManager.IsLoseControl = false;
    }

    protected override void OnStageCompleteDialogClose() => RunNow(Open());

    private SliderLock? GetNextLock(SliderLock? current) => _SliderLocks.Find(one => one != current && !one.IsUnlocked);

    private IEnumerator Open()
    {
        GameManager.IsLoseControl = true;
        GameManager.GameStageList[Shell].Object.Active = true;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.Refresh2DChildren);
        GameStageAnimator.Play("Game1_Open");
        yield return WaitForAnimPlayOver(GameStageAnimator);
        GameStageAnimator.Play("Game1_Close");
        // Comes last, since it may make this stage's object inactive and starts the next stage.
        GameManager.OnStageComplete(this);
    }
}
