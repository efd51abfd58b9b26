/*
 * Keeps the shown and the lasting status of a piece in step and plays what fits them. A change
 * enters through CurrentStatus, whose setter works out the lasting status and calls OnStatusUpdate
 * to choose the animation; RestoreStatus copies its value to the record. The board's FocusFactor,
 * LastFocusFactor and BasicFactor tell who has the focus and who is first of a pair. Initialize
 * comes first, then OnFactorAppear, which reads the record before the object goes active. A press
 * runs through Act and OnClick to the board's OnPositiveKeyDown.
 */
namespace Duskwharf.ReasoningSystem;

/// <summary>
/// The base of every piece. It has a lasting status, which is saved, and a shown one, and turns each change into a state of
/// its animator. What its kind is called there, the kinds say.
/// </summary>
public abstract class ReasoningFactor : DeductionPiece
{
    /// <summary>
    /// Gives another piece time to take the focus before RecheckFocus looks who has it.
    /// </summary>
    private const float RecheckSeconds = 0.005f;

    private readonly Slot selecting = new();
    /// <summary>
    /// The two may differ: a focused piece that leads nowhere is Select (3) in the first and
    /// Uncomposable (5) in the second.
    /// </summary>
    private Status _CurrentStatus, _RestoreStatus;

    [NotData]
    public ReasoningFactorDefine ConfigDataDefine { get; private set; } = new();

    [NotData]
    public ReasoningGraph BelongToGraph { get; private set; } = null!;

    public abstract FactorType Type { get; }

    public int ID => ConfigDataDefine.ID;

    /// <summary>What it shows; none for a piece of words.</summary>
    public virtual Sprite? Picture => null;

    /// <summary>A result that lacks something.</summary>
    public bool IsIncomplete => BelongToGraph.IsIncompleteResult(this);

    /// <summary>A reading's clue; else itself.</summary>
    public virtual ReasoningFactor Owner => this;

    /// <summary>The piece that takes part in combinations in its place.</summary>
    public virtual ReasoningFactor? ActualChoice => this;

    /// <summary>
    /// A write reaches the record at once, if there is one, as a number. Reordering Status would
    /// therefore change what existing records mean.
    /// </summary>
    [NotData]
    public virtual Status RestoreStatus
    {
        get => _RestoreStatus;
        set
        {
            _RestoreStatus = value;
            ArchiveData?.Statu = (int)value;
        }
    }

    /// <summary>An open status never takes a lasting mark away, except that a piece taken back is as new.</summary>
    [NotData]
    public Status CurrentStatus
    {
        get => _CurrentStatus;
        // Reset leaves JustGet behind, so the piece is announced as new when it next appears.
        // Other open statuses turn a lasting value up to Select (3) into Deselect; as this
        // includes JustGet itself, the announcement comes once.
        set
        {
            // The higher one stays: Composite (4) after Select (3) gives 4, but Uncomposable (5)
            // after AlreadyCombiend (6) keeps 6. It compares with the old _CurrentStatus, so it
            // must come before the assignment below.
            if (value >= Status.Composite)
                RestoreStatus = (Status)Math.Max((int)_CurrentStatus, (int)value);
            else if (value == Status.Reset)
                RestoreStatus = Status.JustGet;
            else if (RestoreStatus <= Status.Select)
                RestoreStatus = Status.Deselect;
            _CurrentStatus = value;
            OnStatusUpdate();
        }
    }

    protected virtual string _OpenAnimName => "";
    protected virtual string _OpenCompositeAnimName => "";
    protected virtual string _OpenUncomposableAnimName => "";
    protected virtual string _SelectAnimName => "";
    protected virtual string _IncompleteSelectAnimName => "";
    protected virtual string _SelectUncomposableAnimName => "";
    protected virtual string _DefAnimName => "";
    protected virtual string _IncompleteDefAnimName => "";
    protected virtual string _CompositeDefAnimName => "";
    protected virtual string _IncompleteCompositeDefAnimName => "";
    protected virtual string _CompositeDeselectAnimName => "";
    protected virtual string _IncompleteCompositeDeselectAnimName => "";
    protected virtual string _CantReasoningAnimName => "";
    protected virtual string _UncomposableAnimName => "";
    protected virtual string _AlreadyCombiendAnimName => "";

    protected override bool IsHeld => BelongToGraph.BasicFactor == this;

    protected override bool FollowsPointer => BelongToGraph is { IsLoseControl: false, IsFinalResultGetted: false, FocusFactor: not Analyze };

    protected SceneObject? NewTipIconObejct { get; set; }
    protected Animator? Animator { get; set; }

    protected static ReasoningSystemManager Manager => ReasoningSystemManager.Instance!;

    private string GetDefAnimName => IsIncomplete ? _IncompleteDefAnimName : _DefAnimName;

    private string GetSelectAnimName => IsIncomplete ? _IncompleteSelectAnimName : _SelectAnimName;

    /// <summary>
    /// The record may be null here, but OnFactorAppear needs one.
    /// </summary>
    public virtual void Initialize(ReasoningGraph board, ReasoningFactorDefine row, ReasoningFactorStruct? record)
    {
        (BelongToGraph, ConfigDataDefine, ArchiveData, Look) = (board, row, record, Look.None);
        LoadRequiredComponent();
        NavigationOnOff(Type != FactorType.Analyze);
    }

    public void NavigationOnOff(bool isOn) => LetKeysCome(isOn);

    public virtual void OnFactorAppear()
    {
        // Goes past the property, since the value has just come from the record.
        _RestoreStatus = (Status)ArchiveData!.Statu;

        // Only the board knows its first choice, and a new board has none.
        if (_RestoreStatus == Status.Composite)
            RestoreStatus = Status.Deselect;
        Object.Active = true;
    }

    /// <summary>It does not go with the first choice.</summary>
    public void OnFactorUncomposable() => Routines.Run(PlayCantReasoningAnim(), this);

    /// <summary>Whether a press on it goes on to the combination.</summary>
    public abstract bool OnClick();

    public override void Act()
    {
        // OnClick is asked last because it may play a refusal, which a locked or solved board must
        // not show.
        if (BelongToGraph is { IsLoseControl: false, IsFinalResultGetted: false } && OnClick())
            BelongToGraph.OnPositiveKeyDown();
    }

    public override void OnSelected()
    {
        base.OnSelected();
        // Set before the status changes, since OnStatusIntoUncomposable looks at LastFocusFactor.
        BelongToGraph.LastFocusFactor = BelongToGraph.FocusFactor = this;
        if (CurrentStatus == Status.Select)
            OnStatusUpdate();
        else
            CurrentStatus = Status.Select;
        Manager.DetailView.SetDetailInfo(Owner);
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        // FocusFactor stays, so that RecheckFocus can tell whether another piece has taken it.
        BelongToGraph.LastFocusFactor = null;
        Later(RecheckSeconds, RecheckFocus);
    }

    /// <summary>The result was wrong: a factor stays of use if another result needs it.</summary>
    public virtual void OnStatusRecheck(int negativeInferenceId) =>
        Settle(Manager.DataModule.HasMoreComposite(ID, negativeInferenceId) ? Status.Deselect : Status.Uncomposable);

    /// <summary>Takes a result back. What was joined into it is free again, and what was built on it goes too.</summary>
    public void OnFactorRevoke(bool focusFirst) => BelongToGraph.Revoke(this, focusFirst);

    protected override void PutBack() => BelongToGraph.CancelFirstChoice();

    protected virtual void LoadRequiredComponent() => Animator = Object.GetBelow<Animator>(inactiveToo: true);

    protected void Settle(Status status)
    {
        CurrentStatus = status;
        // The setter alone would keep a mark: with a lasting Composite (4), Deselect (2) would
        // leave 4. This forces it to the given status.
        RestoreStatus = status;
    }

    /// <summary>Shows the lasting status, and changes none.</summary>
    protected void ShowLastingStatus()
    {
        // Goes past the setter, which would turn a lasting JustGet into Deselect.
        _CurrentStatus = RestoreStatus;
        OnStatusUpdate();
    }

    protected void Play(string state) => Play(Animator, state);

    protected static void Play(Animator? animator, string state)
    {
        // An empty name or a missing animator leaves things as they are.
        if (state != "")
            animator?.PlayFromStart(state);
    }

    protected virtual void RecheckFocus()
    {
        // Taken back, it has lost the selection with its object.
        if (!Object.ActiveInScene)
            return;
        // If it is still the board's focus, no other piece took over, and it claims the selection
        // back. Otherwise it returns to its lasting status.
        if (BelongToGraph.FocusFactor == this)
            Select();
        else
            CurrentStatus = RestoreStatus;
    }

    protected void OnStatusUpdate()
    {
        switch (CurrentStatus)
        {
            case Status.Reset:
                IsDeselect = true;
                Play(GetDefAnimName);
                break;
            case Status.JustGet:
                OnStatusIntoJustGet();
                break;
            case Status.Deselect:
                OnStatusIntoDeselect();
                break;
            case Status.Select:
                NewTipIconObejct?.Active = false;
                // Select may be shown again while the animation runs, and must not start it over.
                if (!selecting.Running)
                    selecting.Routine = Routines.Run(PlaySelectAnim(), this);
                break;
            case Status.Composite:
                // A first choice is marked differently once the selection has moved on to look for
                // its partner.
                Play((IsDeselect, IsIncomplete) switch
                {
                    (true, true) => _IncompleteCompositeDeselectAnimName,
                    (true, false) => _CompositeDeselectAnimName,
                    (false, true) => _IncompleteCompositeDefAnimName,
                    _ => _CompositeDefAnimName,
                });
                Manager.DetailView.PushChoiceRemindTip();
                break;
            case Status.Uncomposable:
                OnStatusIntoUncomposable();
                break;
            default:
                OnStatusIntoAlreadyCombiend();
                break;
        }
    }

    protected virtual void OnStatusIntoJustGet() => NewTipIconObejct?.Active = true;

    protected virtual void OnStatusIntoDeselect()
    {
        // While it is selected, the select animation goes on undisturbed.
        if (IsDeselect)
            Play(GetDefAnimName);
    }

    protected virtual void OnStatusIntoUncomposable() => Play(BelongToGraph.LastFocusFactor == this ? _SelectUncomposableAnimName : _UncomposableAnimName);

    protected virtual void OnStatusIntoAlreadyCombiend() => Play(_AlreadyCombiendAnimName);

    protected override void OnActivate()
    {
        base.OnActivate();
        // The piece that last had the focus takes it back. The flag lets this happen once for the
        // board, so later activations do not steal the focus.
        if (!BelongToGraph.IsOperationFocusSetted && ID == BelongToGraph.ArchiveData.LastFocusID)
        {
            BelongToGraph.IsOperationFocusSetted = true;
            Select();
        }
        else if (RestoreStatus is not (Status.Deselect or Status.Select) || (RestoreStatus == Status.Deselect && Type == FactorType.Analyze))
        {
            // Marks and new pieces go through the setter so that they are shown or announced, and
            // so does a reading at rest.
            CurrentStatus = RestoreStatus;
        }
        else
        {
            // At rest nothing has to be played, so only the field follows.
            _CurrentStatus = RestoreStatus;
        }
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        selecting.Stop();
    }

    /// <summary>What shows the refusal: for a clue whose list is open, the analysis that was chosen.</summary>
    protected virtual ReasoningFactor Refusing => this;

    private IEnumerator PlaySelectAnim()
    {
        // An incomplete result has no opening and goes straight to its select state.
        if (!IsIncomplete)
        {
            Play(RestoreStatus == Status.Composite ? _OpenCompositeAnimName : RestoreStatus == Status.Uncomposable ? _OpenUncomposableAnimName : _OpenAnimName);
            // Waits for the end of the opening, or until the selection is lost. Without an
            // animator it ends after one frame.
            do
                yield return null;
            while (!IsDeselect && Animator is { PlayedOut: false });
        }
        if (!Object.ActiveInScene)
            yield break;
        // After its opening, a marked piece returns to the look of its mark. Only an unmarked one
        // that is still selected goes on to the select state.
        if (IsDeselect || RestoreStatus is Status.Composite or Status.Uncomposable)
            ShowLastingStatus();
        else
            Play(GetSelectAnimName);
    }

    private IEnumerator PlayCantReasoningAnim()
    {
        // The message follows the cause: the first choice was pressed again, a piece was refused
        // with no choice pending, or it does not fit the one pending.
        if (RestoreStatus == Status.Composite)
            Manager.DetailView.PushChoiceRepeatMessage();
        else if (BelongToGraph.BasicFactor is null)
            Manager.DetailView.PushUselessMessage();
        else
            Manager.DetailView.PushCantReasoningMessage();
        // Asked once, as the answer may change during the wait.
        var shown = Refusing;
        Play(shown.Animator, _CantReasoningAnimName);
        yield return Anim.WaitEnd(shown.Animator);
        // Brings back what the refusal has replaced.
        if (shown.CurrentStatus == Status.Select)
            Play(shown.Animator, GetSelectAnimName);
        else
            shown.OnStatusUpdate();
    }
}
