namespace Duskwharf;

/// <summary>Something on a picture that the focus can stand on.</summary>
public abstract class InquirySystemWidget : Component
{
    [NotData]
    public abstract bool IsSelected { get; set; }
}

/// <summary>One picture with its clues: what has been found in it, how far that is, and what it gives in the end.</summary>
[Needs("Content")]
[NeedsStates("", "CorpseEffMaskClose")]
public sealed class InquiryGameView : Component
{
    private const float BarSpeed = 0.3f;

    private Debt? done, reward;
    private int CombinationFragmentNum;

    public enum InputMode
    {
        /// <summary>The lens is used.</summary>
        Investigating,

        /// <summary>The focus goes from clue to clue.</summary>
        FittingClew,
    }

    [NotData]
    public CorpseInquiryDefine? ConfigDataDefine { get; set; }

    public int? ConfigID => ConfigDataDefine?.ID;

    /// <summary>None before it has been opened for the first time.</summary>
    [NotData]
    public InquiryGameStruct? ArchiveData
    {
        get => field ??= InquiryArhiveModual.GetArchiveByID(ConfigID ?? 0);
        private set;
    }

    public string ContentTag { get; } = "Content";

    /// <summary>The pages.</summary>
    public IReadOnlyList<SceneObject> ResearchContentList => Object.Need(ContentTag).Children;

    public int CurResearchContentIndex => ArchiveData?.CurGraphicIndex ?? 0;

    /// <summary>The areas under the lens, the latest first.</summary>
    public List<ClewAreaTrigger> CanInvestigateList { get; } = [];

    /// <inheritdoc cref="CanInvestigateList"/>
    public List<ValidDetectAreaTrigger> DetectabletList { get; } = [];

    /// <summary>What the focus can go to, in the order in which it came.</summary>
    public List<InquirySystemWidget> AcquiredInquiryResults { get; } = [];

    /// <summary>The whole clues that have been found.</summary>
    public List<InquiryResult> CompleteResult { get; } = [];

    public int AcquireResultCount { get; private set; }

    /// <summary>From 0 to 1. The bar follows it.</summary>
    [NotData]
    public float CurProgress { get; set; }

    [NotData]
    public InquirySystemWidget? CurFocusUIWidget
    {
        get;
        set => Highlight.Move(ref field, value, static (widget, isLit) => widget.IsSelected = isLit);
    }

    [NotData]
    public InputMode CurInputMode
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == InputMode.FittingClew)
            {
                Manager.GameCursor.Status = InquiryGameCursor.CursorStatus.Original;
                return;
            }
            CurFocusUIWidget = null;
            Manager.GameCursor.RecoverLastStatus(isRecoverByPos: true);
        }
    }

    /// <summary>From the end of the search until its clues have come together.</summary>
    public bool IsCombining { get; private set; }

    public int ClewCount => ConfigDataDefine?.ClewCount ?? 0;

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    public void Open()
    {
        (CurInputMode, Object.Active) = (InputMode.Investigating, true);
        var isFirstTime = ArchiveData is null;
        if (isFirstTime)
            InquiryArhiveModual.SaveArchive(ArchiveData = new() { Id = ConfigDataDefine!.ID });
        ShowPage(CurResearchContentIndex);

        // The last picture may have been left while the button that ends it stood in the icon's place.
        Manager.PatternIcon.Object.Active = true;
        Manager.PatternIcon.OnPatternUpdate(InquiryPattern.Normal);
        Manager.ImageProgressBar.Fill = CurProgress;
        ShowProgressPoints();
        OweReward();
        if (ArchiveData is { IsPassed: false } && ArchiveData.ClewCount == ClewCount)
            OfferCombination();
        if (!isFirstTime)
            return;
        if (ConfigDataDefine!.StartConversationId != 0)
            Manager.ShowDialog(ConfigDataDefine.StartConversationId);
        else if (InquiryArhiveModual.IsFirstEver(ArchiveData))
            Manager.ShowTipView();
    }

    public void PlayCloseAnim() => Object.Get<Animator>()?.Play("CorpseEffMaskClose");

    /// <summary>The first time after it has been passed, it gives its reward.</summary>
    public void Close()
    {
        Object.Active = false;
        done?.Pay();
        reward?.Pay();
    }

    /// <param name="isLoadArchive">It was found before the picture was made.</param>
    public void OnResultAcquire(InquiryResult result, bool isLoadArchive)
    {
        if (result.ResultType == InquiryResult.Type.Complete)
        {
            CompleteResult.Add(result);
            AcquireResultCount++;
            ArchiveData!.ClewCount = Math.Max(ArchiveData.ClewCount, AcquireResultCount);
            ShowProgressPoints();
            if (AcquireResultCount == ClewCount && !ArchiveData.IsPassed)
            {
                Manager.AudioCombinationBtnShow?.Play();
                OfferCombination();
            }
        }
        if (isLoadArchive)
            Manager.ImageProgressBar.Fill = CurProgress += result.Weight;
    }

    public void OnInvestigateCompleted()
    {
        if (ArchiveData is { IsPassed: false })
            Routines.Run(Complete(), this);
    }

    /// <summary>One of the clues has reached the middle of the screen.</summary>
    public void OnGearFragmentCombination()
    {
        if (++CombinationFragmentNum != CompleteResult.Count)
            return;
        IsCombining = Manager.IsLoseControl = false;
        Manager.PatternIcon.Object.Active = true;
        done?.Pay();
        Manager.EndWhenAllIsSaid();
    }

    public void CheckNextGraphic() => SwitchGraphic(1);

    public void CheckLastGraphic() => SwitchGraphic(-1);

    /// <summary>From the lens to the clues that have been found, and back.</summary>
    public void SwitchType()
    {
        var cursor = Manager.GameCursor;
        if (CurInputMode == InputMode.FittingClew)
        {
            CurInputMode = InputMode.Investigating;
        }
        else if (cursor.Status == InquiryGameCursor.CursorStatus.FinishingClew)
        {
            cursor.Object.LocalPosition = Vector3.Zero;
            CurFocusUIWidget = null;
        }
        else if (cursor.Status == InquiryGameCursor.CursorStatus.Inquiry && AcquiredInquiryResults is [.., var latest])
        {
            CurInputMode = InputMode.FittingClew;
            cursor.MousePostionOnTypeSwith = Mouse.Position;
            CurFocusUIWidget = latest;
        }
    }

    protected override void OnStartup() => CheckKeys();

    protected override void OnFrame()
    {
        var bar = Manager.ImageProgressBar;
        if (bar.Fill < CurProgress)
            bar.Fill = Math.Min(CurProgress, bar.Fill + BarSpeed * Clock.Step);
        if (Manager.IsLoseControl)
            return;
        if (Manager.IsPlayable && InputControl.GetYKeyDownInGamePlaySystem() && Manager.CombinationButton.Object.Active)
            Manager.CombinationButton.Press();
        if (CurInputMode == InputMode.FittingClew && InputControl.ReadStepInGamePlaySystem() is var way && way != Vector2.Zero && InquiryNavigation.Towards(CurFocusUIWidget, AcquiredInquiryResults, way) is { } next)
            CurFocusUIWidget = next;
    }

    private static void OfferCombination()
    {
        (Manager.CombinationButton.Object.Active, Manager.PatternIcon.Object.Active) = (true, false);
        PointerSteering.LeadTo(Manager.CombinationButton.Object);
    }

    private IEnumerator Complete()
    {
        const float unfocusSeconds = 0.25f;
        IsCombining = Manager.IsLoseControl = true;
        if (CompleteResult.Find(result => result.ViewStatus == InquiryResult.Status.OnFoucs) is { } focused)
        {
            focused.ViewStatus = InquiryResult.Status.UnFocus;
            yield return Wait.Seconds(unfocusSeconds);
        }
        CombinationFragmentNum = 0;
        CompleteResult.ToList().ForEach(result => result.StartFinalCompound());
        ArchiveData!.IsPassed = true;
        done = EventTreeManager.Instance.Owe([ConfigDataDefine!.InquiryDoneEventId]);
        OweReward();
        Manager.ShowDialog(ConfigDataDefine.PassConversationId);
    }

    private void OweReward()
    {
        if (ArchiveData is not { IsPassed: true, IsSuccEventsPushed: false } record)
            return;
        record.IsSuccEventsPushed = true;
        reward = EventTreeManager.Instance.Owe(ConfigDataDefine!.SuccEventIds);
    }

    private void SwitchGraphic(int step)
    {
        CanInvestigateList.Clear();
        var count = ResearchContentList.Count;
        ShowPage(ArchiveData!.CurGraphicIndex = (CurResearchContentIndex + step + count) % count);
    }

    private void ShowPage(int shown)
    {
        foreach (var (index, page) in ResearchContentList.Index())
            page.Active = index == shown;
    }

    private void ShowProgressPoints()
    {
        foreach (var (index, point) in Manager.ProgressPoints.Index())
        {
            point.Object.Active = index < ClewCount;
            point.ShowCompleted(index < AcquireResultCount);
            Vector2 endOfItsShare = new((index + 1f) / ClewCount, 0);
            point.Object.Rect.Anchors = new(endOfItsShare, endOfItsShare);
        }
    }

    // The save tells the clues apart by their places alone, and 1, 23 reads like 12, 3.
    private void CheckKeys()
    {
        foreach (var same in Object.AllBelow<InquiryResult>(inactiveToo: true).GroupBy(result => result.ID).Where(same => same.Count() > 1))
            Debugger.LogError($"{Object.Name}: the save cannot tell these clues apart, all are \"{same.Key}\": {string.Join(", ", same.Select(result => result.Object.Name))}");
    }
}
