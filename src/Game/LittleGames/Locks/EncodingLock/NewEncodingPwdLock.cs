/*
 * Takes a code on a symbol keypad, by mouse or by keys, and has it checked as soon as Push returns
 * true. Entering a key moves the focus to it, and a click or PressFocused then goes through
 * WidgetClickHandle, which acts on the focused key. IsCorrect compares the row with the password;
 * the hooks for pass and failure take the control away, and a failure gives it back after the
 * error was shown.
 */
namespace Duskwharf;

/// <summary>A keypad of symbols. Its row says which digit lies under which.</summary>
public sealed class NewEncodingPwdLock : BaseLittleGameView
{
    /// <summary>Lies over the keys while they have no control.</summary>
    public required SceneObject _block;

    public Sprite? NoInputSprite;
    public required SpriteDictionary SpriteDictionary;
    public AudioSource? KeypadPressAudio, KeypadSelectAudio, AudioOpen;

    /// <summary>In reading order, three in a row.</summary>
    public List<LockKeypad> Keypads = [];

    public required SceneObject InputPrinter;
    public List<Image> InputPrinterList = [];
    public required SceneObject ErrorTip;

    private const int DEFALUT_FOCUS_INDEX = 0;
    private const float ResultSeconds = 1.5f, FlashSeconds = 0.075f;

    private readonly Slot _RecoverBtnStateTask = new();
    private LockKeypad? _FocusKeypad;
    private int _FocusIndex;

    public override bool IsLoseControl
    {
        get => base.IsLoseControl;
        set
        {
            base.IsLoseControl = value;
            _block.Active = value;
        }
    }

    protected override IEnumerator? GamePassEffectTask => null;

    private KeyEntry<LockKeypad> _InputStack => field ??= new(InputPrinterList, NoInputSprite, key => key.OutputSprite);

    private int FocusIndex
    {
        get => _FocusIndex;
        set
        {
            _FocusIndex = KeyGrid.Wrap(value, Keypads.Count);
            KeypadSelectAudio?.Play();
            // _FocusKeypad still holds the key before, although the index has changed. It is null
            // the first time, when Initialize sets the focus.
            _FocusKeypad?.KeypadState = KeyLook.Normal;
            _FocusKeypad = Keypads[_FocusIndex];
            _FocusKeypad.Object.Get<KeyCap>()?.TakeRing();
        }
    }

    public void MoveUp() => FocusIndex -= KeyGrid.Columns;

    public void MoveDown() => FocusIndex += KeyGrid.Columns;

    public void MoveLeft() => FocusIndex--;

    public void MoveRight() => FocusIndex++;

    /// <summary>As if the focused key had been clicked.</summary>
    public void PressFocused()
    {
        if (_FocusKeypad is not null)
            OnWidgetClick(_FocusKeypad);
    }

    public void ClearInputStack()
    {
        // Without control the row stays, so a reset cannot clear it while the error is shown.
        if (IsLoseControl)
            return;
        KeypadPressAudio?.Play();
        Empty();
    }

    protected override void Initialize()
    {
        SpriteDictionary.KeysArrangement(_CurrentGameDefine, Keypads);
        FocusIndex = DEFALUT_FOCUS_INDEX;
        // It is only logged, and the keypad still starts.
        if (_CurrentGameDefine.Password is [])
            Log.Error($"LittleGame {_CurrentGameDefine.ID} has no Password, so nothing opens it.");
    }

    protected override void InputHandle()
    {
        if (InputControl.GetAKeyDownInUI())
            PressFocused();
        else if (InputControl.GetResetKeyUpInUI())
            ClearInputStack();
        else if (KeyGrid.PressedStep() is not 0 and var step)
            FocusIndex += step;
    }

    protected override void WidgetEnterHandle<T>(T widget)
    {
        FocusIndex = Keypads.IndexOf((widget as LockKeypad)!);
        // A key under the pointer wears the pressed look; the next change of focus, or a mouse
        // button coming up, takes it off.
        _FocusKeypad!.KeypadState = KeyLook.Pressed;
    }

    protected override void WidgetClickHandle<T>(T widget)
    {
        // The focus decides: a click on another key than the focused one is dropped. PressFocused
        // passes the focused key itself and so gets through.
        if (widget != _FocusKeypad)
            return;
        KeypadPressAudio?.Play();
        _FocusKeypad.KeypadState = KeyLook.Pressed;
        // The key is handed over, so the right one comes up even if the focus moves within the
        // 0.075 seconds.
        _RecoverBtnStateTask.Routine = RunNow(RecoverButtonState(_FocusKeypad));
        // KeyQuit clears the whole row here and KeyBackspace takes back one symbol. Neither leads
        // to a check.
        if (_FocusKeypad.KeypadValue == LockKeypad.Value.KeyQuit)
            ClearInputStack();
        else if (_FocusKeypad.KeypadValue == LockKeypad.Value.KeyBackspace)
            _InputStack.Pop();
        else if (_InputStack.Push(_FocusKeypad))
            VerifyGameResult();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // While the flash runs, its routine restores the look; a quick release would otherwise cut
        // it short.
        if (Mouse.Up(0) && !_RecoverBtnStateTask.Running)
            _FocusKeypad?.KeypadState = KeyLook.Normal;
    }

    protected override bool IsCorrect() => _InputStack.Matches(_CurrentGameDefine.Password, key => (int)key.KeypadValue);

    protected override void OnGamePassed()
    {
        // Not given back in this class, so the cover stays over the keys of an opened lock.
        IsLoseControl = true;
        AudioOpen?.Play();
    }

    protected override void OnGameFailure() => RunNow(PlayErrorAnim());

    /// <summary>
    /// Runs the same for losing and regaining control, so no key keeps a pressed look across the
    /// change.
    /// </summary>
    protected override void OnGameControlModify(bool isLost) => _FocusKeypad?.KeypadState = KeyLook.Normal;

    private IEnumerator RecoverButtonState(LockKeypad key)
    {
        yield return Wait.Seconds(FlashSeconds);
        key.KeypadState = KeyLook.Normal;
    }

    private IEnumerator PlayErrorAnim()
    {
        InputPrinter.Active = false;
        IsLoseControl = ErrorTip.Active = true;
        yield return Wait.Seconds(ResultSeconds);
        // Nothing yields between this and Empty, so no input can reach the old row after the
        // control is back.
        IsLoseControl = false;
        Empty();
    }

    private void Empty()
    {
        _InputStack.Clear();
        (ErrorTip.Active, InputPrinter.Active) = (false, true);
    }
}
