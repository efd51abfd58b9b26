/*
 * Decides which on-screen buttons are visible, which can be pressed and what the interaction
 * button does during dialogs, films, QTEs and box pushing. The open-or-close methods turn such an
 * event into calls of Hide, Disable and Assign. Hide keeps a count for each button in hideCounts
 * and switches its object by IsShown, while Disable uses the button's own count. Openings and
 * closings must therefore come in pairs.
 */
using static Duskwharf.VituralInterationButton;

namespace Duskwharf;

// Whatever covers the level says so as it opens and as it closes. The requests are counted, so that they can nest.
public sealed partial class VituralInputManager
{
    private const int MostPauseHides = 2;

    private readonly Dictionary<VituralInputButton, int> hideCounts = [];
    private int _PauseBtnHideByEventCount;
    private bool _IsInit;

    /// <summary>
    /// A write adds or withdraws one request, and does not set a state: after two writes of true
    /// and one of false this still reads true.
    /// </summary>
    [NotData] public bool IsLeftMoveButtonHide { get => IsHidden(LeftMoveButton); set => Hide(value, LeftMoveButton); }
    [NotData] public bool IsRightMoveButtonHide { get => IsHidden(RightMoveButton); set => Hide(value, RightMoveButton); }
    [NotData] public bool IsChangeSpeedButtonHide { get => IsHidden(ChangeSpeedButton); set => Hide(value, ChangeSpeedButton); }
    [NotData] public bool IsInteractionButtonHide { get => IsHidden(InteractionButton); set => Hide(value, InteractionButton); }
    [NotData] public bool IsPauseButtonHide { get => IsHidden(PauseButton); set => Hide(value, PauseButton); }
    [NotData] public bool IsQTEButtonHide { get => IsHidden(QTEButton); set => Hide(value, QTEButton); }
    [NotData] public bool IsQTEQuitButtonHide { get => IsHidden(QTEQuitButton); set => Hide(value, QTEQuitButton); }
    [NotData] public bool IsCommonQTEQuitButtonHide { get => IsHidden(CommonQuitButton); set => Hide(value, CommonQuitButton); }

    [NotData]
    public bool IsViewHide
    {
        set => Hide(value, PauseButton, LeftMoveButton, RightMoveButton, InteractionButton, ChangeSpeedButton);
    }

    [NotData]
    public bool IsHidePauseButtonByEvent
    {
        set => (_PauseBtnHideByEventCount, IsPauseButtonHide) = (_PauseBtnHideByEventCount + (value ? 1 : -1), value);
    }

    /// <summary>Withdraws what game events have asked to hide.</summary>
    public void Reset()
    {
        for (var i = 0; i < _PauseBtnHideByEventCount; i++)
            IsPauseButtonHide = false;
    }

    public void OnSceneLoaded()
    {
        // OnCreate has given the pause button one request to hide. It is withdrawn only on the
        // first call, since a second withdrawal would cancel somebody else's.
        if (_IsInit)
            return;
        (_IsInit, IsPauseButtonHide) = (true, false);
    }

    /// <param name="isAutoNext">On closing, the opposite of what was given on opening.</param>
    public void OnDialogOpenOrClose(bool isOpen, bool isAutoNext, bool isCgDialog) =>
        OnDialogOpenOrClose(isOpen, isAutoNext, isCgDialog, MovieScenesManager.IsInMovie);

    /// <summary>For those who remember whether they opened in a movie: it may have begun or ended since.</summary>
    public void OnDialogOpenOrClose(bool isOpen, bool isAutoNext, bool isCgDialog, bool isInMovie)
    {
        if (!isInMovie)
        {
            OnHintViewOpenOrClose(isOpen);
            return;
        }
        Assign(ButtonFunction.SkipDialog, isOpen);
        // A film's own request leaves the count at 1. A dialog that waits for the player passes
        // false on opening, which gives 0, and true on closing, which restores 1.
        IsInteractionButtonHide = isCgDialog ? isOpen : isAutoNext;
        // With two requests pending the count would only fall to 1 and the button would stay
        // hidden, so its object is switched on regardless of the count.
        if (!isCgDialog && isOpen && !isAutoNext)
            InteractionButton.Object.Active = true;
    }

    public void OnHintViewOpenOrClose(bool isOpen) => Cover(ButtonFunction.SkipDialog, isOpen);

    public void OnTipViewOpenOrClose(bool isOpen) => Cover(ButtonFunction.CloseView, isOpen);

    public void OnMoiveSceneOpenOrClose(bool isOpen)
    {
        // Comes first, so that the pause button's initial request is gone before the film adds its
        // own: 1 to 0, then 1, and 0 again when it closes.
        OnSceneLoaded();
        IsViewHide = isOpen;
    }

    public void OnQTEStateIntoOrQuit(bool isInto, bool isQteCanQuit)
    {
        Disable(isInto, LeftMoveButton, RightMoveButton, PauseButton);
        Hide(isInto, InteractionButton, ChangeSpeedButton);
        IsQTEButtonHide = !isInto;
        // Pass the same value on entering and on leaving, or the quit buttons' counts drift.
        if (isQteCanQuit)
            Hide(!isInto, QTEQuitButton, CommonQuitButton);
    }

    public void OnPushBoxStateIntoOrQuit(bool isInto)
    {
        Disable(isInto, PauseButton, ChangeSpeedButton);
        Assign(ButtonFunction.CloseView, isInto);
        IsCommonQTEQuitButtonHide = !isInto;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Hide(true, PauseButton, QTEButton, QTEQuitButton, CommonQuitButton);
    }

    // Finger and mouse may take turns at any time.
    protected override void OnFrame()
    {
        ViewObject?.Active = _IsInit && UsesButtons;
        // Checked in each frame because UsesButtons can change without a call of Hide.
        CommonQuitButton.Object.Active = IsShown(CommonQuitButton);
    }

    private static void Disable(bool disables, params ReadOnlySpan<VituralInputButton> buttons)
    {
        foreach (var button in buttons)
            button.IsCanClicked = !disables;
    }

    private bool IsHidden(VituralInputButton button) => hideCounts.GetValueOrDefault(button) > 0;

    // The on-screen buttons have a way out of their own.
    private bool IsShown(VituralInputButton button) => !IsHidden(button) && !(button == CommonQuitButton && UsesButtons);

    private void Hide(bool hides, params ReadOnlySpan<VituralInputButton> buttons)
    {
        foreach (var button in buttons)
        {
            var count = hideCounts.GetValueOrDefault(button) + (hides ? 1 : -1);
            // Three hides of the pause button count as 2, and a show too many stays at 0. For the
            // others it gives -1, and the next hide then only reaches 0 and leaves the button
            // visible.
            hideCounts[button] = button == PauseButton ? Math.Clamp(count, 0, MostPauseHides) : count;
            button.Object.Active = IsShown(button);
        }
    }

    private void Assign(ButtonFunction function, bool isOpen) => InteractionButton.CurFunction = isOpen ? function : ButtonFunction.Interaction;

    private void Cover(ButtonFunction function, bool isOpen)
    {
        Assign(function, isOpen);
        Disable(isOpen, LeftMoveButton, RightMoveButton, ChangeSpeedButton, PauseButton);
    }
}

/// <summary>The on-screen buttons are hidden for as long as its object is active.</summary>
public sealed class HidesTouchControls : Component
{
    /// <summary>
    /// Kept so that the request is withdrawn from the same manager that received it, whatever
    /// Instance returns by then.
    /// </summary>
    private VituralInputManager? controls;

    protected override void OnActivate() => (controls = VituralInputManager.Instance)?.IsViewHide = true;

    protected override void OnDeactivate()
    {
        if (Is.Alive(controls))
            controls.IsViewHide = false;
    }
}
