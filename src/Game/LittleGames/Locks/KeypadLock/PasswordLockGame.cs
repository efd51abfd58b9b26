/*
 * Runs the keypad: pointer events from the keys and the input polled in InputListen both end in
 * OnButtonClickDown and OnButtonClickUp, which heed only the key with the focus. A released digit
 * goes to AddNumber, which fills the next place of the display and has the code checked once the
 * display is full. A right code ends in Open of the base class; a wrong one leaves the error tip
 * up until the next digit, star or sharp.
 */
namespace Duskwharf;

/// <summary>A telephone's keypad, and a code of four digits.</summary>
public sealed class PasswordLockGame : PlainKeypadLock
{
    /// <summary>In reading order, three in a row.</summary>
    public List<PasswordLockButton> MyButtonList = [];

    public List<PasswordLockNumber> MyNumberFieldList = [];

    /// <summary>By digit.</summary>
    public List<Sprite> NumberSpriteList = [];

    public required SceneObject ErroTip;
    public required SceneObject NumberFieldParent;
    public AudioSource? AudioOpen;

    private readonly List<int> InputedNumber = [];
    private int _ButtonIndex;

    private enum LockState
    {
        Input = 1,
        Check,
        Erro,
    }

    /// <summary>
    /// Input shows the display and Erro the tip, never both. Check touches neither, so the display
    /// stays as it is until the result is known.
    /// </summary>
    private LockState MyState
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value != LockState.Check)
                (NumberFieldParent.Active, ErroTip.Active) = (value == LockState.Input, value == LockState.Erro);
        }
    } = LockState.Input;

    private int ButtonIndex
    {
        get => _ButtonIndex;
        // The old key must lose the focus before the index changes, since FocusButton reads
        // _ButtonIndex. The value may lie outside the list, such as -1 after MoveLeft on the first
        // key, so it goes through Wrap.
        set
        {
            FocusButton.MyState = KeyLook.Normal;
            _ButtonIndex = KeyGrid.Wrap(value, MyButtonList.Count);
            FocusButton.MyState = KeyLook.Focus;
        }
    }

    private PasswordLockButton FocusButton => MyButtonList[_ButtonIndex];

    public void MoveUp() => ButtonIndex -= KeyGrid.Columns;

    public void MoveDown() => ButtonIndex += KeyGrid.Columns;

    public void MoveLeft() => ButtonIndex--;

    public void MoveRight() => ButtonIndex++;

    public void OnButtonEnter(PasswordLockButton key)
    {
        if (TakesInput)
            ButtonIndex = MyButtonList.IndexOf(key);
    }

    public void OnButtonClickDown(PasswordLockButton key)
    {
        if (TakesInput && key == FocusButton)
            key.MyState = KeyLook.Pressed;
    }

    public void OnButtonClickUp(PasswordLockButton key)
    {
        // A release counts only for a key that is still pressed. Moving the focus sets the old key
        // to Normal, which drops its press.
        if (!TakesInput || key != FocusButton || key.MyState != KeyLook.Pressed)
            return;
        key.MyState = KeyLook.Focus;
        if (key.MyNumber == PasswordLockButton.NumberType.NumberStar)
            ResetNumberField();
        else if (key.MyNumber == PasswordLockButton.NumberType.NumberSharp)
            TakeBack();
        else
            AddNumber((int)key.MyNumber);
    }

    public void ResetNumberField()
    {
        if (IsOpened)
            return;
        PuzzleSounds.Press();
        Clear();
    }

    protected override void OnStartup() => ButtonIndex = 0;

    /// <summary>
    /// At most one action a frame: a press goes before a release, then reset, then a step of the
    /// focus. A step of 0 means no movement.
    /// </summary>
    protected override void InputListen()
    {
        if (InputControl.GetAKeyDownInUI())
            OnButtonClickDown(FocusButton);
        else if (InputControl.GetAKeyUpInUI())
            OnButtonClickUp(FocusButton);
        else if (InputControl.GetResetKeyUpInUI())
            ResetNumberField();
        else if (KeyGrid.PressedStep() is not 0 and var step)
            ButtonIndex += step;
    }

    private void Clear()
    {
        MyState = LockState.Input;
        InputedNumber.Clear();
        // The picture of 0 also stands for an empty place.
        MyNumberFieldList.ForEach(field => field.Show(NumberSpriteList[0]));
    }

    private void TakeBack()
    {
        if (MyState == LockState.Erro)
            Clear();
        if (InputedNumber is [])
            return;
        InputedNumber.RemoveAt(InputedNumber.Count - 1);
        // After the removal, Count is the index of the place just emptied: of three digits two
        // remain, and place 2 goes back to 0.
        MyNumberFieldList[InputedNumber.Count].Show(NumberSpriteList[0]);
    }

    // After a wrong code, the next digit begins another one.
    private void AddNumber(int digit)
    {
        if (MyState == LockState.Erro)
            Clear();
        InputedNumber.Add(digit);
        MyNumberFieldList[InputedNumber.Count - 1].Show(NumberSpriteList[digit]);
        // With four places, the fourth digit lands in place 3 and brings on the check. A wrong
        // code leaves Erro, so the next digit clears the list first and cannot run past the last
        // place.
        if (InputedNumber.Count < MyNumberFieldList.Count)
            return;
        if (!CheckPassward())
        {
            MyState = LockState.Erro;
            return;
        }
        AudioOpen?.Play();
        Open();
    }

    private bool CheckPassward()
    {
        MyState = LockState.Check;
        // Without the first test an empty password would match whatever was typed, as two empty
        // sequences are equal.
        return Row.Password is not [] && InputedNumber.Take(Row.Password.Count).SequenceEqual(Row.Password);
    }
}
