/*
 * Collects digits from keys under the cursor and hands them to CallBack_SetPassword. OnCreate ties
 * each key to Enter, Delete or Confirm; IOnKeyClick turns the A key's down and up into a press and
 * release of the key at the cursor. Both Check, after a full row, and Confirm end in Judge, which
 * shows success or an error that Reset takes away. CurPwd holds the entry, and the number of cells
 * under "Password" sets its length.
 */
namespace Duskwharf;

/// <summary>A keypad that is pressed with the cursor. A full row of digits is tried by itself, a shorter one by the confirm key.</summary>
[Needs("Password", "NumberButton", "Tips/right", "Tips/wrong", "Tips/Error")]
public sealed class CElectronicLockView : ILittleGameView
{
    private const string NormalPwd = "show^", Digit = "show";
    private const float CheckSeconds = 0.5f, ErrorSeconds = 1, CloseSeconds = 0.6f;

    private readonly Stack<int> CurPwd = [];
    private readonly Slot checking = new(), resetting = new();
    private SceneObject PwdRoot = null!, Right = null!, Wrong = null!, ErrorTips = null!;
    private List<SpriteRenderer> PwdView = [];

    // Blocks the keys, whatever its name says.
    private bool CanOnClick;

    /// <summary>The key that is held down.</summary>
    private Button2D? Button2D_;

    public override void IInit()
    {
        (Wrong.Active, Right.Active) = (true, false);
        ShowError(false);
    }

    /// <summary>It always begins empty.</summary>
    public override void IUpdateView(List<int> curPass) { }

    public override void IClose() => CloseAfter(CloseSeconds);

    public override void IOnKeyClick(M_KeyCode keyCode, M_KeyState state)
    {
        if ((keyCode, state) is (M_KeyCode.B, M_KeyState.Down))
            LittleGameManager.Instance.CloseCurGame();
        else if ((keyCode, state) is (M_KeyCode.A, M_KeyState.Down))
            Press();
        else if ((keyCode, state) is (M_KeyCode.A, M_KeyState.Up))
            Release();
    }

    protected override void OnCreate()
    {
        (PwdRoot, Right, Wrong, ErrorTips) = (Object.Need("Password"), Object.Need("Tips/right"), Object.Need("Tips/wrong"), Object.Need("Tips/Error"));
        Wrong.Active = true;
        PwdView = [.. PwdRoot.Children.Select(static cell => cell.Need<SpriteRenderer>())];
        ShowDigits();
        foreach (var key in Object.Need("NumberButton").Children.Select(static child => child.Need<Button2D>()))
            key.OnButtonUp = key.Sure ? Confirm : key.Delete ? Delete : () => Enter(key.BindNumber);
    }

    private static List<Button2D> KeysAtCursor() =>
        [.. Physics.At(LittleGameView.Instance!.GetCursorPos, areasToo: true).Select(static shape => shape.Object.Get<Button2D>()).OfType<Button2D>()];

    private void Press()
    {
        Button2D_ = KeysAtCursor().FirstOrDefault();
        Button2D_?.OnDownClick();
    }

    /// <summary>
    /// The cursor is looked up again, so the key learns whether it was let go on the spot or after
    /// the cursor had moved off.
    /// </summary>
    private void Release()
    {
        var (key, isStillThere) = (Button2D_, KeysAtCursor().Contains(Button2D_!));
        Button2D_ = null;
        key?.OnUpClick(isStillThere);
    }

    private void Enter(int digit)
    {
        if (CanOnClick || CurPwd.Count == PwdView.Count)
            return;
        ShowError(false);
        CurPwd.Push(digit);
        ShowDigits();
        // With four cells the fourth digit starts the check. Check blocks the keys at once and
        // waits, so the last digit can be seen before the verdict.
        if (CurPwd.Count == PwdView.Count)
            checking.Routine = RunNow(Check());
    }

    private void Delete()
    {
        if (CanOnClick || !CurPwd.TryPop(out _))
            return;
        ShowError(false);
        ShowDigits();
    }

    private void Confirm()
    {
        if (!CanOnClick)
            Judge();
    }

    private IEnumerator Check()
    {
        CanOnClick = true;
        yield return Wait.Seconds(CheckSeconds);
        Judge();
    }

    private void Judge()
    {
        // A stack lists its newest item first: after 1, 2, 3 it gives 3, 2, 1, and Reverse
        // restores the order of entry.
        if (CallBack_SetPassword([.. CurPwd.Reverse()]))
        {
            (CanOnClick, Wrong.Active, Right.Active) = (true, false, true);
            return;
        }
        CurPwd.Clear();
        ShowError(true);
        // After a full row the keys stay blocked until Reset ends. After Confirm they are free,
        // and the next digit takes the error away early through ShowError.
        resetting.Routine = RunNow(Reset());
    }

    private IEnumerator Reset()
    {
        yield return Wait.Seconds(ErrorSeconds);
        // This stops the slot that Reset itself runs in, so the steps after it must not yield
        // again.
        ShowError(false);
        ShowDigits();
        CanOnClick = false;
    }

    // The last refusal must not clear what is entered after it.
    private void ShowError(bool isOn)
    {
        if (!isOn)
            resetting.Stop();
        (ErrorTips.Active, PwdRoot.Active) = (isOn, !isOn);
    }

    private void ShowDigits()
    {
        // ElementAt counts from the newest digit, so the index is turned round: with three digits,
        // cell 0 takes element 2, the oldest. A 7 shows as "show7", and cells beyond the entry
        // show NormalPwd.
        for (var i = 0; i < PwdView.Count; i++)
            PwdView[i].Sprite = SpriteAltasManager.Find(i < CurPwd.Count ? $"{Digit}{CurPwd.ElementAt(CurPwd.Count - 1 - i)}" : NormalPwd);
    }
}
