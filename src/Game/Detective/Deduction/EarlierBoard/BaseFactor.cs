namespace Duskwharf.EarlierBoard;

/// <summary>
/// The base of every piece. It keeps a lasting status, which is saved, beside the one that is shown, and plays its looks as
/// routines that may overtake each other: two flags tell which of them still counts.
/// </summary>
public abstract class BaseFactor : DeductionPiece
{
    private const float FadeSeconds = 0.5f;

    private FactorDetailInfo? _DetailInfo;

    [NotData]
    public FactorStatu VisionStatu
    {
        get;
        set
        {
            field = value;
            OnStatuUpdated();
        }
    }

    [NotData]
    public FactorStatu ActualStatu
    {
        get;
        set
        {
            field = value;
            ArchiveData?.Statu = (int)value;
        }
    }

    /// <summary>Writing it makes the piece ready, and shows it.</summary>
    [NotData]
    public ReasoningFactorDefine DataDefine
    {
        get;
        set
        {
            field = value;
            (Look, ActualFactor) = (Look.None, this);
            InitFactorByDataDefine();
            Object.Active = true;
        }
    } = new();

    /// <summary>The piece that takes part in combinations in its place.</summary>
    [NotData]
    public BaseFactor ActualFactor { get; set; } = null!;

    /// <summary>The result that it was joined into.</summary>
    [NotData]
    public virtual int AnswerFactorID
    {
        get => ArchiveData?.AnswerID ?? 0;
        set => ArchiveData?.AnswerID = value;
    }

    /// <summary>Whether the next routine of that kind has an effect.</summary>
    [NotData]
    public bool IsPlaySelectAnim { get; set; } = true;

    /// <inheritdoc cref="IsPlaySelectAnim"/>
    [NotData]
    public bool IsPlayDeselectAnim { get; set; } = true;

    public int ID => DataDefine.ID;
    public Image Icon { get; protected set; } = null!;
    public Animator? VisionAnimator { get; protected set; }

    /// <summary>A reading's clue; else itself.</summary>
    public virtual BaseFactor Owner => this;

    public FactorDetailInfo DetailInfo => _DetailInfo ??= InitDetailInfo();

    public bool IsIncompelete => Board.AcquiredAnswers.TryGetValue(ID, out var joined) && joined.Count < DataDefine.FactorList.Count;

    protected override bool IsHeld => Board.FirstCompositeFactor?.Owner == this;

    protected override bool FollowsPointer => Board is { IsPassed: false, CurrentFocusFactor: not Analyze };

    protected abstract string _SelectAnimName { get; }
    protected abstract string _SelectLoopAnimName { get; }
    protected abstract string _DeselectAnimName { get; }
    protected abstract string _UncomposableAnimName { get; }

    protected static ReasoningGraph Board => ReasoningManager.Instance!.CurrentReasoningGraph!;

    /// <summary>Its event comes once for each board.</summary>
    public void OnFactorAppear()
    {
        var told = ReasoningDataModule.Instance.CurrentGraphData!.ExecuteEvents;
        if (DataDefine.EventID == 0 || told.Contains(ID))
            return;
        told.Add(ID);
        NewEventListener.Push(DataDefine.EventID);
    }

    public void Settle(FactorStatu statu) => (ActualStatu, VisionStatu) = (statu, statu);

    /// <summary>A first or second choice again, as if nothing had been made of it.</summary>
    public void Free()
    {
        Settle(FactorStatu.UNSELECTED);
        SetIconAlph(1);
        IsPlaySelectAnim = IsPlayDeselectAnim = true;
    }

    public void SetIconAlph(float alpha) => Icon.FadeTint(Color.White with { A = alpha }, FadeSeconds);

    /// <summary>Whether a press on it goes on to the combination.</summary>
    public abstract bool OnClicked();

    public override void Act()
    {
        if (OnClicked())
            Board.OnFactorClicked();
    }

    public override void OnSelected()
    {
        base.OnSelected();
        Board.CurrentFocusFactor = this;
        Routines.Run(PlaySelectAnim(), this);
        if (ActualStatu <= FactorStatu.UNSELECTED)
            ActualStatu = FactorStatu.SELECTED;
        ShowDetailInfo();
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        Routines.Run(PlayDeselecteAnim(), this);
    }

    /// <summary>The answer to a second choice.</summary>
    public void TryCombinedCallBack(bool isSuccess)
    {
        if (isSuccess)
        {
            OnCombinedSuccesss();
            return;
        }

        // A wrong guess is part of play, and nothing for the error log.
        Debugger.Log("这两个推理元素不能进行组合");
        ReasoningManager.Instance!.DetailView.SayTheyNeverMet();
        Refuse();
        if (ActualStatu <= FactorStatu.UNSELECTED)
            ActualStatu = FactorStatu.SELECTED;
    }

    protected override void PutBack() => Board.CancelFirstChoice(takesSelectionBack: true);

    protected virtual void InitFactorByDataDefine() => VisionAnimator = Object.GetBelow<Animator>(inactiveToo: true);

    protected virtual FactorDetailInfo InitDetailInfo() => new(DataDefine);

    protected virtual void ShowDetailInfo() => ReasoningManager.Instance!.DetailView.SetDetailData(DetailInfo);

    protected abstract void OnStatuUpdated();

    protected virtual void OnCombinedSuccesss()
    {
        Board.FirstCompositeFactor?.Owner.Settle(FactorStatu.ALREADY_COMBINED);
        Settle(FactorStatu.ALREADY_COMBINED);
        Board.OnFactorReasonOut();
    }

    protected void Refuse() => Routines.Run(PlayUncomposableAnim(), this);

    protected void Play(string state)
    {
        if (state != "")
            VisionAnimator?.PlayFromStart(state);
    }

    protected virtual IEnumerator PlaySelectAnim()
    {
        if (!IsPlaySelectAnim)
        {
            IsPlaySelectAnim = true;
            yield break;
        }
        if (ActualStatu == FactorStatu.NONE)
        {
            ActualStatu = FactorStatu.SELECTED;
        }
        else
        {
            Play(_SelectAnimName);
            yield return Anim.WaitEnd(VisionAnimator);
        }
        if (!IsDeselect && ActualStatu != FactorStatu.COMPOSITE)
            Play(_SelectLoopAnimName);
    }

    private IEnumerator PlayDeselecteAnim()
    {
        Play(_DeselectAnimName);
        do
            yield return null;
        while (!Board.IsLoseFocus && VisionAnimator is { PlayedOut: false });
        if (!Board.IsLoseFocus && IsPlayDeselectAnim)
            ShowLastingStatu();
        else if (!Board.IsLoseFocus)
            IsPlayDeselectAnim = IsPlaySelectAnim = true;
        Board.IsLoseFocus = false;
    }

    private void ShowLastingStatu()
    {
        if (ActualStatu == FactorStatu.SELECTED)
            ActualStatu = FactorStatu.UNSELECTED;
        if (!IsDeselect)
        {
            // It was selected again meanwhile.
            if (ActualStatu <= FactorStatu.UNSELECTED)
                ActualStatu = FactorStatu.SELECTED;
            Board.CurrentFocusFactor = this;
            Play(_SelectLoopAnimName);
        }
        VisionStatu = ActualStatu;
    }

    private IEnumerator PlayUncomposableAnim()
    {
        if (_UncomposableAnimName != "")
            Owner.VisionAnimator?.PlayFromStart(_UncomposableAnimName);
        yield return Anim.WaitEnd(Owner.VisionAnimator);
        if (Board.CurrentFocusFactor == this || Board.CurrentFocusFactor == Owner)
            Play(_SelectLoopAnimName);
    }
}

/// <summary>What the panel says of a piece.</summary>
public sealed class FactorDetailInfo(ReasoningFactorDefine row)
{
    // Both boards and the investigations show the same ones.

    public string Title => LocalizationManager.Instance.GetCurLocal(row.Title);
    public string Description => LocalizationManager.Instance.GetCurLocal(row.Description);
    public Sprite? ImageIcon { get; } = row.Image == "" ? null : Resources.Load<Sprite>(DeductionLayout.Pictures + row.Image);
    public int SelectedAnalyzeIndex { get; set; } = DeductionRecords.None;

    /// <summary>Of a clue.</summary>
    public List<FactorDetailInfo> AnalyzeList { get; } = [];
}
