/*
 * Lets the player drive a key along rails by arrow keys or the strip's buttons, both of which end
 * in KeyBlock.TryMove. OnStageStart first waits for an animation with control taken, then shows
 * the opening line, and its close gives control. The key block reports the last stop through
 * OnTerminalReached, and after the closing line Close plays the end and tells the game.
 */
namespace Duskwharf;

/// <summary>The rails: a key runs from stop to stop, and through tunnels, until it stands on the last.</summary>
[NeedsStates("", "Game3_Def", "Game3_Close")]
public sealed class RobotSkullLineStage : RobotSkullGameStage
{
    public required SkullKeyBlock KeyBlock;

    /// <summary>
    /// InputHandle uses a place in this table as the place of the pressed key, so both must keep
    /// the order left, right, up, down.
    /// </summary>
    private static readonly (MouseOperKeyMap Key, NavigationDirection Direction)[] arrows =
    [
        (MouseOperKeyMap.AxisLeft, NavigationDirection.Left),
        (MouseOperKeyMap.AxisRight, NavigationDirection.Right),
        (MouseOperKeyMap.AxisUp, NavigationDirection.Up),
        (MouseOperKeyMap.AxisDown, NavigationDirection.Down),
    ];

    public override void Initialize()
    {
        base.Initialize();
        foreach (var (key, direction) in arrows)
            MouseOperView?.SetButtonOnClickAction(key, () => KeyBlock.TryMove(direction));
        KeyBlock.BelongStage = this;
    }

    public override void OnStageStart()
    {
        RegisteEvent();
        RunNow(OnStageStarted());
    }

    public override void InputHandle()
    {
        ReadOnlySpan<bool> pressed =
        [
            InputControl.GetLeftAxisSingleTimeInGamePlaySystem(), InputControl.GetRightAxisSingleTimeInGamePlaySystem(),
            InputControl.GetUpAxisSingleTimeInGamePlaySystem(), InputControl.GetDownAxisSingleTimeInGamePlaySystem(),
        ];
        // One direction counts per frame: right and up together give false, true, true, false, so
        // place 1 wins and the key goes right.
        if (pressed.IndexOf(true) is >= 0 and var first)
            MouseOperView?.OnButtonClicked(arrows[first].Key);
    }

    /// <summary>The key stands on the last stop.</summary>
    public void OnTerminalReached() => DisplayDialog(StageCompleteDialogID, StageDialogType.StageCompletedDialog);

    protected override void OnStageStartDialogClose()
    {
        OperationTip?.Active = true;
        GameManager.IsLoseControl = false;
    }

    protected override void OnStageCompleteDialogClose() => RunNow(Close());

    private IEnumerator OnStageStarted()
    {
        GameManager.IsLoseControl = true;
        // The game starts a later stage without activating its object, so that is done here,
        // before the wait on its animator.
        Object.Active = true;
        yield return WaitForAnimPlayOver(GameStageAnimator);
        GameStageAnimator.Play("Game3_Def");
        DisplayDialog(StageStartDialogID, StageDialogType.StageStartDialog);
    }

    private IEnumerator Close()
    {
        OperationTip?.Active = false;
        GameManager.IsLoseControl = true;
        GameStageAnimator.Play("Game3_Close");
        yield return WaitForAnimPlayOver(GameStageAnimator);
        GameManager.OnStageComplete(this);
    }
}
