namespace Duskwharf;

/// <summary>A card held in the hand: its passages, and the keywords that they have given.</summary>
public sealed class ClueContentView : Component, IWhiteBoardGameInputHandler
{
    public required SceneObject CompleteTip;
    public required Template KeywordViewTemplate;

    /// <summary>Found keywords are shown below it.</summary>
    public required SceneObject KeywordViewBelongTransform;

    /// <summary>The passages.</summary>
    public required SceneObject ContentViewBelongTransform;

    private const float BetweenKeywords = 56;

    private List<ClueContentItemView> _ClueContentItems = [];
    private WhiteBoardFinishingClueGame game = null!;
    private BoardClueItemView _RelatedClueItemView = null!;
    private int _CurSelectedItemIndex = -1;

    public void Initialize(BoardClueItemView card, WhiteBoardFinishingClueGame host)
    {
        (game, _RelatedClueItemView, CompleteTip.Active) = (host, card, false);
        _ClueContentItems = ContentViewBelongTransform.AllBelow<ClueContentItemView>(inactiveToo: true);
        _ClueContentItems.ForEach(passage => passage.Initialize(host, this));
        Focus(0);
    }

    public void Open()
    {
        Object.Active = ContentViewBelongTransform.Active = true;
        game.ChangeInputHandler(this);
    }

    public void Close()
    {
        Object.Active = false;
        game.RecoverToLastInputHandler();
        _RelatedClueItemView.ClueStatus = BoardClueItemView.Status.Focus;
    }

    public void InputHandle()
    {
        var way = InputControl.ReadStepInGamePlaySystem();
        if (way != Vector2.Zero)
            Focus(_CurSelectedItemIndex + (way.X < 0 || way.Y > 0 ? -1 : 1));
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OpenPassage(_ClueContentItems[_CurSelectedItemIndex]);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
    }

    /// <summary>Its list stays away only while the passage is really shown.</summary>
    public void OpenPassage(ClueContentItemView passage)
    {
        if (game.IsLoseControl)
            return;
        Focus(_ClueContentItems.IndexOf(passage));
        ContentViewBelongTransform.Active = !passage.RelatedDetaiView.Open();
    }

    public void OnKeywordAcquired(int keyword, bool isRestoring)
    {
        if (!isRestoring && _RelatedClueItemView.ItemArchiveData.AcquiredKeywordList.Contains(keyword))
            return;
        var chip = Templates.Make(KeywordViewTemplate, KeywordViewBelongTransform);
        chip.Need<ClueKeywordView>().KeywordID = keyword;
        chip.Rect.AnchoredPosition = new(0, -chip.SiblingIndex * BetweenKeywords);
        if (isRestoring)
            _ClueContentItems.ForEach(passage => passage.RelatedDetaiView.MarkAsTaken(keyword));
        else
            _RelatedClueItemView.OnKeywordAcquired(keyword);
    }

    public void OnKeywordAllCollected() => CompleteTip.Active = true;

    private void Focus(int index)
    {
        _ClueContentItems.ElementAtOrDefault(_CurSelectedItemIndex)?.IsFocused = false;
        _CurSelectedItemIndex = _ClueContentItems.Wrap(index);
        _ClueContentItems[_CurSelectedItemIndex].IsFocused = true;
    }
}

/// <summary>A passage of a card.</summary>
public sealed class ClueContentItemView : Component, IPointerClick
{
    public required ClueDetailView RelatedDetaiView;
    public required SceneObject FocusTip;

    private ClueContentView content = null!;

    [NotData]
    public bool IsFocused
    {
        set => FocusTip.Active = value;
    }

    public void Initialize(WhiteBoardFinishingClueGame host, ClueContentView owner)
    {
        content = owner;
        RelatedDetaiView.Initialize(host, owner);
    }

    public void OnPointerClick(PointerInfo pointer) => content.OpenPassage(this);
}

/// <summary>The passage itself. Some of what it says is worth a keyword.</summary>
public sealed class ClueDetailView : Component, IWhiteBoardGameInputHandler
{
    /// <summary>The phrases may lie elsewhere in each language. Those of English also serve one that has none here, as its texts do.</summary>
    public List<MarkGroupConfig> AllMarkGroups = [];

    /// <summary>A text id for each mark, by its place among its siblings; 0 where there is nothing to find.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> KeywordIDList = [];

    private const float SameColumn = 0.1f;

    private WhiteBoardFinishingClueGame game = null!;
    private ClueContentView _BelongContentView = null!;
    private ClueMarkGroup? _MarkGroup;

    public void Initialize(WhiteBoardFinishingClueGame host, ClueContentView owner)
    {
        (game, _BelongContentView) = (host, owner);
        _MarkGroup = MarksOf(LocalizationManager.Instance.CurLanguage) ?? MarksOf(GameLanguage.English);
        _MarkGroup?.ClueMarks.ForEach(mark => mark.WhenClicked = Take);
    }

    /// <summary>Gives false where there are no marks.</summary>
    public bool Open()
    {
        if (_MarkGroup is null)
        {
            Debugger.LogError("没有找到当前游戏语言对应的线索标记组!");
            return false;
        }
        game.ChangeInputHandler(this);
        Object.Active = true;
        _MarkGroup.SelectMark ??= _MarkGroup.ClueMarks.FirstOrDefault();
        return true;
    }

    public void Close()
    {
        Object.Active = false;
        game.RecoverToLastInputHandler();
        _BelongContentView.ContentViewBelongTransform.Active = true;
    }

    public void MarkAsTaken(int keyword)
    {
        foreach (var mark in _MarkGroup?.ClueMarks.FindAll(mark => KeywordOf(mark) == keyword) ?? [])
            mark.IsKeywordGetted = true;
    }

    public void InputHandle()
    {
        if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
        else if (InputControl.ReadStepInGamePlaySystem() is var way && way != Vector2.Zero)
            _MarkGroup!.SelectMark = AutoNavigationHelper.InvokeNavigation(_MarkGroup.SelectMark, _MarkGroup.ClueMarks, way, SameColumn) ?? _MarkGroup.SelectMark;
        else if (InputControl.GetAKeyDownInGamePlaySystem() && _MarkGroup!.SelectMark is { } mark)
            Take(mark);
    }

    private ClueMarkGroup? MarksOf(GameLanguage language) => AllMarkGroups.Find(config => config.Language == language)?.MarkGroup;

    private int KeywordOf(ClueMark mark) => KeywordIDList.ElementAtOrDefault(mark.Object.SiblingIndex);

    private void Take(ClueMark mark)
    {
        if (game.IsLoseControl)
            return;
        _MarkGroup!.SelectMark = mark;
        if (mark.IsKeywordGetted)
            PuzzleSounds.Wrong();
        else if (KeywordOf(mark) is not 0 and var keyword)
        {
            mark.IsKeywordGetted = true;
            _BelongContentView.OnKeywordAcquired(keyword, isRestoring: false);
        }
        else
        {
            mark.Refuse();
        }
    }

    public sealed class MarkGroupConfig
    {
        public GameLanguage Language;
        public required ClueMarkGroup MarkGroup;
    }
}

public sealed class ClueMarkGroup : Component
{
    public List<ClueMark> ClueMarks => field ??= Object.AllBelow<ClueMark>(inactiveToo: true);

    [NotData]
    public ClueMark? SelectMark
    {
        get;
        set
        {
            field?.IsFocused = false;
            (field = value)?.IsFocused = true;
        }
    }
}

/// <summary>A phrase that may be worth something.</summary>
[NeedsStates("", "Wrong")]
public sealed class ClueMark : Component, IPointerClick
{
    public required SceneObject FocusTip, TakenTip;

    [NotData]
    public Action<ClueMark>? WhenClicked { get; set; }

    [NotData]
    public bool IsFocused
    {
        set => FocusTip.Active = value;
    }

    [NotData]
    public bool IsKeywordGetted
    {
        get;
        set => TakenTip.Active = field = value;
    }

    public void OnPointerClick(PointerInfo pointer) => WhenClicked?.Invoke(this);

    public void Refuse() => Object.Need<Animator>().PlayFromStart("Wrong");
}
