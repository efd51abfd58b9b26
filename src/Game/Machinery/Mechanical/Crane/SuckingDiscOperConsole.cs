namespace Duskwharf;

/// <summary>The hand console: each of its buttons gives the crane one order. It waits until the camera has come to the crane.</summary>
public sealed class SuckingDiscOperConsole : CameraConsole, IOrdered
{
    public Button? _closeBtn;
    public required ElectromagneticSukingDisc SukingDisc;
    public AudioSource? AudioSelect, AudioPressed, AudioRecoverControl;
    public List<SuckingDiscOperConsoleButton> OperButtons = [];
    public required Animator GameViewAnimator;

    private readonly Slot ending = new();
    private int _ButtonIndex;
    private bool isLeaving, isSolved;

    [NotData]
    public bool LoseControl { get; set; }

    public bool IsLoseControl => LoseControl || isSolved || SukingDisc.IsOrderExecuting;

    public bool TakesOrders => !IsLoseControl;

    /// <summary>The order button that has the focus.</summary>
    [NotData]
    public int ButtonIndex
    {
        get => _ButtonIndex;
        set
        {
            if (value != _ButtonIndex)
            {
                OperButtons[_ButtonIndex].ButtonStatus = SuckingDiscOperConsoleButton.Status.Normal;
                _ButtonIndex = OperButtons.Wrap(value);
            }
            OperButtons[_ButtonIndex].ButtonStatus = SuckingDiscOperConsoleButton.Status.Focus;
        }
    }

    public override void OpenOrClose(bool isOpen, bool isNeedCameraMoveBack)
    {
        ending.Stop();
        (LoseControl, isLeaving, isSolved) = (LoseControl || isOpen, false, false);
        base.OpenOrClose(isOpen, isNeedCameraMoveBack);
    }

    public void EnableControl() => LoseControl = false;

    /// <summary>The boxes stand as they should. She sees that before it closes, and the story goes on with this event.</summary>
    public void Solve(int next)
    {
        // The program may be on its way out, and she has left the panel already.
        if (!play.IsOn)
        {
            NewEventListener.Push(next);
            return;
        }
        isSolved = true;
        play.Owe([next]);
        ending.Routine = Routines.Run(PuzzleEnding.Answer(GameView, line: 0, CloseConsole), this);
    }

    protected override void OnCreate()
    {
        OperButtons.ForEach(button => button.HostConsole = this);
        _closeBtn?.Clicked.Add(() => isLeaving = true);
    }

    protected override void OnListen()
    {
        Listen(GameEvent.Camera.LookAtArrived, CameraLookAtArrived);
        Listen(GameEvent.LittleGameSystem.OnDialogViewOpen, OnDialogViewOpen);
        Listen(GameEvent.LittleGameSystem.RecoverGameControl, RecoverGameControl);
    }

    protected override void OnFrame()
    {
        // The magnet takes seconds for each order, and whoever wants to go needs to say so only once.
        isLeaving |= play.IsOn && InputControl.IsOnTop(Object) && InputControl.GetBKeyDownInGamePlaySystem();
        if (!play.IsOn || IsLoseControl || !GameView.Active)
            return;
        if (isLeaving)
            CloseConsole();
        else if (OrderOfKeys() is not DiscOrder.None and var order && OperButtons.FindIndex(button => button.ButtonOrder == order) is >= 0 and var index)
            Press(index);
    }

    private static DiscOrder OrderOfKeys() =>
        InputControl.GetLeftAxisSingleTimeInGamePlaySystem() ? DiscOrder.LeftMove
        : InputControl.GetRightAxisSingleTimeInGamePlaySystem() ? DiscOrder.RightMove
        : InputControl.GetAKeyDownInGamePlaySystem() ? DiscOrder.Electromagnetic
        : DiscOrder.None;

    private void Press(int index)
    {
        ButtonIndex = index;
        OperButtons[index].Press();
    }

    private void CameraLookAtArrived()
    {
        if (!play.IsOn)
            return;
        GameViewAnimator.Play("Open");
        LoseControl = false;
    }

    private void OnDialogViewOpen() => LoseControl |= play.IsOn;

    private void RecoverGameControl()
    {
        if (play.IsOn)
            LoseControl = false;
    }
}
