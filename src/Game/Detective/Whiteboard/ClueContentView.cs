namespace Duskwharf;

/// <summary>A card held in the hand: its passages, and the keywords that they have given.</summary>
public sealed class ClueContentView : Component
{
    public required SceneObject CompleteTip;
    public required Template KeywordViewTemplate;

    /// <summary>Found keywords are shown below it.</summary>
    public required SceneObject KeywordViewBelongTransform;

    /// <summary>The passages.</summary>
    public required SceneObject ContentViewBelongTransform;

    private const float BetweenKeywords = 56;

    private List<ClueContentItemView> _ClueContentItems = [];
    private BoardClueItemView _RelatedClueItemView = null!;

    public void Initialize(BoardClueItemView card)
    {
        (_RelatedClueItemView, CompleteTip.Active) = (card, false);
        _ClueContentItems = ContentViewBelongTransform.AllBelow<ClueContentItemView>(inactiveToo: true);
        _ClueContentItems.ForEach(passage => passage.Initialize(this));
        Object.Need<Page>().OnBack = Close;
    }

    public void Open() => Object.Active = ContentViewBelongTransform.Active = true;

    /// <summary>Its list stays away only while the passage is really shown.</summary>
    public void OpenPassage(ClueContentItemView passage)
    {
        if (InputControl.IsOnTop(Object))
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

    private void Close()
    {
        Object.Active = false;
        _RelatedClueItemView.ClueStatus = BoardClueItemView.Status.Focus;
    }
}

/// <summary>A passage of a card.</summary>
public sealed class ClueContentItemView : Component, IPointerClick
{
    public required ClueDetailView RelatedDetaiView;

    private ClueContentView content = null!;

    public void Initialize(ClueContentView owner)
    {
        content = owner;
        RelatedDetaiView.Initialize(owner);
    }

    public void OnPointerClick(PointerInfo pointer) => content.OpenPassage(this);
}

/// <summary>The passage itself. Some of what it says is worth a keyword.</summary>
public sealed class ClueDetailView : Component
{
    /// <summary>The phrases may lie elsewhere in each language. Those of English also serve one that has none here, as its texts do.</summary>
    public List<MarkGroupConfig> AllMarkGroups = [];

    /// <summary>A text id for each mark, by its place among its siblings; 0 where there is nothing to find.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> KeywordIDList = [];

    private ClueContentView _BelongContentView = null!;
    private ClueMarkGroup? _MarkGroup;

    public void Initialize(ClueContentView owner)
    {
        _BelongContentView = owner;
        _MarkGroup = MarksOf(LocalizationManager.Instance.CurLanguage) ?? MarksOf(GameLanguage.English);
        _MarkGroup?.ClueMarks.ForEach(mark => mark.WhenClicked = Take);
        Object.Need<Page>().OnBack = () =>
        {
            Object.Active = false;
            owner.ContentViewBelongTransform.Active = true;
        };
    }

    /// <summary>Gives false where there are no marks.</summary>
    public bool Open()
    {
        if (_MarkGroup is null)
        {
            Debugger.LogError("没有找到当前游戏语言对应的线索标记组!");
            return false;
        }
        return Object.Active = true;
    }

    public void MarkAsTaken(int keyword)
    {
        foreach (var mark in _MarkGroup?.ClueMarks.FindAll(mark => KeywordOf(mark) == keyword) ?? [])
            mark.IsKeywordGetted = true;
    }

    private ClueMarkGroup? MarksOf(GameLanguage language) => AllMarkGroups.Find(config => config.Language == language)?.MarkGroup;

    private int KeywordOf(ClueMark mark) => KeywordIDList.ElementAtOrDefault(mark.Object.SiblingIndex);

    private void Take(ClueMark mark)
    {
        if (!InputControl.IsOnTop(Object))
            return;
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
}

/// <summary>A phrase that may be worth something.</summary>
[NeedsStates("", "Wrong")]
public sealed class ClueMark : Component, IPointerClick
{
    public required SceneObject TakenTip;

    [NotData]
    public Action<ClueMark>? WhenClicked { get; set; }

    [NotData]
    public bool IsKeywordGetted
    {
        get;
        set => TakenTip.Active = field = value;
    }

    public void OnPointerClick(PointerInfo pointer) => WhenClicked?.Invoke(this);

    public void Refuse() => Object.Need<Animator>().PlayFromStart("Wrong");
}
