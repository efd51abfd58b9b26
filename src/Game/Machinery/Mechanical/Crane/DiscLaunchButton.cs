/*
 * Turns a press and release, by pointer or by key, into one launch of the crane's program. A press
 * is taken only while control is not lost and the crane is idle, and the release then checks the
 * signal lines and passes the order list of each step to the crane in sequence. Control starts out
 * locked on activation and comes back through events, such as the camera's arrival.
 */
namespace Duskwharf;

/// <summary>Collects the whole program and hands it to the crane.</summary>
public sealed class DiscLaunchButton : PanelPart, IOrdered, IPointerDown, IPointerUp
{
    private const int CutLineDialog = 135010121;

    public PanelSprites Transition = new();

    /// <summary>The console on which it sits.</summary>
    public required BaseElectromagneticConsole HostConsole;

    public required ElectromagneticSukingDisc SukingDisc;

    /// <summary>All of them must lead somewhere.</summary>
    public List<SignalOutputLine> OutputLineList = [];

    /// <summary>The steps of the program, in their order.</summary>
    public List<OrderOutputLine> OrderOutputLineList = [];

    public AudioSource? AudioPressd;

    /// <summary>Its states "Rests" and "Pulled" show the lever in the level.</summary>
    public Animator? Lever;

    private bool _IsLoseControl;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public Status BtnStatus
    {
        get;
        set
        {
            // Setting the same status again does not redraw the sprites.
            if (field == value)
                return;
            field = value;
            Show(Transition, isChosen: value != Status.Normal, isPressed: value == Status.Pressed);
        }
    }

    public bool TakesOrders => !_IsLoseControl && !SukingDisc.IsOrderExecuting;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && TakesOrders)
            BtnStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Release();
    }

    public void OnLaunchButtonClicked()
    {
        AudioPressd?.Play();
        Lever?.PlayFromStart("Pulled");
        // One unconnected line is enough to stop the launch. Control is then locked, so no new
        // press counts until an event or a caller of EnableControl gives it back.
        if (OutputLineList.Exists(static line => line.ConnectedLine is null))
        {
            _IsLoseControl = true;
            EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.DisplayDialogView, CutLineDialog);
        }
        else if (OrderOutputLineList is not [] && !SukingDisc.InvokeBehaviourByOrder([.. OrderOutputLineList.Select(static line => line.OrderList)]))
        {
            Debugger.Log("电磁抓手等待上一组指令执行完成中!");
        }
    }

    /// <summary>That step ends the program, and those behind it will not run.</summary>
    public void OnSignalInvalid(OrderOutputLine line)
    {
        // The given line keeps its own mark. With four steps and the line at index 1, those at 2
        // and 3 become invalid.
        foreach (var later in OrderOutputLineList.Skip(OrderOutputLineList.IndexOf(line) + 1))
            later.MarkView.Mark = ElectromagneticMarkView.MarkType.Invalid;
    }

    /// <summary>Not while the crane works.</summary>
    public void Leave()
    {
        if (TakesOrders)
            HostConsole.CloseConsole();
    }

    public void EnableControl() => _IsLoseControl = false;

    protected override void OnListen()
    {
        Listen(GameEvent.Camera.LookAtArrived, EnableControl);
        Listen(GameEvent.LittleGameSystem.OnDialogViewOpen, () => _IsLoseControl = true);
        Listen(GameEvent.LittleGameSystem.RecoverGameControl, EnableControl);
    }

    protected override void OnActivate()
    {
        // Locked from the start, so that a key pressed while the camera is still moving neither
        // launches nor closes the console.
        base.OnActivate();
        (BtnStatus, _IsLoseControl) = (Status.Focus, true);
    }

    protected override void OnFrame()
    {
        if (!TakesOrders)
            return;
        // One action a frame at most, and launching comes before leaving.
        if (InputControl.GetAKeyDownInGamePlaySystem())
            BtnStatus = Status.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem())
            Release();
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Leave();
    }

    private void Release()
    {
        // A release counts only after a press that was accepted, so letting go after a refused
        // press launches nothing.
        if (BtnStatus != Status.Pressed)
            return;
        BtnStatus = Status.Focus;
        OnLaunchButtonClicked();
    }
}
