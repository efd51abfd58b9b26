namespace Duskwharf;

/// <summary>
/// What a machine takes from the rest of the game while it is played in its level: the keys and the touch controls, and
/// saves if it says so. They are free again at the latest when its level goes or the game is reset.
/// </summary>
public sealed class PlayInPlace : GameComponent
{
    private VituralInputManager? touch;
    private ControlRequest? keys;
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

    public void Begin(bool holdsSaves = false) => Begin<GamePlaySystemInput>(holdsSaves);

    /// <typeparam name="TPlan">For one that is not played with the keys of a puzzle.</typeparam>
    public void Begin<TPlan>(bool holdsSaves = false)
        where TPlan : InputBase
    {
        if (IsOn)
            return;
        keys = InputControl.TakeKeys<TPlan>(this);
        (IsOn, this.holdsSaves) = (true, holdsSaves);
        (touch = VituralInputManager.Instance)?.IsViewHide = true;
        HoldSaves(true);
    }

    public void End()
    {
        if (!IsOn)
            return;
        IsOn = false;
        keys?.Release();
        if (Is.Alive(touch))
            touch.IsViewHide = false;
        HoldSaves(false);
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, End);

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
