namespace Duskwharf;

/// <summary>
/// A door barred by bars that cross. One can be pulled only while no bar that crosses it lies over it; a wrong pull springs
/// the whole lock back. The lowest is the door's bolt.
/// </summary>
[Needs("Root/Body/ButtonBg/Button")]
[NeedsStates("Root/Body/ButtonBg/Button", "Button_Hold", "Button_Open")]
[NeedsStates("Root/Body/Door", "Door_Open")]
public sealed class LayerObstacleLock : PlainLittleGame
{
    public List<LayerObstacleLockButton> LeftButtonList = [], UpButtonList = [];

    /// <summary>For a bar that has been pulled already.</summary>
    public required Animator Tip;

    public required Animator DoorAnimator;

    private const float ResetSeconds = 1, TipSeconds = 2.98f;

    private readonly Slot ShowTipTask = new();

    public IEnumerable<LayerObstacleLockButton> ButtonList => LeftButtonList.Concat(UpButtonList);

    private LayerObstacleLockButton? FocusButton
    {
        get;
        set => Highlight.Move(ref field, value, static (button, isLit) => button.IsSelected = isLit);
    }

    private Button OverButton => field ??= Object.Need<Button>("Root/Body/ButtonBg/Button");

    public void LockControl() => SetLock(true);

    public void RevertLockControl() => SetLock(false);

    protected override void OnStart()
    {
        foreach (var button in ButtonList)
            button.OnClick += OnButtonDown;
        OverButton.Interactable = false;
        OverButton.Clicked.Add(OnSuccess);
        Init();
    }

    private void Init()
    {
        foreach (var button in ButtonList)
            button.ResetCylinder();
    }

    private void OnButtonDown(LayerObstacleLockButton button)
    {
        if (!TakesInput || OverButton.Interactable)
            return;

        // A bar that is clicked itself slides away from under the pointer, and a key would press what lies there then.
        FocusButton = button.Object.Rect.Contains(Mouse.Position) ? button : null;
        if (button.IsScaled)
        {
            ShowTipTask.Routine = RunNow(ShowTipAnim());
            return;
        }
        LockControl();
        RunNow(CheckRelation(button) ? Pull(button) : Jam(button));
    }

    private bool CheckRelation(LayerObstacleLockButton button) =>
        !(UpButtonList.Contains(button) ? LeftButtonList : UpButtonList).Exists(other => !other.IsScaled && other.Number > button.Number);

    private IEnumerator Pull(LayerObstacleLockButton button)
    {
        yield return button.DoScale();
        if (button.Number != 0)
        {
            RevertLockControl();
            yield break;
        }
        FocusButton = null;
        yield return AnimatorUtil.WaitForAnimPlayOver(DoorAnimator, "Door_Open");
        OverButton.Interactable = true;
        OverButton.Object.Need<Animator>().Play("Button_Hold");
        RevertLockControl();
        PointerSteering.LeadTo(OverButton.Object);
    }

    private IEnumerator Jam(LayerObstacleLockButton button)
    {
        yield return button.DoFali();
        Init();
        yield return Wait.Seconds(ResetSeconds);
        RevertLockControl();
    }

    private void OnSuccess()
    {
        if (_LoseControl || IsSolved)
            return;
        OverButton.Interactable = false;
        OverButton.Object.Need<Animator>().Play("Button_Open");
        Solve();
    }

    private IEnumerator ShowTipAnim()
    {
        Tip.Object.Active = false;
        yield return null;
        Tip.Object.Active = true;
        Tip.PlayFromStart("TipNewOpen");
        yield return Wait.Seconds(TipSeconds);
        Tip.Object.Active = false;
    }
}
