namespace Duskwharf;

/// <summary>
/// What a machine takes from the rest of the game while it is played in its level: the keys and the touch controls, and
/// saves if it says so. It gives them back at the latest when its level goes or the game is reset.
/// </summary>
public sealed class PlayInPlace : GameComponent
{
    private VituralInputManager? touch;
    private Action takeKeys = InputControl.ChangeGamePlayInputEx;
    private bool holdsSaves;

    public bool IsOn { get; private set; }

    /// <summary>The one of a machine's object, which gets it at the first use.</summary>
    public static PlayInPlace Of(Component machine) => machine.Object.Get<PlayInPlace>() ?? machine.Object.Add<PlayInPlace>();

    /// <summary>Sends the camera to a machine's view. At (0, 0) it has none, and the camera stays with her.</summary>
    public static void LookAt(Vector2 view)
    {
        if (view != Vector2.Zero)
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMove, new CameraMoveInfo { Position = view, IsPureMove = true });
    }

    /// <summary>Calls it back from there.</summary>
    public static void LookBackFrom(Vector2 view)
    {
        if (view != Vector2.Zero)
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
    }

    /// <param name="takeKeys">For one that is not played with the keys of a puzzle: changes to the plan that it reads.</param>
    public void Begin(bool holdsSaves = false, Action? takeKeys = null)
    {
        this.takeKeys = takeKeys ?? InputControl.ChangeGamePlayInputEx;
        this.takeKeys();
        if (IsOn)
            return;
        (IsOn, this.holdsSaves) = (true, holdsSaves);
        (touch = VituralInputManager.Instance)?.IsViewHide = true;
        HoldSaves(true);
    }

    /// <param name="keepsKeys">For an end that hands on to the story, which then decides who has them.</param>
    public void End(bool keepsKeys = false)
    {
        if (!IsOn)
            return;
        IsOn = false;

        // A reset may also come while Ida says something to it. A card or a talk that lies over it still needs them.
        if (!keepsKeys && InputControl.InputPlan is GamePlaySystemInput or UIInput && UIManager.Instance is not { HaveUIOpenNow: true })
            InputControl.ChangeNormalInputEx();
        if (Is.Alive(touch))
            touch.IsViewHide = false;
        HoldSaves(false);
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () => End());

    protected override void OnFrame()
    {
        if (IsOn)
            InputControl.KeepFromLegs(takeKeys);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        if (IsOn)
            LittleGameDialogManager.Instance?.BreakOff();
        End();
    }

    private void HoldSaves(bool isBusy)
    {
        if (holdsSaves)
            AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, isBusy);
    }
}
