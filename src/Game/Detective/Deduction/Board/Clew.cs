/*
 * Runs the clue cards of a deduction board and the readings that a clue can unfold. A clue with
 * more than one factor in its configuration makes an Analyze for each; clicking it opens the list,
 * and clicking a reading stores its place in the clue and, unless a basic factor is held, folds
 * the list again. From then on the clue's ActualChoice is that reading. Choice and failed readings
 * live in the clue's save record, from which LoadAnalyzes restores them. Opening and folding are
 * routines that share one slot, and IsAnalyzesListUnfold changes before their animations end.
 */
namespace Duskwharf.ReasoningSystem;

/// <summary>Clues and their readings look alike.</summary>
public abstract class ClewCard : ReasoningFactor
{
    protected override string _OpenAnimName => "MatClewsChoiceOpen";
    protected override string _OpenCompositeAnimName => "MatClewsChoiceOpenGreen";
    protected override string _OpenUncomposableAnimName => "MatClewsNotComChoiceOpen";
    protected override string _SelectAnimName => "MatClewsChoiceLoop";
    protected override string _SelectUncomposableAnimName => "MatClewsNotComChoice";
    protected override string _DefAnimName => "MatClewsDef";
    protected override string _CompositeDefAnimName => "MatClewsChoiceOK";
    protected override string _CompositeDeselectAnimName => "MatClewsChoiceOK2";
    protected override string _CantReasoningAnimName => "MatClewsNot";
    protected override string _UncomposableAnimName => "MatClewsNotCombination";
    /// <summary>
    /// A reading also plays this one when it goes into Deselect.
    /// </summary>
    protected override string _AlreadyCombiendAnimName => "MatClewsLoop";
}

/// <summary>
/// A clue. One that can be read in several ways unfolds a list of them, and the reading that the player chooses takes part in
/// its place.
/// </summary>
public sealed class Clew : ClewCard
{
    private readonly List<Analyze> _AnalyzeList = [];
    private readonly Slot folding = new();
    private Animator? foldAnimator;
    private Image icon = null!;
    private SceneObject? _IconEff;
    /// <summary>
    /// The reading that gets the focus when the list opens. It can be None while the list is
    /// folded, and Unfold raises it to a valid place.
    /// </summary>
    private int focusIndex = DeductionRecords.None;
    private bool isUnfolding;

    public override FactorType Type => FactorType.Clew;

    /// <summary>
    /// The override is the picture of the chosen reading; without a choice the clue's own picture
    /// is used.
    /// </summary>
    public override Sprite? Picture => icon.OverrideSprite ?? icon.Sprite;

    /// <summary>
    /// Null while a clue with readings has no choice, because None is outside the list.
    /// </summary>
    public override ReasoningFactor? ActualChoice => HasReadings ? _AnalyzeList.ElementAtOrDefault(SelectedAnalyzeIndex) : this;

    /// <summary>The list is open, or opening.</summary>
    public bool IsAnalyzesListUnfold { get; private set; }

    [NotData]
    public int SelectedAnalyzeIndex
    {
        // The initializer below sets the backing field without running the setter, which would
        // need ArchiveData before it is there.
        get;
        set
        {
            field = ArchiveData!.SelectIndex = value;
            // Only clears the picture. That of a new choice is set by ShowChosenReading once the
            // list has folded.
            icon.OverrideSprite = value < 0 ? null : icon.OverrideSprite;
        }
    } = DeductionRecords.None;

    /// <summary>The reading that has the focus while the list is open; else the chosen one.</summary>
    [NotData]
    public int FocusAnalyzeIndex
    {
        get => !HasReadings ? 0 : IsAnalyzesListUnfold ? focusIndex : SelectedAnalyzeIndex;
        set => focusIndex = value;
    }

    public override Status RestoreStatus
    {
        get => base.RestoreStatus;
        set
        {
            _IconEff?.Active = value <= Status.Deselect;
            // Has to be worked out before the base takes the new value, since it compares with the
            // old one.
            var isTakenBack = value == Status.Deselect && base.RestoreStatus == Status.Composite;
            base.RestoreStatus = value;
            if (!isTakenBack)
                return;
            // A clue taken out of a combination forgets its reading, in the save too, so the
            // player chooses afresh.
            SelectedAnalyzeIndex = DeductionRecords.None;
            if (BelongToGraph.FocusFactor == this)
                Manager.DetailView.SetDetailInfo(this);
        }
    }

    protected override ReasoningFactor Refusing => IsAnalyzesListUnfold ? ActualChoice ?? this : this;

    /// <summary>
    /// A single entry counts as no readings: _AnalyzeList then stays empty and the clue itself
    /// takes part.
    /// </summary>
    private bool HasReadings => ConfigDataDefine.FactorList.Count > 1;

    public override bool OnClick()
    {
        // Relies on the order of Status. With readings the click only opens the list and returns
        // false, as the choice is still to be made.
        if (RestoreStatus <= Status.Select)
        {
            if (_AnalyzeList is not [])
                Unfold();
            return _AnalyzeList is [];
        }
        if (RestoreStatus != Status.AlreadyCombiend)
        {
            OnFactorUncomposable();
            return false;
        }
        return BelongToGraph.LacksSomething(ArchiveData!.AnswerID);
    }

    /// <summary>Also in place of the one that she holds.</summary>
    public void Choose(int reading)
    {
        // The place must exist in _AnalyzeList, which is empty for a clue without readings.
        if (BelongToGraph.IsLoseControl)
            return;
        if (RestoreStatus == Status.AlreadyCombiend)
        {
            Act();
            return;
        }
        // The base version, because the override would unfold the list although the reading is
        // already decided.
        if (IsHeld)
            base.PutBack();
        _AnalyzeList[reading].Select();
        _AnalyzeList[reading].Act();
    }

    public void CloseAnalyzes(bool takesFocusBack)
    {
        // Set before the animation, so that RecheckFocus in the other readings does not start a
        // second fold.
        IsAnalyzesListUnfold = false;
        folding.Routine = Routines.Run(AnalyzesFoldTask(takesFocusBack), this);
    }

    public override void OnStatusRecheck(int negativeInferenceId)
    {
        // Rechecks of other inferences do not concern this clue.
        if (negativeInferenceId != ArchiveData!.AnswerID)
            return;
        if (!HasReadings)
        {
            base.OnStatusRecheck(negativeInferenceId);
            return;
        }
        if (!Manager.DataModule.HasMoreComposite(ID, negativeInferenceId))
        {
            // Must come before the choice is cleared, as ActualChoice would be null afterwards.
            // The status change also enters the reading's id in the save.
            ActualChoice?.CurrentStatus = Status.Uncomposable;
            SelectedAnalyzeIndex = DeductionRecords.None;
        }
        // With three readings of which the first is spent, this gives 1 and the clue can be used
        // again; with all spent it gives -1 and the clue itself becomes uncomposable.
        focusIndex = _AnalyzeList.FindIndex(static reading => reading.RestoreStatus != Status.Uncomposable);
        Settle(focusIndex >= 0 ? Status.Deselect : Status.Uncomposable);
    }

    protected override void PutBack()
    {
        base.PutBack();
        if (HasReadings)
            Unfold();
    }

    protected override void LoadRequiredComponent()
    {
        base.LoadRequiredComponent();
        var card = HasReadings ? Object.Need(DeductionLayout.CLEW_PATH_NAME).Children[0] : Object;
        icon = card.Need<Image>("Icon/IconType");
        NewTipIconObejct = card.Need("Icon/New");
        if (!HasReadings)
            return;
        // The animator held so far moves the list, so it is kept before the card's own takes its
        // place.
        foldAnimator = Animator;
        Animator = card.GetBelow<Animator>(inactiveToo: true);
        _IconEff = Object.Need("IconEff");
        LoadAnalyzes();
    }

    protected override void OnStatusIntoAlreadyCombiend()
    {
        // The fold ends in OnStatusUpdate for this status, so the card's look is brought up to
        // date after the list has closed.
        if (IsAnalyzesListUnfold)
            CloseAnalyzes(takesFocusBack: true);
        else
            base.OnStatusIntoAlreadyCombiend();
    }

    private void LoadAnalyzes()
    {
        SelectedAnalyzeIndex = focusIndex = ArchiveData!.SelectIndex;
        // Zip stops at the shorter side: an id without a child object gets no reading. List and
        // children keep the same order, which lets a reading use its sibling index as its place.
        foreach (var (id, place) in ConfigDataDefine.FactorList.Zip(Object.Need("Analyze").Children))
        {
            var reading = place.Add<Analyze>();
            // Set first, because the status set below can reach into the clue's record through it.
            reading.EphorClew = this;
            reading.Initialize(BelongToGraph, DataConfigContainer.Tables.GetReasoningFactorByID(id)!, null);
            reading.CurrentStatus = ArchiveData.UncomposableAnalyzes.Contains(id) ? Status.Uncomposable : Status.Deselect;
            _AnalyzeList.Add(reading);
        }
        ShowChosenReading();
    }

    // The folded clue stands for it.
    private void ShowChosenReading() => icon.OverrideSprite = _AnalyzeList.ElementAtOrDefault(SelectedAnalyzeIndex)?.Icon.Sprite;

    private void Unfold()
    {
        IsAnalyzesListUnfold = true;
        // An opening that is under way is left to finish rather than started again.
        if (isUnfolding)
            return;
        // Without a choice the index is -1, which would fail in the list access at the end of the
        // opening; it becomes 0, the first reading.
        focusIndex = Math.Max(0, focusIndex);
        folding.Routine = Routines.Run(AnalyzesOpenTask(), this);
    }

    private IEnumerator AnalyzesOpenTask()
    {
        isUnfolding = true;
        Play(foldAnimator, "ClewNalysisOpen");
        yield return Anim.WaitEnd(foldAnimator);
        isUnfolding = false;
        NavigationOnOff(false);
        _AnalyzeList.ForEach(static reading => reading.NavigationOnOff(true));
        // The focus may have moved on during the animation, and is then not pulled back.
        if (BelongToGraph.FocusFactor == this)
            _AnalyzeList[FocusAnalyzeIndex].Select();
    }

    private IEnumerator AnalyzesFoldTask(bool takesFocusBack)
    {
        // An opening that was cut short has not reset this itself, and Unfold would return early
        // from then on.
        isUnfolding = false;
        Play(foldAnimator, "ClewNalysisClose");
        yield return Anim.WaitEnd(foldAnimator);
        ShowChosenReading();
        _AnalyzeList.ForEach(static reading => reading.NavigationOnOff(false));
        NavigationOnOff(!BelongToGraph.IsLoseControl);
        // Takes the focus only if it still lies on one of this clue's readings; otherwise the
        // card's look alone is refreshed.
        if (takesFocusBack && RestoreStatus != Status.AlreadyCombiend && ConfigDataDefine.FactorList.Contains(BelongToGraph.FocusFactor?.ID ?? 0))
            Select();
        else
            OnStatusUpdate();
    }
}

/// <summary>One way to read a clue. It keeps no record: the clue remembers for it.</summary>
public sealed class Analyze : ClewCard
{
    private SceneObject _AnalyzeArrow = null!;

    public override FactorType Type => FactorType.Analyze;

    [NotData]
    public Clew EphorClew { get; set; } = null!;

    public Image Icon { get; private set; } = null!;

    /// <summary>
    /// Points back to the clue, whose ActualChoice in turn points to the chosen reading.
    /// </summary>
    public override ReasoningFactor ActualChoice => EphorClew;
    public override ReasoningFactor Owner => EphorClew;

    protected override bool FollowsPointer => BelongToGraph.FocusFactor is Analyze;

    public override bool OnClick()
    {
        if (RestoreStatus > Status.Select)
        {
            OnFactorUncomposable();
            return false;
        }
        // The setter writes the choice to the save at once.
        EphorClew.SelectedAnalyzeIndex = Object.SiblingIndex;
        // With a basic factor held the list stays open here; the change to AlreadyCombiend or a
        // move of the focus can fold it later.
        if (BelongToGraph.BasicFactor is null)
            EphorClew.CloseAnalyzes(takesFocusBack: true);
        return true;
    }

    public override void OnSelected()
    {
        EphorClew.FocusAnalyzeIndex = Object.SiblingIndex;
        base.OnSelected();
        _AnalyzeArrow.Active = true;
    }

    protected override void LoadRequiredComponent()
    {
        base.LoadRequiredComponent();
        Icon = Object.Children[0].Need<Image>("Icon/IconType");
        _AnalyzeArrow = Object.Need("Arrow");
    }

    protected override void RecheckFocus()
    {
        base.RecheckFocus();
        // A move to another reading keeps the list open. The focus has gone elsewhere on purpose,
        // so the fold does not take it back.
        if (BelongToGraph.FocusFactor is not Analyze && EphorClew.IsAnalyzesListUnfold)
            EphorClew.CloseAnalyzes(takesFocusBack: false);
    }

    protected override void OnStatusIntoDeselect()
    {
        _AnalyzeArrow.Active = false;
        Play(_AlreadyCombiendAnimName);
    }

    protected override void OnStatusIntoUncomposable()
    {
        _AnalyzeArrow.Active = BelongToGraph.LastFocusFactor == this;
        var known = EphorClew.ArchiveData!.UncomposableAnalyzes;
        // LoadAnalyzes sets this status for ids that are already in the list, so without the check
        // they would be added again on loading.
        if (!known.Contains(ID))
            known.Add(ID);
        base.OnStatusIntoUncomposable();
    }
}
