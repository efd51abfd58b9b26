namespace Duskwharf;

/// <summary>The credits of the title. They roll by themselves until the player scrolls, and go on a while after that.</summary>
[Needs("Scroll View", "Back")]
public sealed class ProductionStaffList : Component, ISubView
{
    private const float Push = Menus.Push;

    /// <summary>Units in a second, by the keys and by itself.</summary>
    public float MoveSpeed = 50, RollSpeed = 50;

    /// <summary>While the confirm key is held.</summary>
    public float HurriedSpeed = 560;

    /// <summary>From the last scrolling until it rolls on.</summary>
    public float Pause = 2;

    private readonly Slot _InputTaskk = new();
    private double rollsFrom;
    private bool _IsShow;

    public event Action? onBack;

    event Action? ISubView.onClose
    {
        add => onBack += value;
        remove => onBack -= value;
    }

    private ScrollView _ScrollView => field ??= Object.Need<ScrollView>("Scroll View");

    public void Show()
    {
        if (_IsShow)
            return;
        Object.Active = _IsShow = true;
        _ScrollView.Offset = 0;
        rollsFrom = Clock.RealNow + Pause;
        _InputTaskk.Routine = Routines.Run(InputListen(), this);
    }

    public void Hide()
    {
        if (!_IsShow)
            return;
        Object.Active = _IsShow = false;
        _InputTaskk.Stop();
        Routines.Run(TellNextFrame(), this);
    }

    public void MoveUp() => Move(-1);

    public void MoveDown() => Move(1);

    protected override void OnCreate() => Object.Need<LittleGameVirtualButton>("Back").onClick += Hide;

    private IEnumerator InputListen()
    {
        // The key that has opened the view is still down.
        yield return null;
        while (_IsShow)
        {
            var offset = _ScrollView.Offset;
            if (InputControl.GetBKeyDownInUIStartScene())
                Hide();
            else
                Steer();
            yield return null;
            var isHurried = InputControl.ReadHeldConfirmInUI();
            if (_ScrollView.Offset != offset)
                rollsFrom = Clock.RealNow + Pause;
            else if (isHurried || Clock.RealNow >= rollsFrom)
                _ScrollView.Offset += (isHurried ? HurriedSpeed : RollSpeed) * Clock.RealStep;
        }
    }

    private void Steer()
    {
        InputControl.GetAxisDownInUIStartScene();
        var held = InputControl.GetAxisMoveInUIStartScene();
        InputControl.GetAxisUpInUIStartScene();
        if (held.Y > Push)
            MoveUp();
        else if (held.Y < -Push)
            MoveDown();
    }

    private void Move(int way) => _ScrollView.Offset += way * MoveSpeed * Clock.RealStep;

    private IEnumerator TellNextFrame()
    {
        yield return null;
        onBack?.Invoke();
    }
}
