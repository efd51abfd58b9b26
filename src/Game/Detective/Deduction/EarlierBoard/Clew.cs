/*
 * Lets a clue be pressed as one piece or unfolded into several readings, one of which then joins
 * in a pair. The clue holds the record, and its readings pass their answer and their failures on
 * to it. A press on a selected clue with readings opens the list and moves the keys to them. A
 * press on a reading hands control back through CloseAnalyzeTask to the clue's CloseAnalyzeList,
 * which folds the list and sets the clue's new status. A clue without readings skips this and goes
 * straight to the board.
 */
namespace Duskwharf.EarlierBoard;

/// <summary>Clues and their readings look alike.</summary>
public abstract class ClewCard : BaseFactor
{
    protected override string _SelectAnimName => "MatClewsChoiceOpen";
    protected override string _SelectLoopAnimName => "MatClewsChoiceLoop";
    protected override string _DeselectAnimName => "MatClewsChoiceClose";
    protected override string _UncomposableAnimName => "MatClewsNot";
}

/// <summary>A clue. One that can be read in several ways folds out a list, and the chosen reading takes part.</summary>
public sealed class Clew : ClewCard
{
    private const float UsedAlpha = 0.5f;

    private readonly List<Analyze> readings = [];
    private SceneObject NewTipIcon = null!;
    private Image UncomposableIcon = null!;
    private Animator? AnalyzeFoldAnimator;
    /// <summary>
    /// Set while the list opens, so that a second press does not start the opening again.
    /// </summary>
    private bool isUnfolding;

    public Analyze? SelectedAnalyze { get; private set; }

    /// <summary>
    /// One entry or none counts as no readings: the list below stays empty, and SelectedAnalyze
    /// stays null.
    /// </summary>
    public bool HasReadings => DataDefine.FactorList.Count > 1;

    /// <summary>
    /// The choice goes into the record at once. A value outside the readings leaves SelectedAnalyze
    /// null and the icon as it was, and a negative one also leaves the panel's index alone.
    /// </summary>
    [NotData]
    public int SelectAnalyzeIndex
    {
        set
        {
            ArchiveData!.SelectIndex = value;
            if ((SelectedAnalyze = readings.ElementAtOrDefault(value)) is { } chosen)
                Icon.Sprite = chosen.OriginalSprite;
            if (value >= 0)
                DetailInfo.SelectedAnalyzeIndex = value;
        }
    }

    public override bool OnClicked()
    {
        switch (ActualStatu)
        {
            // A used clue can be pressed again while its result still lacks a piece, say with two
            // joined out of three.
            case FactorStatu.ALREADY_COMBINED when Board.LacksSomething(AnswerFactorID):
            case FactorStatu.SELECTED when !HasReadings:
                Play("MatClewsPress");
                return true;
            case FactorStatu.SELECTED when !isUnfolding:
                Routines.Run(ShowAnalyzeList(), this);
                return false;
            case FactorStatu.UNCOMPOSABLE:
                Refuse();
                return false;
            default:
                return false;
        }
    }

    public override void OnSelected()
    {
        base.OnSelected();
        PlayAudio();
    }

    /// <summary>Also in place of the one that she holds.</summary>
    public void Choose(int reading)
    {
        if (ActualStatu == FactorStatu.ALREADY_COMBINED)
        {
            Act();
            return;
        }
        // The base version is called because the override further down would go on to open the
        // list.
        if (IsHeld)
            base.PutBack();
        readings[reading].Select();
        readings[reading].Act();
    }

    /// <param name="chosen">None when the list is closed without a choice.</param>
    public IEnumerator CloseAnalyzeList(bool isCombiend, Analyze? chosen)
    {
        AnalyzeFoldAnimator?.PlayFromStart("ClewNalysisClose");
        yield return Anim.WaitEnd(AnalyzeFoldAnimator);
        // The place under "Analyze" doubles as the index, since the readings were added in the
        // order of those children.
        if (chosen is not null)
            SelectAnalyzeIndex = chosen.Object.SiblingIndex;
        if (isCombiend)
        {
            Board.FirstCompositeFactor?.Owner.Settle(FactorStatu.ALREADY_COMBINED);
            Settle(FactorStatu.ALREADY_COMBINED);
        }
        else if (chosen is not null)
        {
            (ActualFactor, ActualStatu, IsPlaySelectAnim) = (chosen, FactorStatu.COMPOSITE, false);
            Play("MatClewsPress");
        }
        else
        {
            // PlaySelectAnim skips the opening animation when it finds NONE, and sets SELECTED
            // itself.
            ActualStatu = FactorStatu.NONE;
        }
        LetKeysCome(true);
        readings.ForEach(static reading => reading.Offer(false));
        // Unless the clue has been used up, the focus returns to it from the reading.
        if (ActualStatu != FactorStatu.ALREADY_COMBINED)
            Select();
    }

    protected override void PutBack()
    {
        base.PutBack();
        if (HasReadings)
            Act();
    }

    protected override void InitFactorByDataDefine()
    {
        base.InitFactorByDataDefine();
        var card = HasReadings ? Object.Need(DeductionLayout.CLEW_PATH_NAME).Children[0] : Object;
        (Icon, UncomposableIcon, NewTipIcon) = (card.Need<Image>("Icon/IconType"), card.Need<Image>("Icon/IconNot"), card.Need("Icon/New"));
        NewTipIcon.Active = false;
        if (!HasReadings)
            return;
        // The base took the first animator below the object, which here folds the list. The card's
        // own animator replaces it for the looks.
        AnalyzeFoldAnimator = VisionAnimator;
        VisionAnimator = card.GetBelow<Animator>(inactiveToo: true);
        AnalyzeFoldAnimator?.Play("ClewNalysisOne");
        // Zip stops at the shorter side: four ids over three places give three readings.
        foreach (var (id, place) in DataDefine.FactorList.Zip(Object.Need("Analyze").Children))
        {
            var reading = place.Add<Analyze>();
            // The clue and the row must be set before Settle, which may need the clue's record,
            // the ID and the icons.
            reading.BelongsClew = this;
            reading.DataDefine = DataConfigContainer.Tables.GetReasoningFactorByID(id)!;
            reading.Settle(ArchiveData!.UncomposableAnalyzes.Contains(id) ? FactorStatu.UNCOMPOSABLE : FactorStatu.UNSELECTED);
            readings.Add(reading);
        }
    }

    protected override FactorDetailInfo InitDetailInfo()
    {
        var detail = base.InitDetailInfo();
        detail.AnalyzeList.AddRange(DataDefine.FactorList.Select(static id => new FactorDetailInfo(DataConfigContainer.Tables.GetReasoningFactorByID(id)!)));
        if (detail.AnalyzeList is [_])
            detail.SelectedAnalyzeIndex = 0;
        return detail;
    }

    protected override void OnStatuUpdated()
    {
        switch (VisionStatu)
        {
            case FactorStatu.FRESH:
                NewTipIcon.Active = true;
                // Settle writes VisionStatu again, so this method runs once more inside itself and
                // plays the plain state. FRESH does not stay.
                Settle(FactorStatu.UNSELECTED);
                break;
            case FactorStatu.UNSELECTED:
                Play("MatClewsDef");
                break;
            case FactorStatu.SELECTED:
                Routines.Run(PlaySelectAnim(), this);
                break;
            case FactorStatu.COMPOSITE:
                Play(IsDeselect ? "MatClewsChoiceOK2" : "MatClewsChoiceOK");
                break;
            case FactorStatu.UNCOMPOSABLE:
                // The picture comes from the chosen reading, or from the clue's own card when none
                // is chosen.
                Icon.Sprite = (SelectedAnalyze?.UncomposableIcon ?? UncomposableIcon).Sprite;
                Play("MatClewsDef");
                break;
            case FactorStatu.ALREADY_COMBINED:
                SetIconAlph(UsedAlpha);
                Play("MatClewsLoop");
                break;
        }
    }

    protected override IEnumerator PlaySelectAnim()
    {
        yield return base.PlaySelectAnim();
        // Reached even when the base routine ends at once because IsPlaySelectAnim was off.
        NewTipIcon.Active = false;
    }

    private IEnumerator ShowAnalyzeList()
    {
        isUnfolding = true;
        AnalyzeFoldAnimator?.PlayFromStart("ClewNalysisOpen");
        yield return Anim.WaitEnd(AnalyzeFoldAnimator);
        readings.ForEach(static reading => reading.Offer(true));
        readings.FirstOrDefault()?.Select();
        isUnfolding = false;
        // From here the readings have the keys, until CloseAnalyzeList gives them back.
        LetKeysCome(false);
    }

    private void PlayAudio()
    {
        if (DataDefine is not { Type: FactorType.AudioClew, AudioID: not 0 and var sound })
            return;
        if (DataConfigContainer.Tables.GetAudioByID(sound) is not null)
            AudioManager.Instance?.PlaySound(sound);
        else
            Debugger.LogError($"Conversation ==> PlayAudio : Not find the audio resource by ID {sound}");
    }
}

/// <summary>One way to read a clue. It keeps no record: the clue remembers for it.</summary>
public sealed class Analyze : ClewCard
{
    [NotData]
    public Clew BelongsClew { get; set; } = null!;

    public Image UncomposableIcon { get; private set; } = null!;
    public Sprite? OriginalSprite { get; private set; }
    public override BaseFactor Owner => BelongsClew;

    /// <summary>
    /// The board writes the result to the piece that was joined. Passing it on puts it in the
    /// clue's record.
    /// </summary>
    public override int AnswerFactorID
    {
        get => BelongsClew.AnswerFactorID;
        set => BelongsClew.AnswerFactorID = value;
    }

    /// <summary>
    /// Complements the base rule, which stops other pieces from following the pointer while a
    /// reading has the focus.
    /// </summary>
    protected override bool FollowsPointer => Board.CurrentFocusFactor is Analyze;

    /// <summary>Its list is open.</summary>
    public void Offer(bool isOn) => LetKeysCome(isOn);

    public override bool OnClicked()
    {
        if (ActualStatu != FactorStatu.SELECTED)
            return false;
        // With a first piece already waiting, the list stays open while the board judges the pair.
        // Success closes it in OnCombinedSuccesss, and a refusal leaves it open for another try.
        if (Board.FirstCompositeFactor is null)
            Routines.Run(CloseAnalyzeTask(false, this), this);
        return true;
    }

    public void CloseAnalyze() => Routines.Run(CloseAnalyzeTask(false, null), this);

    public override void OnSelected()
    {
        base.OnSelected();
        ReasoningManager.Instance!.DetailView.ShowAnalyzeChoice(Object.SiblingIndex);
    }

    protected override void InitFactorByDataDefine()
    {
        base.InitFactorByDataDefine();
        var face = Object.Children[0];
        (Icon, UncomposableIcon) = (face.Need<Image>("Icon/IconType"), face.Need<Image>("Icon/IconNot"));
        // Kept before Settle can replace the icon, because the clue shows this picture once the
        // reading is chosen.
        OriginalSprite = Icon.Sprite;
        LetKeysCome(false);
    }

    protected override void ShowDetailInfo() => ReasoningManager.Instance!.DetailView.SetDetailData(BelongsClew.DetailInfo);

    protected override void OnCombinedSuccesss() => Routines.Run(CloseAnalyzeTask(true, this), this);

    protected override void OnStatuUpdated()
    {
        if (VisionStatu == FactorStatu.UNSELECTED)
            Play("MatClewsDef");
        if (VisionStatu != FactorStatu.UNCOMPOSABLE)
            return;
        Icon.Sprite = UncomposableIcon.Sprite;
        // The check keeps an id from being added twice when the status is restored from this same
        // record.
        var known = BelongsClew.ArchiveData!.UncomposableAnalyzes;
        if (!known.Contains(ID))
            known.Add(ID);
    }

    private IEnumerator CloseAnalyzeTask(bool isReasonOut, Analyze? chosen)
    {
        // With these off, the clue's next select routine ends at once and its deselect routine
        // skips ShowLastingStatu, which would replace the look that goes with the choice.
        if (chosen is not null)
            BelongsClew.IsPlaySelectAnim = BelongsClew.IsPlayDeselectAnim = false;
        Settle(FactorStatu.UNSELECTED);
        yield return BelongsClew.CloseAnalyzeList(isReasonOut, chosen);
        // The result comes up only after the list has folded and both owners are settled.
        if (isReasonOut)
            Board.OnFactorReasonOut();
    }
}
