/*
 * Runs a board whose items open sheets of one or several pages, and solves it when a sheet is
 * closed and every item has been read. WhiteBoardClueGame holds the selection and takes keys and
 * buttons, ClueItemView turns presses and clicks into selecting and opening, and ClueInfoView
 * keeps the current page and whether the last was reached. Opening goes from the item to Sheets
 * and its InfoView; PutBack undoes that. Paging and closing act on CurSelectItem, so an item must
 * be selected before it is opened.
 */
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

    /// <summary>Holds these and all that can be read. Shown while something is open.</summary>
    public required Page Sheets;

    private const int SeenBeforeEvent = 201472;
    private const float SameColumn = 100;

    private List<ClueItemView> _ClueItemList = [];

    [NotData]
    public ClueItemView? CurSelectItem
    {
        get;
        set
        {
            // Setting the same item again is silent, but still ends in Focus, so a Pressed look is
            // dropped.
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

    protected override void GameInitialize()
    {
        // Inactive items are listed too, so they also count when PutBack asks whether all has been
        // read.
        _ClueItemList = Object.AllBelow<ClueItemView>(inactiveToo: true);
        _ClueItemList.ForEach(item => item.Bind(this));
        Sheets.OnBack = PutBack;
        Sheets.OnConfirm = () =>
        {
            if (!CurSelectItem!.InfoView.TurnOn())
                PutBack();
        };
        CheckLastInfoBtn.OnclickAction = () => Turn(-1);
        CheckNextInfoBtn.OnclickAction = () => Turn(1);
    }

    protected override void OnFrame()
    {
        // A mouse press may end without a click on the item, which would otherwise keep its
        // Pressed look.
        if (Mouse.Up(0) && Mouse.IsInHand && InputControl.IsOnTop(Object))
            CurSelectItem?.ViewStatus = ClueItemView.Status.Normal;
        base.OnFrame();
    }

    protected override void GameInputHandle()
    {
        // With nothing selected, a step only picks the first item, so the list must not be empty.
        // If navigation finds no neighbour the selection stays. Opening waits for the key's
        // release and needs an item still Pressed, so a release whose press was not taken here
        // opens nothing.
        if (InputControl.ReadStepInGamePlaySystem() is var way && way != Vector2.Zero)
            CurSelectItem = CurSelectItem is null ? _ClueItemList[0] : AutoNavigationHelper.InvokeNavigation(CurSelectItem, _ClueItemList, way, SameColumn) ?? CurSelectItem;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            (CurSelectItem ??= _ClueItemList[0]).ViewStatus = ClueItemView.Status.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem() && CurSelectItem is { ViewStatus: ClueItemView.Status.Pressed } pressed)
            pressed.OpenDetailView();
    }

    protected override void OnGameReset() { }

    private void Turn(int by) => CurSelectItem!.InfoView.ImageIndex += by;

    private void PutBack()
    {
        AudioInfoClose?.Play();
        Sheets.Object.Active = CurSelectItem!.InfoView.Object.Active = false;
        CurSelectItem.ViewStatus = ClueItemView.Status.Focus;
        // Tested on closing and not on reaching the last page, so that page can be read before the
        // board ends.
        if (_ClueItemList.TrueForAll(static item => item.InfoView.IsRead))
            Solve();
    }
}

/// <summary>Something on the board.</summary>
public sealed class ClueItemView : ThreeLooks, IPointerDown, IPointerClick
{
    public required Image TargetGraphic;
    public required ClueInfoView InfoView;

    private WhiteBoardClueGame game = null!;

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
        // The selection moves even while control is lost; only the Pressed look is held back. The
        // click that follows opens this item, and PutBack then finds it in CurSelectItem.
        game.CurSelectItem = this;
        if (!game.IsLoseControl)
            ViewStatus = Status.Pressed;
    }

    public void OnPointerClick(PointerInfo pointer) => OpenDetailView();

    public void OpenDetailView()
    {
        if (game.IsLoseControl)
            return;
        ViewStatus = Status.Normal;
        game.Sheets.Object.Active = true;
        InfoView.Open();
    }
}

/// <summary>What is to be read about it, in one page or several.</summary>
public sealed class ClueInfoView : Component
{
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
            // With no page or one there is nothing to turn: the index stays 0, and Open sets
            // IsRead itself.
            if (Pages is [] or [_])
                return;
            Pages[field].Active = false;
            // At the last of three pages the index is 2; a step forward asks for 3, which wraps to
            // 0 and reads "1 / 3". IsRead stays true, as it is only ever raised.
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
        // With one page the limit is 0 and with none it is -1, so index 0 is already the end and
        // confirming closes the sheet.
        if (ImageIndex >= Pages.Length - 1)
            return false;
        ImageIndex++;
        return true;
    }

    /// <summary>
    /// Looked up once and kept. Without a "Content" child it is empty, which counts as read on
    /// opening.
    /// </summary>
    private SceneObject[] Pages => field ??= Object.Find("Content")?.Children ?? [];

    public void Bind(WhiteBoardClueGame host) => game = host;

    public void Open()
    {
        Object.Active = true;
        game.FlipBtnView.Active = Pages is [_, _, ..];
        // The setter hides the page left from last time before showing the first, so a sheet
        // reopens at its start.
        ImageIndex = 0;
        IsRead |= Pages is [] or [_];
    }
}
