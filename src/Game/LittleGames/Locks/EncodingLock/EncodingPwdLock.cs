/*
 * Runs a symbol keypad on which one key has the focus and a click or the confirm key presses that
 * one. Arrows and pointer both change the focus through Move. A symbol goes onto _InputStack, and
 * once Push returns true the row is compared with Row.Password: a match opens the lock, anything
 * else shows the error until PlayErrorAnim or the next symbol empties the row.
 */
namespace Duskwharf;

/// <summary>The keypad of symbols as it was built first: arrows choose, and one key presses.</summary>
public sealed class EncodingPwdLock : PlainKeypadLock
{
    public Sprite? NoInputSprite;
    public required SpriteDictionary SpriteDictionary;

    /// <summary>In reading order, three in a row.</summary>
    public List<LockKeypad> Keypads = [];

    public required SceneObject InputPrinter;
    public List<Image> InputPrinterList = [];

    /// <summary>In the place of the display after a wrong code.</summary>
    public required SceneObject ErrorTip;

    public required SceneObject GreenLight, RedLight;

    private const int DEFALUT_FOCUS_INDEX = 0;
    private const float ResultSeconds = 1.5f, FlashSeconds = 0.075f;

    private readonly Slot _RecoverBtnStateTask = new(), showingError = new();
    private int _FocusIndex;

    /// <summary>
    /// Made on first use, because a field initializer cannot read the list and the sprite of its
    /// own instance.
    /// </summary>
    private KeyEntry<LockKeypad> _InputStack => field ??= new(InputPrinterList, NoInputSprite, key => key.OutputSprite);

    private LockKeypad FocusKeypad => Keypads[_FocusIndex];

    private int FocusIndex
    {
        get => _FocusIndex;
        set
        {
            // Must come before the index changes, since FocusKeypad looks the key up by
            // _FocusIndex.
            FocusKeypad.KeypadState = KeyLook.Normal;
            _FocusIndex = KeyGrid.Wrap(value, Keypads.Count);
            FocusKeypad.KeypadState = KeyLook.Focus;
        }
    }

    private bool IsError
    {
        get => ErrorTip.Active;
        set => (InputPrinter.Active, ErrorTip.Active) = (!value, value);
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        SpriteDictionary.KeysArrangement(def, Keypads);
        // The index is 0 already; going through the setter gives the first key its focus look.
        FocusIndex = DEFALUT_FOCUS_INDEX;
        foreach (var key in Keypads)
        {
            var pointer = key.Object.Add<EventTrigger>();
            pointer.On(UiEvent.PointerEnter, () => OnKeypadEnter(key));
            // Gets no key, because the enter before it has moved the focus there.
            pointer.On(UiEvent.PointerClick, OnKeypadClicked);
        }
    }

    public void MoveUp() => Move(-KeyGrid.Columns);

    public void MoveDown() => Move(KeyGrid.Columns);

    public void MoveLeft() => Move(-1);

    public void MoveRight() => Move(1);

    /// <summary>
    /// Expressed as a step so that the TakesInput test in Move holds for the pointer too: from key
    /// 3 to key 5 is a step of 2.
    /// </summary>
    public void OnKeypadEnter(LockKeypad key) => Move(Keypads.IndexOf(key) - FocusIndex);

    /// <summary>Presses the focused key.</summary>
    public void OnKeypadClicked()
    {
        if (!TakesInput)
            return;
        FocusKeypad.KeypadState = KeyLook.Pressed;
        _RecoverBtnStateTask.Routine = RunNow(RecoverButtonState());
        if (FocusKeypad.KeypadValue == LockKeypad.Value.KeyQuit)
            LittleGameViewEx.AskToLeave();
        else if (FocusKeypad.KeypadValue == LockKeypad.Value.KeyBackspace)
            OnInputPop();
        else
            OnInputPush();
    }

    public void ClearInputStack()
    {
        PuzzleSounds.Press();
        Empty();
    }

    protected override void InputListen()
    {
        if (InputControl.GetAKeyDownInUI())
            OnKeypadClicked();
        else if (InputControl.GetResetKeyUpInUI())
            ClearInputStack();
        else if (KeyGrid.PressedStep() is not 0 and var step)
            Move(step);
    }

    private void Empty()
    {
        // Once the lock is open, its row and lights stay as they are.
        if (IsOpened)
            return;

        // Else its end would wipe what is typed from now on.
        showingError.Stop();
        IsError = false;
        _InputStack.Clear();
        RedLight.Active = false;
    }

    private void Move(int by)
    {
        if (TakesInput)
            FocusIndex += by;
    }

    private void OnInputPush()
    {
        // Typing during the error ends it at once, and this symbol becomes the first of a new row.
        if (IsError)
            Empty();
        if (!_InputStack.Push(FocusKeypad))
            return;
        if (_InputStack.Matches(Row.Password, key => (int)key.KeypadValue))
            Unlock();
        else
            showingError.Routine = RunNow(PlayErrorAnim());
    }

    private void OnInputPop()
    {
        // During the error the row is left for Empty to clear as a whole.
        if (!IsError)
            _InputStack.Pop();
    }

    private IEnumerator RecoverButtonState()
    {
        yield return Wait.Seconds(FlashSeconds);
        // Looks the key up after the wait. If the focus has moved meanwhile, the setter has
        // already put the old key back to normal, and this one has the focus look anyway.
        FocusKeypad.KeypadState = KeyLook.Focus;
    }

    private void Unlock()
    {
        GreenLight.Active = true;
        Open();
    }

    private IEnumerator PlayErrorAnim()
    {
        IsError = RedLight.Active = true;
        yield return Wait.Seconds(ResultSeconds);
        Empty();
    }
}
