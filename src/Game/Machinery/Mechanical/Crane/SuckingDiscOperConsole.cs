namespace Duskwharf;

/// <summary>The hand console: each of its buttons gives the crane one order. It waits until the camera has come to the crane.</summary>
public sealed class SuckingDiscOperConsole : CameraConsole, IOrdered
{
    public Button? _closeBtn;
    public required ElectromagneticSukingDisc SukingDisc;
    public AudioSource? AudioSelect, AudioPressed, AudioRecoverControl;
    public List<SuckingDiscOperConsoleButton> OperButtons = [];
    public required Animator GameViewAnimator;

    private int _ButtonIndex;
    private bool isLeaving;

    [NotData]
    public bool LoseControl { get; set; }

    public bool IsLoseControl => LoseControl || SukingDisc.IsOrderExecuting;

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
        (LoseControl, isLeaving) = (LoseControl || isOpen, false);
        base.OpenOrClose(isOpen, isNeedCameraMoveBack);
    }

    public void EnableControl() => LoseControl = false;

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
