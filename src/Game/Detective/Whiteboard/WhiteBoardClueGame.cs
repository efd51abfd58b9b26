using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>A board of things to look at. There is nothing to solve: it is over when all of it has been read.</summary>
public sealed class WhiteBoardClueGame : BaseLittleGame
{
    public AudioSource? AudioItemSelected, AudioInfoOpen, AudioInfoClose;

    public required CustomUIButton CheckLastInfoBtn, CheckNextInfoBtn;

    public required Text PageNumber;

    /// <summary>Holds these three. Shown while something of several pages is open.</summary>
    public required SceneObject FlipBtnView;

    /// <summary>Closes what is open.</summary>
    public required Button _backBtn;

    private const int SeenBeforeEvent = 201472;
    private const float SameColumn = 100;

    private List<ClueItemView> _ClueItemList = [];

    [NotData]
    public ClueItemView? CurSelectItem
    {
        get;
        set
        {
            if (value != field)
            {
                field?.ViewStatus = ClueItemView.Status.Normal;
                AudioItemSelected?.Play();
            }
            (field = value)?.ViewStatus = ClueItemView.Status.Focus;
        }
    }

    // It explains itself once, and not on every board.
    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        StartWithLineOnce(SeenBeforeEvent);
    }

    /// <summary>Something has been put back.</summary>
    public void OnItemClosed()
    {
        if (_ClueItemList.TrueForAll(static item => item.InfoView.IsRead))
            Solve();
    }

    protected override void GameInitialize()
    {
        _ClueItemList = Object.AllBelow<ClueItemView>(inactiveToo: true);
        _ClueItemList.ForEach(item => item.Bind(this));
        _backBtn.Clicked.Add(() => CurSelectItem?.CloseDetailView());
        _backBtn.Object.Active = FlipBtnView.Active = false;
        CheckLastInfoBtn.OnclickAction = () => Turn(-1);
        CheckNextInfoBtn.OnclickAction = () => Turn(1);
    }

    protected override void OnFrame()
    {
        if (Mouse.Up(0) && Mouse.IsInHand && CurSelectItem is { IsInfoViewOpened: false })
            CurSelectItem.ViewStatus = ClueItemView.Status.Normal;
        base.OnFrame();
    }

    protected override void OnBKeyDown()
    {
        if (CurSelectItem is { IsInfoViewOpened: true } open)
            open.CloseDetailView();
        else
            base.OnBKeyDown();
    }

    protected override void GameInputHandle()
    {
        if (CurSelectItem is { IsInfoViewOpened: true } open)
        {
            if (InputControl.GetAKeyDownInGamePlaySystem() && !open.InfoView.TurnOn())
                open.CloseDetailView();
            return;
        }
        if (InputControl.ReadStepInGamePlaySystem() is var way && way != Vector2.Zero)
            CurSelectItem = CurSelectItem is null ? _ClueItemList[0] : AutoNavigationHelper.InvokeNavigation(CurSelectItem, _ClueItemList, way, SameColumn) ?? CurSelectItem;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            (CurSelectItem ??= _ClueItemList[0]).ViewStatus = ClueItemView.Status.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem() && CurSelectItem is { ViewStatus: ClueItemView.Status.Pressed } pressed)
            pressed.OpenDetailView();
    }

    protected override void OnGameReset() { }

    private void Turn(int by)
    {
        if (CurSelectItem is { IsInfoViewOpened: true } open)
            open.InfoView.ImageIndex += by;
    }
}

/// <summary>Something on the board.</summary>
public sealed class ClueItemView : ThreeLooks, IPointerDown, IPointerClick
{
    public required Image TargetGraphic;
    public required ClueInfoView InfoView;

    private WhiteBoardClueGame game = null!;

    public bool IsInfoViewOpened { get; private set; }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            TargetGraphic.Sprite = SpriteOf(value);
        }
    }

    public void Bind(WhiteBoardClueGame host)
    {
        game = host;
        InfoView.Bind(host);
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        game.CurSelectItem = this;
        if (!game.IsLoseControl)
            ViewStatus = Status.Pressed;
    }

    public void OnPointerClick(PointerInfo pointer) => OpenDetailView();

    public void OpenDetailView()
    {
        if (IsInfoViewOpened || game.IsLoseControl)
            return;
        (ViewStatus, IsInfoViewOpened, game._backBtn.Object.Active) = (Status.Normal, true, true);
        Routines.Run(WithoutControl(InfoView.Open()), this);
    }

    public void CloseDetailView()
    {
        if (!IsInfoViewOpened || game.IsLoseControl)
            return;
        game._backBtn.Object.Active = false;
        Routines.Run(WithoutControl(InfoView.Close()), this);
        IsInfoViewOpened = false;
        ViewStatus = Status.Focus;
        game.OnItemClosed();
    }

    private IEnumerator WithoutControl(IEnumerator steps)
    {
        game.IsLoseControl = true;
        yield return steps;
        game.IsLoseControl = false;
    }
}

/// <summary>What is to be read about it, in one page or several.</summary>
public sealed class ClueInfoView : Component
{
    public required Animator ViewAnimator;

    private const float OpenSeconds = 0.667f, CloseSeconds = 0.5f;

    private WhiteBoardClueGame game = null!;

    /// <summary>To its last page.</summary>
    public bool IsRead { get; private set; }

    /// <summary>Turning past the last page shows the first.</summary>
    [NotData]
    public int ImageIndex
    {
        get;
        set
        {
            if (Pages is [] or [_])
                return;
            Pages[field].Active = false;
            field = Pages.Wrap(value);
            game.PageNumber.Content = $"{field + 1} / {Pages.Length}";
            game.AudioInfoOpen?.Play();
            Pages[field].Active = true;
            IsRead |= field == Pages.Length - 1;
        }
    }

    /// <summary>Shows the next page. Gives false at the last one.</summary>
    public bool TurnOn()
    {
        if (ImageIndex >= Pages.Length - 1)
            return false;
        ImageIndex++;
        return true;
    }

    private SceneObject[] Pages => field ??= Object.Find("Content")?.Children ?? [];

    public void Bind(WhiteBoardClueGame host) => game = host;

    public IEnumerator Open()
    {
        Object.Active = true;
        game.FlipBtnView.Active = Pages is [_, _, ..];
        ImageIndex = 0;
        IsRead |= Pages is [] or [_];
        if (Pages is [] or [_])
            yield return Wait.Seconds(OpenSeconds);
    }

    public IEnumerator Close()
    {
        game.FlipBtnView.Active = false;
        if (Pages is not [])
        {
            game.AudioInfoClose?.Play();
        }
        else
        {
            ViewAnimator.Play("Close");
            yield return Wait.Seconds(CloseSeconds);
        }
        Object.Active = false;
    }
}
