namespace Duskwharf;

// The keys that every puzzle has: back asks to leave, and a short tap on reset begins anew.
public abstract partial class BaseLittleGame
{
    private const float TapSeconds = 0.2f, HoldSeconds = 0.75f;

    private readonly Slot _ResetKeyHandleTask = new();
    private bool isCovered, liesBelow, _IsBKeyDown, _IsResetKeyDown, _IsOpenHelpViewStarted, _IsOpenHelpViewCancel;

    protected override void OnFrame()
    {
        if (!TakesKeys())
        {
            _IsBKeyDown = false;
            return;
        }

        // A quick click may go down and up within one frame.
        _IsBKeyDown |= InputControl.GetBKeyDownInGamePlaySystem();
        if (InputControl.GetBKeyUpInGamePlaySystem())
            ReleaseBKey();
        else if (InputControl.GetResetKeyDownInGamePlaySystem())
            OnResetKeyDown();
        else if (InputControl.GetResetKeyUpInGamePlaySystem())
            OnResetKeyUp();
        if (!IsLoseControl && ActiveAndEnabled)
            GameInputHandle();
    }

    /// <summary>
    /// Ask it once in every frame. It is false in the first one after something has lain over the puzzle, too: the press that has
    /// closed that is still down, and not meant for the puzzle.
    /// </summary>
    protected bool TakesKeys()
    {
        if (liesBelow == InputControl.IsOnTop(Object))
            NoteCover();
        (var wasCovered, isCovered) = (isCovered, IsLoseControl);
        return !wasCovered && !isCovered;
    }

    protected override void OnBKeyDown() => OpenGameExitView();

    // It reads the key of its way out by itself.
    protected override void InstallHelp()
    {
        base.InstallHelp();
        _closeBtn?.Object.Get<HotKey>()?.Enabled = false;
    }

    // Whatever comes to lie over it takes out of her hand what she holds, and stops what runs.
    private void NoteCover()
    {
        liesBelow = !liesBelow;
        if (_IsLoseControl)
            return;
        if (liesBelow)
            OnControlLosed();
        else
            OnControlRecover();
    }

    protected virtual void OnResetKeyDown()
    {
        if (_IsResetKeyDown)
            return;
        _IsResetKeyDown = true;
        _ResetKeyHandleTask.Routine = Routines.Run(ResetKeyHandle(), this);
    }

    protected virtual void OnResetKeyUp()
    {
        if (!_IsResetKeyDown)
            return;
        _IsResetKeyDown = false;
        _ResetKeyHandleTask.Stop();
        if (!_IsOpenHelpViewStarted)
        {
            OnGameReset();
            return;
        }
        (_IsOpenHelpViewStarted, _IsOpenHelpViewCancel) = (false, true);
        if (_MouseOperView?.GetButtonByKeyMap(MouseOperKeyMap.Reset) is not null)
            PuzzleSounds.Wrong();
    }

    // Its press must have been seen too: one that has closed a view is over.
    private void ReleaseBKey()
    {
        if (_IsBKeyDown)
            OnBKeyDown();
        _IsBKeyDown = false;
    }

    private IEnumerator ResetKeyHandle()
    {
        yield return Wait.RealSeconds(TapSeconds);
        if (!_IsResetKeyDown || _IsOpenHelpViewStarted)
            yield break;
        (_IsOpenHelpViewStarted, _IsOpenHelpViewCancel) = (true, false);
        yield return Wait.Seconds(HoldSeconds);
        _IsOpenHelpViewStarted = false;
        if (!_IsOpenHelpViewCancel)
            _IsResetKeyDown = false;
        _IsOpenHelpViewCancel = false;
    }
}
