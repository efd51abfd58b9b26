/*
 * Shows the opened head and waits for one spot to be clicked or the key to be pressed.
 * OnStageStart plays the opening without control, then shows the line whose close gives control.
 * Either input reaches OnSearchCompleted, which hides the spot and reports the stage as complete.
 */
namespace Duskwharf;

/// <summary>The open head: what was looked for only has to be seen.</summary>
[NeedsStates("", "Game4_Open")]
public sealed class SkullSearchingStage : RobotSkullGameStage
{
    public SkullSearchTip? SearchTip;

    public override void Initialize()
    {
        base.Initialize();
        SearchTip?.BelongStage = this;
    }

    public override void OnStageStart()
    {
        RegisteEvent();
        RunNow(OnStageStarted());
    }

    public override void InputHandle()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem())
            OnSearchCompleted();
    }

    public void OnSearchCompleted()
    {
        if (!GameManager.IsLoseControl)
            RunNow(HandleSearchCompleted());
    }

    protected override void OnStageStartDialogClose()
    {
        SearchTip?.Object.Active = true;
        GameManager.IsLoseControl = false;
    }

    protected override void OnStageCompleteDialogClose() => GameManager.OnStageComplete(this);

    private IEnumerator OnStageStarted()
    {
        GameManager.IsLoseControl = true;
        GameStageAnimator.Play("Game4_Open");
        yield return WaitForAnimPlayOver(GameStageAnimator);
        // The spot is visible from here, but OnSearchCompleted refuses clicks until the opening
        // line has closed and control is back.
        SearchTip?.Object.Active = true;
        OperationTip?.Active = true;
        DisplayDialog(StageStartDialogID, StageDialogType.StageStartDialog);
    }

    private IEnumerator HandleSearchCompleted()
    {
        // Taken before the first wait, so a second click while the spot hides cannot complete the
        // stage twice.
        GameManager.IsLoseControl = true;
        SearchTip?.Hide();
        yield return WaitForAnimPlayOver(SearchTip?.TipAnimator);
        OperationTip?.Active = false;
        SearchTip?.Object.Active = false;
        GameManager.OnStageComplete(this);
    }
}
