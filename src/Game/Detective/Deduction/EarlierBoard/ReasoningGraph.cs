namespace Duskwharf.EarlierBoard;

/// <summary>One board: it places the pieces of its record at each opening, and reads the keys. How pieces combine has a file of its own.</summary>
public sealed partial class ReasoningGraph : Component
{
    /// <summary>Set by the manager, which also adds this component.</summary>
    [NotData]
    public ReasoningGraphDefine ConfigDataDefine = new();

    private readonly Dictionary<int, BaseFactor> AcquiredFactorDic = [];
    private DeductionLayout layout = null!;
    private Inference? CancelingInference;
    private bool IsFirstOpen = true;

    /// <summary>A right click has taken the selection away, which changes no status.</summary>
    [NotData]
    public bool IsLoseFocus { get; set; }

    [NotData]
    public BaseFactor? CurrentFocusFactor { get; set; }

    /// <summary>How much of the record has been placed since the board was opened.</summary>
    [NotData]
    public int AcquiredFactorCount { get; set; }

    /// <summary>The conclusion is complete. The board ends, and nothing can be taken back any more.</summary>
    public bool IsPassed { get; private set; }

    private static ReasoningDataModule Data => ReasoningDataModule.Instance;

    private static ReasoningGraphStruct Record => Data.CurrentGraphData!;

    public void Open()
    {
        Object.Active = true;
        LoadNewlyFactor();
    }

    /// <summary>The back key: it folds a list, cancels a choice, or leaves. An inference sees to its own, since the mouse can also take it back.</summary>
    public void OnBKeyDown()
    {
        if (CurrentFocusFactor is Analyze reading)
            reading.CloseAnalyze();
        else if (CurrentFocusFactor is Inference)
            return;
        else if (FirstCompositeFactor is not null)
            CancelFirstChoice(IsLoseFocus);
        else
            ReasoningManager.Instance!.CloseReasoningGraph();
    }

    public void CancelFirstChoice(bool takesSelectionBack)
    {
        var held = FirstCompositeFactor!.Owner;
        FirstCompositeFactor = null;
        if (held != CurrentFocusFactor)
        {
            // She points at another one.
            held.Settle(FactorStatu.UNSELECTED);
            return;
        }
        held.ActualStatu = FactorStatu.SELECTED;
        if (takesSelectionBack)
            held.Select();
        else
            held.VisionStatu = FactorStatu.SELECTED;
    }

    protected override void OnCreate()
    {
        layout = new(Object);
        Data.LoadUnderwayGraphArhiveData();
        foreach (var answer in Record.AcquiredAnswers)
            AcquiredAnswers[answer.AnswerID] = answer.Composites;
    }

    protected override void OnFrame()
    {
        // Each of these must be asked in every frame, or the plan would not notice the next press.
        var (isHeldDown, _, isLetGo) = (InputControl.GetCancelKeyDownInUI(), InputControl.GetCancelKeytMoveInUI(), InputControl.GetCancelKeyUpInUI());
        var isConfirmed = InputControl.ReadConfirmInUI();
        if (!InputControl.HasKeys(Object))
            return;
        if (isConfirmed)
            CurrentFocusFactor?.Act();
        if (isHeldDown && (CancelingInference = CurrentFocusFactor as Inference) is { IsPositive: true } held)
            held.BeginRevoke();
        if (isLetGo)
        {
            CancelingInference?.BreakRevoke();
            CancelingInference = null;
        }
        if (Mouse.Down(1))
            IsLoseFocus = CurrentFocusFactor is { IsDeselect: true };
        if (InputControl.GetChapterUIQuitKeyDown() || Mouse.Down(1))
            OnBKeyDown();
    }

    // A factor that the board does not know stops it, so the ones behind it wait until the content has been mended.
    private void LoadNewlyFactor()
    {
        var start = AcquiredFactorCount;
        if (start == 0)
            Record.LineList.ForEach(layout.ShowLine);
        for (; AcquiredFactorCount < Record.FactorList.Count; AcquiredFactorCount++)
        {
            var record = Record.FactorList[AcquiredFactorCount];
            if (DataConfigContainer.Tables.GetReasoningFactorByID(record.ID) is not { } row || layout.PlaceOf(ConfigDataDefine, record.ID) is not { } place)
                return;
            var status = (FactorStatu)record.Statu;
            var piece = Show(row, place, record);
            piece.Settle(status);
            if (row.Type == FactorType.NegativeInference && !IsFirstOpen)
                RecheckFactorStatu(row);
            if (piece.ActualStatu == FactorStatu.COMPOSITE)
                FirstCompositeFactor ??= piece.ActualFactor;
            if (AcquiredFactorCount == start || status == FactorStatu.SELECTED)
                piece.Select();
            EndIfComplete(piece);
        }
        IsFirstOpen = false;
    }

    private BaseFactor Show(ReasoningFactorDefine row, SceneObject place, ReasoningFactorStruct record)
    {
        if (AcquiredFactorDic.TryGetValue(row.ID, out var known))
        {
            known.ArchiveData = record;
            known.Object.Active = true;
        }
        else
        {
            BaseFactor made = ConfigDataDefine.ClewList.Contains(row.ID) ? place.Add<Clew>() : ConfigDataDefine.InferenceList.Contains(row.ID) ? place.Add<Inference>() : place.Add<Conclusion>();
            AcquiredFactorDic[row.ID] = known = made;
            known.ArchiveData = record;
            known.DataDefine = row;
            known.OnFactorAppear();
        }
        (known as Clew)?.SelectAnalyzeIndex = record.SelectIndex;
        if (known is Clew { SelectedAnalyze: { } reading })
            known.ActualFactor = reading;
        return known;
    }
}
