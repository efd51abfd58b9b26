namespace Duskwharf;

/// <summary>
/// What a machine takes from the rest of the game while it is played in its level: the keys and the touch controls. They are free again
/// at the latest when its level goes or the game is reset.
/// </summary>
public sealed class PlayInPlace : GameComponent, IPlayed
{
    private VituralInputManager? touch;
    private ControlRequest? keys;
    private Action? leave;
    private Debt? owed;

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

    /// <param name="leave">What the machine does when she walks away from it. That must do it within the call.</param>
    public void Begin(Action leave) => Begin<GamePlaySystemInput>(leave);

    /// <inheritdoc cref="Begin"/>
    /// <typeparam name="TPlan">For one that is not played with the keys of a puzzle.</typeparam>
    public void Begin<TPlan>(Action leave)
        where TPlan : InputBase
    {
        if (IsOn)
            return;
        keys = InputControl.TakeKeys<TPlan>(this);
        (IsOn, this.leave) = (true, leave);
        (touch = VituralInputManager.Instance)?.IsViewHide = true;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, true);
    }

    /// <summary>She has solved it. Whatever becomes of the machine now, the story goes on with these events once she is let go.</summary>
    public void Owe(List<int> events) => owed ??= EventTreeManager.Instance.Owe(events);

    public void End()
    {
        if (!IsOn)
            return;
        IsOn = false;
        keys?.Release();
        if (Is.Alive(touch))
            touch.IsViewHide = false;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, false);
        owed?.Pay();
        owed = null;
    }

    public void LeaveAtOnce()
    {
        if (IsOn)
            leave?.Invoke();
        End();
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, End);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        if (IsOn)
            LittleGameDialogManager.Instance?.BreakOff();
        End();
    }
}
