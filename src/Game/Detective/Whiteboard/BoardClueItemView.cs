namespace Duskwharf;

/// <summary>A card. It has a text that is searched for keywords, and shows those that were found.</summary>
[NeedsStates("", "Rest", "Focus", "Wrong")]
public sealed class BoardClueItemView : Component, IPointerClick
{
    /// <summary>Shown once all its keywords have been found.</summary>
    public required SceneObject CompleteTip;

    public required KeywordListLayout KeywordListLayout;
    public required ClueContentView ContentView;

    /// <summary>How many it has. A card without any is hidden.</summary>
    public int KeywordCount;

    private WhiteBoardFinishingClueGame game = null!;
    private int _FocusKeywordIndex = -1;

    public enum Status
    {
        Normal,
        Focus,

        /// <summary>It is being read.</summary>
        Selected,

        /// <summary>One of its keywords is being chosen.</summary>
        Finishing,
    }

    /// <summary>Its look does not tell: while a keyword looks for its like, the focus goes from card to card, and over this one too.</summary>
    public bool IsChoosing { get; private set; }

    /// <summary>Some of its keywords have yet to be joined.</summary>
    public bool HasFreeKeyword => KeywordListLayout.AcquiredKeywordList.Exists(static chip => !chip.IsRepaird);

    public ClueItemDataStruct ItemArchiveData { get; private set; } = new();

    [NotData]
    public Status ClueStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Object.Need<Animator>().Play(value == Status.Normal ? "Rest" : "Focus");
            if (value == Status.Selected)
                ContentView.Open();
            else if (value == Status.Finishing)
                OfferKeywords();
        }
    }

    public void Initialize(WhiteBoardFinishingClueGame host)
    {
        game = host;
        CompleteTip.Active = false;
        ContentView.Initialize(this);
    }

    public void Restore(ClueItemDataStruct record)
    {
        ItemArchiveData = record;
        foreach (var keyword in record.AcquiredKeywordList)
        {
            Show(keyword);
            ContentView.OnKeywordAcquired(keyword, isRestoring: true);
        }
    }

    /// <summary>The player has found one in its text.</summary>
    public void OnKeywordAcquired(int keyword)
    {
        if (ItemArchiveData.AcquiredKeywordList.Contains(keyword))
            return;
        ItemArchiveData.AcquiredKeywordList.Add(keyword);
        Show(keyword);
    }

    /// <summary>Joins a keyword of that name, if it has one left.</summary>
    public bool TryRepaird(int keyword)
    {
        var own = KeywordListLayout.AcquiredKeywordList.Find(chip => chip.KeywordID == keyword && !chip.IsRepaird);
        own?.IsRepaird = true;
        return own is not null;
    }

    /// <summary>After a link: the player goes on with what is left.</summary>
    public void OfferNextKeyword()
    {
        Step(1);
        if (_FocusKeywordIndex < 0)
            LeaveKeywords();
    }

    public void PointAt(ClueKeywordView keyword) => FocusKeyword(KeywordListLayout.AcquiredKeywordList.IndexOf(keyword));

    public void LeaveKeywords()
    {
        if (!IsChoosing)
            return;
        IsChoosing = false;
        FocusKeyword(-1);
        ClueStatus = Status.Focus;
    }

    public void Refuse() => Object.Need<Animator>().PlayFromStart("Wrong");

    /// <summary>The keys, while she chooses among its keywords.</summary>
    public void InputHandle()
    {
        var way = InputControl.ReadStepInGamePlaySystem().Y;
        if (way != 0)
            Step(way > 0 ? -1 : 1);
        else if (InputControl.GetAKeyDownInGamePlaySystem() && KeywordListLayout.AcquiredKeywordList.ElementAtOrDefault(_FocusKeywordIndex) is { } chosen)
            game.BeginLink(chosen);
        else if (InputControl.GetTurnOverGearSystemKeyDownInGamePlaySystem())
            LeaveKeywords();
    }

    public void OnPointerClick(PointerInfo pointer) => game.OnCardClicked(this);

    private void Show(int keyword)
    {
        KeywordListLayout.OnKeywordAdded(keyword, chip => game.OnKeywordClicked(this, chip));
        if (KeywordListLayout.AcquiredKeywordList.Count != KeywordCount)
            return;
        CompleteTip.Active = true;
        ContentView.OnKeywordAllCollected();
    }

    private void OfferKeywords()
    {
        (IsChoosing, _FocusKeywordIndex) = (true, -1);
        OfferNextKeyword();
    }

    // Joined ones are passed over. When there is no other, none has the focus.
    private void Step(int by)
    {
        var chips = KeywordListLayout.AcquiredKeywordList;
        var at = _FocusKeywordIndex;
        for (var tries = 0; tries < chips.Count; tries++)
        {
            at = ((at < 0 && by < 0 ? 0 : at) + by + chips.Count) % chips.Count;
            if (chips[at].IsRepaird)
                continue;
            FocusKeyword(at);
            return;
        }
        FocusKeyword(-1);
    }

    private void FocusKeyword(int index)
    {
        KeywordListLayout.AcquiredKeywordList.ElementAtOrDefault(_FocusKeywordIndex)?.ViewStatus = ClueKeywordView.Status.Normal;
        KeywordListLayout.AcquiredKeywordList.ElementAtOrDefault(_FocusKeywordIndex = index)?.ViewStatus = ClueKeywordView.Status.Focus;
    }
}

/// <summary>The keywords of a card, one below the other.</summary>
public sealed class KeywordListLayout : Component
{
    public required Template KeywordViewTemplate;
    public float KeywordViewSpacing = 8;

    private float bottom;

    public List<ClueKeywordView> AcquiredKeywordList { get; } = [];

    public void OnKeywordAdded(int keyword, Action<ClueKeywordView> whenClicked)
    {
        var chip = Templates.Make(KeywordViewTemplate, Object).Need<ClueKeywordView>();
        (chip.KeywordID, chip.WhenClicked) = (keyword, whenClicked);
        AcquiredKeywordList.Add(chip);
        chip.Object.Rect.AnchoredPosition = new(0, -bottom - chip.Object.Rect.Height / 2);
        bottom += chip.Object.Rect.Height + KeywordViewSpacing;
    }
}

public sealed class ClueKeywordView : Component, IPointerClick
{
    public required Image ImageBackground;
    public required Text TextContent;

    /// <summary>Shown once it has been joined.</summary>
    public required SceneObject RepairedTag;

    public Sprite? NormalSprite, ChosenSprite;

    private GameLanguage language;

    public enum Status
    {
        Normal,
        Focus,
        Selected,
    }

    [NotData]
    public Action<ClueKeywordView>? WhenClicked { get; set; }

    /// <summary>A text id.</summary>
    [NotData]
    public int KeywordID
    {
        get;
        set
        {
            field = value;
            Write();
        }
    }

    [NotData]
    public bool IsRepaird
    {
        get;
        set => RepairedTag.Active = field = value;
    }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            ImageBackground.Sprite = value == Status.Normal ? NormalSprite : ChosenSprite;
            Object.LocalScale = Vector2.One * (value == Status.Selected ? 1.08f : 1);
        }
    }

    public void OnPointerClick(PointerInfo pointer) => WhenClicked?.Invoke(this);

    protected override void OnFrame()
    {
        if (LocalizationManager.Instance.CurLanguage != language)
            Write();
    }

    private void Write()
    {
        language = LocalizationManager.Instance.CurLanguage;
        TextContent.Content = LocalizationManager.Instance.GetCurLocal(KeywordID);
    }
}
