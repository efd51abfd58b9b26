namespace Duskwharf.ReasoningSystem;

/// <summary>
/// One board: it makes a piece for everything that its record holds, keeps the focus, reads the keys, and on closing saves and
/// tells the story. How pieces combine has a file of its own.
/// </summary>
public sealed partial class ReasoningGraph : Component, IPointerDrop<ReasoningFactor, ReasoningFactor>
{
    /// <summary>Set by the manager, which also adds this component.</summary>
    [NotData]
    public ReasoningGraphDefine ConfigDataDefine = new();

    private DeductionLayout layout = null!;
    private int AcquiredFactorCount;

    public ReasoningGraphStruct ArchiveData => _ReasoningDataModule.UnderwayGraphArchiveData!;

    /// <summary>The case is solved, and the board can only be left.</summary>
    [NotData]
    public bool IsFinalResultGetted
    {
        get;
        set
        {
            field = value;
            if (value)
                Manager.DetailView.PushSuccMessage();
            else
                Manager.DetailView.HideSuccMessage();
        }
    }

    /// <summary>The piece selected last.</summary>
    [NotData]
    public ReasoningFactor? FocusFactor { get; set; }

    /// <summary>The piece that holds the selection now.</summary>
    [NotData]
    public ReasoningFactor? LastFocusFactor { get; set; }

    [NotData]
    public Inference? RevokingInference { get; set; }

    /// <summary>Something lies over the board.</summary>
    [NotData]
    public bool IsLoseControl
    {
        get;
        set
        {
            field = value;
            foreach (var piece in AcquiredFactorCacheDic.Values)
                piece.NavigationOnOff(!value);
        }
    }

    /// <summary>A result is about to say something. Outside the board it would take her keys.</summary>
    public bool IsAboutToTell => AcquiredFactorCacheDic.Values.Any(static piece => piece is ResultCard { IsCelebrated: true });

    /// <summary>The focus has been given since the board was opened.</summary>
    [NotData]
    public bool IsOperationFocusSetted { get; set; }

    /// <summary>A piece that was taken back stays in it, inactive.</summary>
    private Dictionary<int, ReasoningFactor> AcquiredFactorCacheDic { get; } = [];

    private static ReasoningSystemManager Manager => ReasoningSystemManager.Instance!;

    private static DataModule _ReasoningDataModule => Manager.DataModule;

    public void Open()
    {
        Object.Active = true;
        LoadQueuedFactor();
    }

    /// <summary>Solved, it tells the story so once, and before it is saved: a solved board and an open case would puzzle whoever loads that.</summary>
    public void Close()
    {
        IsOperationFocusSetted = false;

        // After a load, the list of its clue is folded.
        ArchiveData.LastFocusID = FocusFactor?.Owner.ID ?? ArchiveData.LastFocusID;
        if (IsFinalResultGetted)
            PushSuccEvents();
        Manager.CloseGraph();
        Object.Active = false;
    }

    /// <summary>The back key: it folds a list, cancels a choice, or leaves.</summary>
    public void OnNegativeKeyDown()
    {
        if (FocusFactor is Analyze reading)
            reading.EphorClew.CloseAnalyzes(takesFocusBack: true);
        else if (FocusFactor is Inference)
            return;
        else if (BasicFactor is not null)
            CancelFirstChoice();
        else
            Manager.Leave();
    }

    public void CancelFirstChoice()
    {
        Manager.DetailView.HideReasoningTipText();
        var first = BasicFactor!;
        BasicFactor = null;
        if (first == FocusFactor)
            first.CurrentStatus = Status.Select;
        first.RestoreStatus = Status.Deselect;
        if (first != FocusFactor)
            first.CurrentStatus = Status.Deselect;
        if (FocusFactor is { IsDeselect: true })
            FocusFactor.Select();
    }

    /// <summary>Whoever goes on holding gets apart what the chosen result has joined.</summary>
    public void BeginToTakeBack()
    {
        if (!IsLoseControl && InputControl.HasKeys(Object) && FocusFactor is Inference held)
            (RevokingInference = held).BeginRevoke();
    }

    public void StopTakingBack()
    {
        RevokingInference?.BreakRevoke();
        RevokingInference = null;
    }

    protected override void OnCreate()
    {
        layout = new(Object);
        _ReasoningDataModule.LoadUnderwayGraphArhiveData();
        _AppearedLineList.ForEach(layout.ShowLine);
        foreach (var answer in ArchiveData.AcquiredAnswers)
            AcquiredResultsDic[answer.AnswerID] = answer.Composites;
    }

    protected override void OnFrame()
    {
        // Each of these must be asked in every frame, or the plan would not notice the next press.
        var (isHeldDown, _, isLetGo) = (InputControl.GetCancelKeyDownInUI(), InputControl.GetCancelKeytMoveInUI(), InputControl.GetCancelKeyUpInUI());
        var isConfirmed = InputControl.ReadConfirmInUI();
        if (IsLoseControl || !InputControl.HasKeys(Object))
            return;
        if (isConfirmed)
            FocusFactor?.Act();
        if (isHeldDown)
            BeginToTakeBack();
        if (isLetGo)
            StopTakingBack();
        if (InputControl.GetChapterUIQuitKeyDown() || Mouse.Down(1))
            OnNegativeKeyDown();
    }

    protected override void OnDeactivate()
    {
        _ToBeRevokeLineList.ForEach(layout.HideLine);
        _ToBeRevokeLineList.Clear();
    }

    private void PushSuccEvents()
    {
        if (ArchiveData.IsAlreadyPassed)
            return;
        ArchiveData.IsAlreadyPassed = true;
        ConfigDataDefine.SuccEventIds.ForEach(NewEventListener.Push);
    }

    // A factor that the board does not know stops it, so the ones behind it wait until the content has been mended.
    private void LoadQueuedFactor()
    {
        var isFirstLoad = AcquiredFactorCount == 0;
        if (isFirstLoad)
            IsFinalResultGetted = false;
        for (; AcquiredFactorCount < ArchiveData.FactorList.Count; AcquiredFactorCount++)
        {
            var record = ArchiveData.FactorList[AcquiredFactorCount];
            if (DataConfigContainer.Tables.GetReasoningFactorByID(record.ID) is not { } row || layout.PlaceOf(ConfigDataDefine, record.ID) is not { } place)
                return;
            if (AcquiredFactorCacheDic.TryGetValue(record.ID, out var piece))
                ArchiveData.FactorList[AcquiredFactorCount] = piece.ArchiveData!;
            else
                piece = Make(row, place, record);

            // Saved before its threads had gone, they and what they hold are still there.
            if (row.Type == GameDef.FactorType.NegativeInference && (!isFirstLoad || row.LineAnimName.Exists(_AppearedLineList.Contains)))
                Routines.Run(RecheckNegativeComposites(row), this);
            if (piece is Conclusion { IsIncomplete: false })
                IsFinalResultGetted = true;
            piece.OnFactorAppear();
        }
        if (!IsOperationFocusSetted)
            SelectTopClew();
        IsOperationFocusSetted = true;
    }

    private ReasoningFactor Make(ReasoningFactorDefine row, SceneObject place, ReasoningFactorStruct record)
    {
        ReasoningFactor piece = row.Type switch
        {
            < GameDef.FactorType.NegativeInference => place.Add<Clew>(),
            GameDef.FactorType.Conlustion => place.Add<Conclusion>(),
            _ => place.Add<Inference>(),
        };
        AcquiredFactorCacheDic[record.ID] = piece;
        piece.Initialize(this, row, record);
        return piece;
    }

    private void SelectTopClew() =>
        ConfigDataDefine.ClewList.Select(AcquiredFactorCacheDic.GetValueOrDefault).FirstOrDefault(static piece => piece is not null)?.Select();
}
