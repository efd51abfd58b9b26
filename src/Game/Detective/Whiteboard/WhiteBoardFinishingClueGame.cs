namespace Duskwharf;

/// <summary>
/// Cards that are read for keywords, and then joined by them: the same word on two cards draws a line. What has been found and
/// drawn is saved at once.
/// </summary>
public sealed class WhiteBoardFinishingClueGame : BaseLittleGame, IPointerDrop<ClueKeywordView, BoardClueItemView>, IHolder
{
    /// <summary>Holds the lines. The save names each by its place there.</summary>
    public required SceneObject ClueLigatureTransform;

    public required InquirySystemTip Tips;
    public List<ClueLigature> ClueLigatureConfig = [];

    private const int NothingToJoinTip = 12006365, NothingFoundTip = 12006366;
    private const float SameColumn = 0.1f;

    private readonly List<BoardClueItemView> _ClueItemList = [];
    private WhiteBoardClueGameData _ArchiveData = new();
    private BoardClueItemView? selected, target;

    public enum ViewType
    {
        /// <summary>Cards are read.</summary>
        Normal,

        /// <summary>Their keywords are joined.</summary>
        ClueArrangement,
    }

    [NotData]
    public ViewType CurViewType
    {
        get;
        private set
        {
            field = value;
            _ClueItemList.ForEach(card => card.KeywordListLayout.Object.Active = value == ViewType.ClueArrangement);
        }
    }

    /// <summary>Each move is kept at once.</summary>
    public override bool AsksBeforeLeaving => false;

    /// <summary>The keyword that looks for its like.</summary>
    public ClueKeywordView? TryRepairdKeywordView { get; private set; }

    [NotData]
    public BoardClueItemView? _SelectClueItem
    {
        get => selected;
        set => Focus(ref selected, value);
    }

    /// <summary>The card that a pending keyword would be joined to.</summary>
    [NotData]
    public BoardClueItemView? _RepairTargetClueItem
    {
        get => target;
        set => Focus(ref target, value);
    }

    /// <summary>With the pointer: joins the pending keyword to it, or reads it, whether the words are shown or not.</summary>
    public void OnCardClicked(BoardClueItemView card)
    {
        if (IsLoseControl)
            return;
        if (TryRepairdKeywordView is { } keyword)
        {
            _RepairTargetClueItem = card;
            TryLink(keyword);
            return;
        }
        Choose(card);
        card.ClueStatus = BoardClueItemView.Status.Selected;
    }

    /// <summary>With the pointer: takes it up.</summary>
    public void OnKeywordClicked(BoardClueItemView card, ClueKeywordView keyword)
    {
        if (IsLoseControl)
            return;

        // The one in hand is put down, and another of its card taken in its place.
        var held = TryRepairdKeywordView;
        if (card == _SelectClueItem && LetGo() && held == keyword)
            return;
        if (TryRepairdKeywordView is not null || keyword.IsRepaird)
        {
            OnCardClicked(card);
            return;
        }
        Choose(card);
        card.ClueStatus = BoardClueItemView.Status.Finishing;
        card.PointAt(keyword);
        BeginLink(keyword);

        // The mouse says itself where it goes. A ring on another card would look like a hint.
        if (Mouse.IsInHand)
            _RepairTargetClueItem = null;
    }

    public void OnPointerDrop(ClueKeywordView keyword, BoardClueItemView card)
    {
        if (IsLoseControl)
            return;
        LetGo();
        Pointers.Send(keyword.Object, UiEvent.PointerClick);
        Pointers.Send(card.Object, UiEvent.PointerClick);
    }

    public bool TakesBy(SceneObject click) => click.GetAbove<BoardClueItemView>() is not null;

    public bool LetGo()
    {
        if (TryRepairdKeywordView is not { } keyword)
            return false;
        keyword.ViewStatus = ClueKeywordView.Status.Normal;
        (TryRepairdKeywordView, _RepairTargetClueItem) = (null, null);
        _SelectClueItem!.LeaveKeywords();
        _SelectClueItem.ClueStatus = BoardClueItemView.Status.Focus;
        return true;
    }

    /// <summary>The keyword looks for its like on another card.</summary>
    public void BeginLink(ClueKeywordView keyword)
    {
        (TryRepairdKeywordView = keyword).ViewStatus = ClueKeywordView.Status.Selected;
        _RepairTargetClueItem = _ClueItemList[(_ClueItemList.IndexOf(_SelectClueItem!) + 1) % _ClueItemList.Count];
    }

    protected override void GameInitialize()
    {
        foreach (var card in Object.AllBelow<BoardClueItemView>(inactiveToo: true))
        {
            card.Object.Active = card.KeywordCount > 0;
            if (card.KeywordCount < 1)
                continue;
            card.Initialize(this);
            _ClueItemList.Add(card);
        }
        LoadArchiveData();
        CurViewType = ViewType.Normal;
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, ChangeOver);
    }

    protected override void OnGameStarted()
    {
        _SelectClueItem = _ClueItemList[0];

        // A board that was drawn to its end before is done, once she has seen it.
        if (IsGameComplete())
            Solve();
    }

    protected override void GameInputHandle()
    {
        if (_SelectClueItem is not { } card)
            return;
        if (TryRepairdKeywordView is null && card.IsChoosing)
        {
            card.InputHandle();
            return;
        }
        if (InputControl.ReadStepInGamePlaySystem() is var way && way != Vector2.Zero && AutoNavigationHelper.InvokeNavigation(_RepairTargetClueItem ?? card, _ClueItemList, way, SameColumn) is { } next)
        {
            if (TryRepairdKeywordView is null)
                _SelectClueItem = next;
            else
                _RepairTargetClueItem = next;
        }
        else if (InputControl.GetAKeyDownInGamePlaySystem())
        {
            Use(card);
        }
        else if (InputControl.GetTurnOverGearSystemKeyDownInGamePlaySystem())
        {
            ChangeOver();
        }
    }

    // What is in hand is put down first.
    protected override void OnBKeyDown()
    {
        if (LetGo())
            return;
        if (_SelectClueItem is { IsChoosing: true } card)
            card.LeaveKeywords();
        else
            base.OnBKeyDown();
    }

    protected override void OnGameReset() { }

    private static void Focus(ref BoardClueItemView? held, BoardClueItemView? card)
    {
        if (held == card)
            return;
        held?.ClueStatus = BoardClueItemView.Status.Normal;
        (held = card)?.ClueStatus = BoardClueItemView.Status.Focus;
    }

    private void Use(BoardClueItemView card)
    {
        if (TryRepairdKeywordView is { } keyword)
            TryLink(keyword);
        else
            card.ClueStatus = CurViewType == ViewType.ClueArrangement && card.HasFreeKeyword ? BoardClueItemView.Status.Finishing : BoardClueItemView.Status.Selected;
    }

    private void Choose(BoardClueItemView card)
    {
        _SelectClueItem?.LeaveKeywords();
        _SelectClueItem = card;
    }

    private void ChangeOver()
    {
        if (!LetGo())
            ShowOrHideWords();
    }

    private void ShowOrHideWords()
    {
        if (_ClueItemList.TrueForAll(static card => card.KeywordListLayout.AcquiredKeywordList is []))
        {
            Tips.Show(NothingFoundTip);
            return;
        }
        PuzzleSounds.Press();
        _SelectClueItem?.LeaveKeywords();
        CurViewType = 1 - CurViewType;
    }

    // A card cannot be joined to itself. On success whoever plays by keys goes on with the keywords of the same card.
    private void TryLink(ClueKeywordView keyword)
    {
        var (from, to) = (_SelectClueItem!, _RepairTargetClueItem ?? _SelectClueItem!);
        if (from == to || !to.TryRepaird(keyword.KeywordID))
        {
            to.Refuse();
            Tips.Show(NothingToJoinTip);
            return;
        }
        (keyword.IsRepaird, keyword.ViewStatus) = (true, ClueKeywordView.Status.Normal);
        if (ClueLigatureConfig.Find(line => line.KeywordID == keyword.KeywordID && line.ConjointClueItems.Contains(from) && line.ConjointClueItems.Contains(to)) is { } drawn)
        {
            _ArchiveData.CompletedLineList.Add(drawn.Ligature.SiblingIndex);
            drawn.Ligature.Active = true;
        }
        (TryRepairdKeywordView, _RepairTargetClueItem) = (null, null);
        if (Mouse.IsInHand)
            from.LeaveKeywords();
        else
            from.OfferNextKeyword();
        if (IsGameComplete())
            Solve();
    }

    private bool IsGameComplete() => ClueLigatureConfig.TrueForAll(static line => line.Ligature.Active);

    private void LoadArchiveData()
    {
        var all = PlayerSys.Instance.Archive!.WhiteBoardClueGameData ??= new();
        if (all.GameList.Find(game => game.GameID == Config.ID) is { } known)
            _ArchiveData = known;
        else
            all.GameList.Add(_ArchiveData = new() { GameID = Config.ID });
        foreach (var card in _ClueItemList)
        {
            var place = card.Object.SiblingIndex;
            if (_ArchiveData.ClueItemList.Find(record => record.ItemID == place) is not { } record)
                _ArchiveData.ClueItemList.Add(record = new() { ItemID = place });
            card.Restore(record);
        }
        foreach (var line in ClueLigatureConfig.Where(line => _ArchiveData.CompletedLineList.Contains(line.Ligature.SiblingIndex)))
        {
            line.Ligature.Active = true;
            line.ConjointClueItems.ForEach(card => card.TryRepaird(line.KeywordID));
        }
    }

    /// <summary>A line, the keyword that draws it, and the cards that it joins.</summary>
    public sealed class ClueLigature
    {
        [RefersTo<LocalizationDefineDefine>] public int KeywordID;
        public required SceneObject Ligature;
        public List<BoardClueItemView> ConjointClueItems = [];
    }
}
