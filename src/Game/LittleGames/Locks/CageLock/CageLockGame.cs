/*
 * Runs the lock from the hand on the plate to the last digit. GameInitialize gathers the keys and,
 * while the event is not yet active, the start brings up the hold prompt. Late frames then follow
 * the pointer: a press starts the scanning routine and letting go stops it. A finished scan sets
 * the event, which wakes the keys; these report through KeyIndex and OnKeypadClick, and the entry
 * is compared with the password. IsLoseControl is the gate shared by both stages.
 */
namespace Duskwharf;

/// <summary>
/// A lock of two stages. A plate must be held until it has read the hand; an event remembers that. Then a keypad wants four
/// digits.
/// </summary>
[NeedsStates("Root/Scanner", "Open_Def", "Open", "Close")]
public sealed class CageLockGame : BaseLittleGame
{
    /// <summary>Active once the hand has been read.</summary>
    [RefersTo<EventExDefine>] public int GameStageEventID;

    public Sprite? NoInputSprite;
    public required Animator ScanningViewAnimator;
    public required CageLockQteView QteView;

    /// <summary>The display, hidden while a result is shown.</summary>
    public required SceneObject InputPrinter;

    public required SceneObject ErrorTip;

    /// <summary>A key got the focus; it was clicked; the plate is being held.</summary>
    public AudioSource? AudioChoose, AudioClick, AudioLongClick, AudioOpen;

    public List<Image> InputPrinterList = [];

    /// <summary>
    /// The hand must stay for TouchSeconds and ScanSeconds, 0.125 + 3.494 = 3.619 seconds.
    /// BarSeconds and DoneSeconds, 1.85 together, run on without it.
    /// </summary>
    private const float TouchSeconds = 0.125f, ScanSeconds = 3.494f, BarSeconds = 0.517f, DoneSeconds = 1.333f, ResultSeconds = 1.5f;

    private readonly Slot _ScanningTask = new();
    private List<CageLockKeypad> _Keypads = [];
    private bool _IsQteDone;
    private int _KeyIndex;

    /// <summary>
    /// Read from the event each time, so keys and plate change over as soon as the scan sets it.
    /// </summary>
    public bool IsInSecondStage => EventModel.IsIn(GameStageEventID, EventState.Activity);

    /// <summary>Whoever lets go begins anew, and what comes after that is kept.</summary>
    public override bool AsksBeforeLeaving => false;

    [NotData]
    public int KeyIndex
    {
        get => _KeyIndex;
        set
        {
            if (value != _KeyIndex)
            {
                _Keypads[_KeyIndex].State = KeyLook.Normal;
                _KeyIndex = KeyGrid.Wrap(value, _Keypads.Count);
                AudioChoose?.Play();
            }
            // Done even when the index stays the same, so that a key with another look gets its
            // focus back; the sound needs a real change.
            _Keypads[_KeyIndex].State = KeyLook.Focus;
        }
    }

    private bool _IsQteIncrease => QteView.QTEProgressGraphic.IsIncrease;

    /// <summary>
    /// Built on first use, because a field initializer could not read the other instance members it
    /// needs.
    /// </summary>
    private KeyEntry<CageLockKeypad> _InputStack => field ??= new(InputPrinterList, NoInputSprite, key => key.InputSprite);

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        IsLoseControl = true;
        SetUp(def, templateId);
        if (def.Password is [])
            Log.Error($"LittleGame {def.ID} has no Password, so nothing opens it.");
    }

    public int IndexOf(CageLockKeypad key) => _Keypads.IndexOf(key);

    /// <summary>
    /// Called when a pressed key is released. If the pointer has meanwhile entered another usable
    /// key, KeyIndex has set the first back to Normal, and its release does not get here.
    /// </summary>
    public void OnKeypadClick()
    {
        AudioClick?.Play();
        var key = _Keypads[KeyIndex];
        key.State = KeyLook.Focus;
        if (IsLoseControl)
            return;
        // KeyQuit empties the entry and leaves the game open.
        if (key.KeyCode == LockKeypad.Value.KeyQuit)
            ClearInputStack();
        else if (key.KeyCode == LockKeypad.Value.KeyBackspace)
            _InputStack.Pop();
        else if (_InputStack.Push(key))
            Check();
    }

    protected override void GameInitialize()
    {
        // The list must be filled before OnGameStarted, which picks a key from it by index.
        _Keypads = Object.AllBelow<CageLockKeypad>(inactiveToo: true);
        _Keypads.ForEach(key => key.Initialize(this));
        if (IsInSecondStage)
        {
            ScanningViewAnimator.Play("Open_Def");
            DisplayStartDialog(OnGameStarted);
        }
        else
        {
            OnGameStarted();
        }
    }

    protected override void OnGameStarted()
    {
        if (IsInSecondStage)
        {
            PointerSteering.LeadTo(_Keypads[_KeyIndex].Object);
        }
        else
        {
            QteView.OnQTEStart();
            QteView.SetIsClicking(false);
        }
        IsLoseControl = false;
    }

    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    protected override void OnLateFrame()
    {
        if (!IsInSecondStage && !_IsQteDone)
            FollowHand();
    }

    // Whatever takes the control away lifts the hand.
    private void FollowHand()
    {
        if (_ScanningTask.Running && (IsLoseControl || Mouse.Up(0)))
            OnScanningCancel();
        else if (!IsLoseControl && Mouse.Down(0) && !Pointers.PressIsForNobody)
            _ScanningTask.Routine = RunNow(OnScanningStarted());
    }

    private IEnumerator OnScanningStarted()
    {
        yield return Wait.Seconds(TouchSeconds);
        AudioLongClick?.Play();
        QteView.SetIsClicking(true);
        ScanningViewAnimator.Play("Open");
        yield return Wait.Seconds(ScanSeconds);
        // From here on OnLateFrame no longer calls FollowHand, so letting go cannot stop the rest
        // of the routine.
        _IsQteDone = true;
        QteView.ProgressBarAnimator.Play("Right");
        yield return Wait.Seconds(BarSeconds);
        QteView.OnQTEEnd();
        yield return Wait.Seconds(DoneSeconds);
        EventModel.Instance.SetEventState(GameStageEventID, EventState.Activity);
        DisplayStartDialog(() =>
        {
            _Keypads.ForEach(key => key.OnScanningDone());
            PointerSteering.LeadTo(_Keypads[_KeyIndex].Object);
        });
    }

    private void OnScanningCancel()
    {
        _ScanningTask.Stop();
        // The bar is told to rise only after TouchSeconds. A shorter tap has started no sound or
        // animation, so there is nothing to undo.
        if (!_IsQteIncrease)
            return;
        AudioLongClick?.Stop();
        ScanningViewAnimator.Play("Close");
        QteView.SetIsClicking(false);
    }

    private void Check()
    {
        if (!_InputStack.Matches(Config.Password, entered => (int)entered.KeyCode))
        {
            RunNow(PlayErrorAnim());
            return;
        }
        AudioOpen?.Play();
        Solve();
    }

    private void ClearInputStack()
    {
        _InputStack.Clear();
        ErrorTip.Active = false;
    }

    private IEnumerator PlayErrorAnim()
    {
        InputPrinter.Active = false;
        IsLoseControl = ErrorTip.Active = true;
        yield return Wait.Seconds(ResultSeconds);
        // The entry is emptied while the display is still hidden, so the wrong digits do not show
        // again.
        ClearInputStack();
        IsLoseControl = false;
        InputPrinter.Active = true;
    }
}
