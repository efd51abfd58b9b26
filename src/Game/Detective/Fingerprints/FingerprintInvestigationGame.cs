/*
 * Runs the board on which obtained prints are sorted into frames. GameInitialize hands the prints
 * out to places and lets each frame restore what it held; after that, keys, clicks and drops lay
 * prints through OnPrintClicked. The input type and the two focus properties are the shared state,
 * and a frame must have the focus before the type turns to prints. A frame that comes right calls
 * OnVerifySuccess, which moves on to an open frame or solves the board.
 */
namespace Duskwharf;

/// <summary>Whose prints are these? Those of one person belong into one frame. The player chooses a frame, and then prints for it.</summary>
public sealed class FingerprintInvestigationGame : BaseLittleGame, IPointerDrop<FingerprintView, PritntVerifyView>, IHolder
{
    public required InquirySystemTip Tips;

    /// <summary>Both panels appear a moment after the start.</summary>
    public required CanvasGroup VerifyGroup, ItemGroup;

    /// <summary>What the strip shows while a frame is chosen, and while prints for it are.</summary>
    public List<SceneObject> KeysForFrames = [], KeysForPrints = [];

    public required PuzzleLack Lack;

    private const int SlotFullTip = 114085, UsedElsewhereTip = 114088;
    private const float RevealSeconds = 0.45f;

    private List<PritntVerifyView> _VerifyViewList = [];
    private List<FingerprintView> _PrintViewList = [];

    public enum InputType
    {
        OnVerifyViewSelect,
        OnPrintViewSelect,
    }

    [NotData]
    public InputType CurInputType
    {
        get;
        // Turning to prints needs a focused frame, since the first print is looked up from it. An
        // equal value changes nothing, so whoever wants the statuses set anew must go back to the
        // frames first.
        set
        {
            if (value == field)
                return;
            field = value;
            CurFocusPrintView = value == InputType.OnPrintViewSelect ? FirstPrintOf(CurFocusVerifyView!) : null;
            CurFocusVerifyView?.ViewStatus = value == InputType.OnPrintViewSelect ? PritntVerifyView.Status.Selected : PritntVerifyView.Status.Focus;
            ShowKeys();
        }
    }

    [NotData]
    public PritntVerifyView? CurFocusVerifyView
    {
        get;
        set => Highlight.Move(ref field, value, static (frame, isLit) => frame.ViewStatus = isLit ? PritntVerifyView.Status.Focus : PritntVerifyView.Status.Normal);
    }

    [NotData]
    public FingerprintView? CurFocusPrintView
    {
        get;
        set => Highlight.Move(ref field, value, static (print, isLit) => print.IsSelected = isLit);
    }

    /// <summary>Each move is kept at once.</summary>
    public override bool AsksBeforeLeaving => false;

    private static FingerprintDataModule Data => FingerprintDataModule.Instance;

    // It explains itself once, and not on every board.
    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        if (Data.ArchiveData.IsNotFirstTimeOpen)
        {
            OnGameStarted();
            return;
        }
        Data.ArchiveData.IsNotFirstTimeOpen = true;
        DisplayStartDialog(OnGameStarted);
    }

    public FingerprintView? PlaceOf(int printId) => _PrintViewList.Find(place => place.ID == printId);

    /// <summary>Puts the focused print into the focused frame, or takes it out again.</summary>
    public void OnPrintClicked()
    {
        if (CurFocusPrintView is not { ID: not 0 } print || CurFocusVerifyView is not { } slot)
            return;
        if (slot.LoadedPrintList.Contains(print.ID))
        {
            slot.OnPrintRevoke(print.ID);
            return;
        }
        // Room is counted by number, not by fit: a frame that needs 3 and holds 3 wrong prints is
        // full. A print laid in another frame fails the comparison below, since Loaded comes after
        // Normal in the enum.
        var isFull = slot.LoadedPrintList.Count >= slot.RequiredPrintIds.Count;
        if (!isFull && print.ViewStatus <= FingerprintView.Status.Normal)
        {
            slot.OnPrintLoad(print.ID, isRestoring: false);
            return;
        }
        Tips.Show(isFull ? SlotFullTip : UsedElsewhereTip);
        print.Refuse();
    }

    /// <summary>It is for the frame that is chosen, or only lit.</summary>
    public void Choose(FingerprintView print)
    {
        if (print.ID == 0)
            return;
        // Coming from the frames, this focuses the frame's first print, so the clicked one must be
        // set after it.
        CurInputType = InputType.OnPrintViewSelect;
        CurFocusPrintView = print;
        OnPrintClicked();
    }

    /// <summary>What is clicked next is for that frame. Once more, and it is let go.</summary>
    public void Choose(PritntVerifyView slot)
    {
        // Read before BackToSlots, which changes the type asked about here. Going back first also
        // makes the later turn to prints a real change, so the new frame becomes Selected.
        var isLetGo = slot == CurFocusVerifyView && CurInputType == InputType.OnPrintViewSelect;
        BackToSlots();
        CurFocusVerifyView = slot;
        CurInputType = isLetGo ? InputType.OnVerifyViewSelect : InputType.OnPrintViewSelect;
    }

    /// <summary>A laid print has been pulled out of its frame, perhaps into another one.</summary>
    public void PullOut(int print, PritntVerifyView slot, Vector2 place)
    {
        if (IsLoseControl || slot.Object.Rect.Contains(place))
            return;
        // Taking it out first sets its place back to Normal; while that is Loaded, the next frame
        // would refuse it. Released over no frame, the print stays out.
        slot.OnPrintRevoke(print);
        if (PlaceOf(print) is { } slip && _VerifyViewList.Find(other => other.Object.Rect.Contains(place)) is { } next)
            OnPointerDrop(slip, next);
    }

    public void OnPointerDrop(FingerprintView print, PritntVerifyView slot)
    {
        // A print that the frame already holds is turned away, because Choose would take it out
        // again.
        if (IsLoseControl || print.ID == 0 || slot.IsCorrect || slot.LoadedPrintList.Contains(print.ID))
            return;
        // If the frame is chosen already, this lets it go, but it keeps the focus, and the next
        // call turns back to prints.
        Choose(slot);
        Choose(print);
    }

    /// <summary>Back from the prints leads to the frames.</summary>
    public bool LetGo()
    {
        if (IsLoseControl || CurInputType != InputType.OnPrintViewSelect)
            return false;
        BackToSlots();
        return true;
    }

    public bool TakesBy(SceneObject click) => click.GetAbove<FingerprintView>() is not null;

    public void OnVerifySuccess()
    {
        if (_VerifyViewList.Find(static slot => !slot.IsCorrect) is { } next)
        {
            CurFocusVerifyView = next;
            CurInputType = InputType.OnVerifyViewSelect;
            return;
        }
        CurFocusVerifyView?.SelectedTipGO.Active = false;
        CurFocusPrintView = null;
        Solve();
    }

    protected override void GameInitialize()
    {
        _PrintViewList = Object.AllBelow<FingerprintView>(inactiveToo: true);
        _VerifyViewList = Object.AllBelow<PritntVerifyView>(inactiveToo: true);
        // Must run before Init of the frames, which finds places by ID and marks them Loaded. Zip
        // stops at the shorter list: with 5 prints and 3 places, the last 2 prints get none, and
        // PlaceOf gives null for them.
        foreach (var (place, print) in _PrintViewList.Zip(Data.ArchiveData.AcquiredList))
            place.ID = print;
        if (Data.ArchiveData.AcquiredList is [])
            Lack.Show();
        _VerifyViewList.ForEach(slot => slot.Init(this));
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Q, BackToSlots);
        // The setter of CurInputType ignores its starting value, so the strip has to be set here
        // once.
        ShowKeys();
        Later(RevealSeconds, () => VerifyGroup.Alpha = ItemGroup.Alpha = 1);
    }

    protected override void OnGameStarted()
    {
        // Restoring may have focused a frame already, by way of OnVerifySuccess; that one is kept.
        CurFocusVerifyView ??= _VerifyViewList[0];
    }

    protected override void GameInputHandle()
    {
        if (CurInputType == InputType.OnVerifyViewSelect)
            VerifyViewInputListen();
        else
            PrintViewInputListen();
    }

    protected override void OnGameReset() { }

    /// <summary>
    /// Sideways wins over up and down: a step of (-1, 1) reads as Left.
    /// </summary>
    private static NavigationDirection PushedDirection() => InputControl.ReadStepInGamePlaySystem() switch
    {
        { X: < 0 } => NavigationDirection.Left,
        { X: > 0 } => NavigationDirection.Right,
        { Y: > 0 } => NavigationDirection.Up,
        { Y: < 0 } => NavigationDirection.Down,
        _ => NavigationDirection.None,
    };

    private void ShowKeys()
    {
        KeysForFrames.ForEach(key => key.Active = CurInputType == InputType.OnVerifyViewSelect);
        KeysForPrints.ForEach(key => key.Active = CurInputType == InputType.OnPrintViewSelect);
    }

    private void BackToSlots() => CurInputType = InputType.OnVerifyViewSelect;

    /// <summary>
    /// A laid print without a place is passed over. If none is left, the first place is taken, so
    /// the panel needs at least one.
    /// </summary>
    private FingerprintView FirstPrintOf(PritntVerifyView slot) => slot.LoadedPrintList.Select(PlaceOf).FirstOrDefault(static place => place is not null) ?? _PrintViewList[0];

    private void VerifyViewInputListen()
    {
        if (CurFocusVerifyView is { ViewStatus: PritntVerifyView.Status.Focus } slot && PushedDirection() is not NavigationDirection.None and var way)
        {
            if (slot.NavagationInfo.Towards(way) is { } next)
                CurFocusVerifyView = next;
            else
                slot.OnNavFailed();
        }
        if (InputControl.GetAKeyDownInGamePlaySystem())
            CurInputType = InputType.OnPrintViewSelect;
    }

    private void PrintViewInputListen()
    {
        // Up and down count as no step, so the A key is still read with them; a step sideways
        // comes before it.
        var step = PushedDirection() switch { NavigationDirection.Left => -1, NavigationDirection.Right => 1, _ => 0 };
        if (step != 0)
            CurFocusPrintView = _PrintViewList[_PrintViewList.Wrap(_PrintViewList.IndexOf(CurFocusPrintView!) + step)];
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OnPrintClicked();
    }
}
