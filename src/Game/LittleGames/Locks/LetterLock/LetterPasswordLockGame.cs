/*
 * Collects letters from the keys and compares them with CorrectPassword. A key reports to
 * OnPasswordInput or OnPasswordRemove, which keep _InputPassword and the printed cells in step:
 * letter n of the list is always in cell n. As soon as the word is long enough it either solves
 * the lock or runs InputWrong, which shows the refusal and starts afresh.
 */
namespace Duskwharf;

/// <summary>A lock that wants a word. Its template says which.</summary>
public sealed class LetterPasswordLockGame : SealedLock
{
    /// <summary>The strip on which the letters appear.</summary>
    public required SceneObject Printer;

    public AudioSource? AudioKeypadSelect, AudioKeypadPressed, AudioOpen;

    /// <summary>In its place while a word is refused.</summary>
    public required Animator WrongAnimator;

    public Sprite? UnInputSprite;

    /// <summary>One for each letter of the word.</summary>
    public List<SpriteRenderer> PasswordPrinters = [];

    public List<LetterPasswordKeypad.KeyCode> CorrectPassword = [];

    private const int GivenUpEvent = 141027;
    private const float ResultSeconds = 1;

    private readonly List<LetterPasswordKeypad.KeyCode> _InputPassword = [];

    [NotData]
    public LetterPasswordKeypad? SelectKeypad
    {
        get;
        set
        {
            // Choosing the same key again skips this, so it does not fall to Normal and sound as
            // if newly selected.
            if (value != field)
                field?.KeypadStatus = KeyLook.Normal;
            field = value;
            value?.KeypadStatus = KeyLook.Focus;
        }
    }

    protected override int UnsolvedEvent => GivenUpEvent;

    public void OnPasswordInput(LetterPasswordKeypad key)
    {
        if (IsLoseControl || _InputPassword.Count >= PasswordPrinters.Count)
            return;
        _InputPassword.Add(key.Code);
        PasswordPrinters[_InputPassword.Count - 1].Sprite = key.InputSprite;
        // Nothing is judged before the full length: for a word of five letters, four are just
        // printed and the fifth brings the comparison, in which order counts.
        if (_InputPassword.Count < CorrectPassword.Count)
            return;
        if (!_InputPassword.SequenceEqual(CorrectPassword))
        {
            RunNow(InputWrong());
            return;
        }
        AudioOpen?.Play();
        Solve();
    }

    public void OnPasswordRemove()
    {
        if (IsLoseControl || _InputPassword is [])
            return;
        // The cell is blanked before the letter goes, because both use the same last index: with
        // three letters, that is 2.
        PasswordPrinters[_InputPassword.Count - 1].Sprite = UnInputSprite;
        _InputPassword.RemoveAt(_InputPassword.Count - 1);
    }

    protected override void GameInitialize()
    {
        Object.AllBelow<LetterPasswordKeypad>().ForEach(key => key.HostGame = this);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Reset, Clear);
    }

    /// <summary>
    /// Works through the Reset button, for which GameInitialize has registered Clear.
    /// </summary>
    protected override void OnGameReset() => _MouseOperView?.OnButtonClicked(MouseOperKeyMap.Reset);

    private void Clear()
    {
        PasswordPrinters.ForEach(cell => cell.Sprite = UnInputSprite);
        _InputPassword.Clear();
    }

    private IEnumerator InputWrong()
    {
        // Control stays off for the whole refusal, so no letter can get into the list that is
        // about to be cleared.
        IsLoseControl = true;
        yield return Show(WrongAnimator);
        // Cleared while the strip is still hidden, so the refused word does not appear again when
        // it returns.
        Clear();
        WrongAnimator.Object.Active = false;
        Printer.Active = true;
        IsLoseControl = false;
    }

    /// <summary>
    /// Leaves the result up and the strip hidden. Putting both back is the caller's part.
    /// </summary>
    private IEnumerator Show(Animator result)
    {
        Printer.Active = false;
        result.Object.Active = true;
        yield return Wait.Seconds(ResultSeconds);
    }
}
