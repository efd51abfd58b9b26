/*
 * Shows the people as one flat grid, with the dossier of the chosen one in a panel, and holds the
 * title scene's switch between this page and the documents. InitView rebuilds Items and chooses a
 * first person; clicks and steps then go through OnNpcItemClick to Choose, which keeps the mark,
 * CurItem and the panel in step. In the start scene a page changes over through LoginHistoryView,
 * elsewhere through UIManager.
 */
namespace Duskwharf;

/// <summary>The people.</summary>
[Needs("NpcInfo", "Button_Image")]
public sealed class NpcHistoryNewView : HistoryPage
{
    // As the grid of the list has them.
    private const int Columns = 4;

    private readonly List<NpcChooseItem> Items = [];

    public override UIType type { get; set; } = UIType.UI_NPCHISTORY;

    public NpcChooseItem? CurItem { get; private set; }

    protected override Rect? Focused => CurItem?.Object.Rect;

    protected override DossierPanel Panel => ItemInfoView;

    protected override int OtherPage => 1;

    private NpcInfoView ItemInfoView => field ??= Object.Need<NpcInfoView>("NpcInfo");

    public override void Next() => Step(1);

    public override void Prev() => Step(-1);

    public void ChangeToImageTextView() => ChangePage();

    public void OnNpcItemClick(NpcChooseItem item)
    {
        if (item == CurItem)
            return;
        TakeFocusBack();
        Choose(item);
        ScrollToFocus();
        Play("Choose");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Need<LittleGameVirtualButton>("Button_Image").onClick += ChangeToImageTextView;
    }

    protected override void InitView(int openHistoryId)
    {
        Items.ForEach(static item => item.Object.DestroyNow());
        Items.Clear();
        // The old item has just been destroyed, so it is dropped here before Choose could try to
        // take its mark off.
        CurItem = null;
        // False sorts before true, so people with a dossier come first. The sort is stable, and
        // within both parts the rows keep their order.
        foreach (var row in HistoryModel.GetNpcInfoShowingDefines().OrderBy(static row => HistoryModel.Instance.GetNpcInfoById(row.ID, isCreate: false) is null))
        {
            var item = Templates.Make(NpcItemGo, Content).Need<NpcChooseItem>();
            item.Fill(row, () => OnNpcItemClick(item));
            Items.Add(item);
        }
        // The person asked for, else the last new one, else the first of the grid. With no rows
        // nothing is chosen and CurItem stays null.
        var first = Items.Find(item => item.NPCDef.ID == openHistoryId)
            ?? Items.FindLast(item => HistoryModel.Instance.GetNpcInfoById(item.NPCDef.ID, isCreate: false) is { IsNew: true })
            ?? Items.FirstOrDefault();
        if (first is not null)
            Choose(first);
    }

    protected override void ToOtherPage()
    {
        if (IsStartSceneMode)
        {
            LoginHistoryView.Instance!.ChangeToImageView();
            return;
        }
        UIManager.Instance!.HideCurUI();
        UIManager.Instance.OpenUI(UIType.UI_IMAGETEXTHISTORY, null);
    }

    protected override void Confirm()
    {
        FocusInfoView();
        Play("Press");
    }

    protected override void ShowDown(bool isDown) => CurItem?.IsDown = isDown;

    protected override void Move(Vector2 way)
    {
        // The longer axis decides, and a tie counts as vertical. A way of (0.3, 0.8) gives -4,
        // from index 6 to index 2. Sideways steps run on over the end of a row, from 3 to 4.
        if (Math.Abs(way.X) > Math.Abs(way.Y))
            Step(Math.Sign(way.X));
        else
            Step(-Math.Sign(way.Y) * Columns);
    }

    /// <summary>
    /// In an empty grid both sides are null, so neither way is open.
    /// </summary>
    protected override (bool Up, bool Down) Ways() => (CurItem != Items.FirstOrDefault(), CurItem != Items.LastOrDefault());

    private void Choose(NpcChooseItem item)
    {
        CurItem?.SetChoose(false);
        (CurItem = item).SetChoose(true);
        ItemInfoView.SetNpcInfo(HistoryModel.Instance.GetNpcHistoryInfo(item.NPCDef.ID));
    }

    private void Step(int by)
    {
        // A step past either end finds no item and leaves the choice alone: from index 2, a row up
        // would be -2. A step of 0 finds the current item, which OnNpcItemClick ignores.
        if (CurItem is not null && Items.ElementAtOrDefault(Items.IndexOf(CurItem) + by) is { } next)
            OnNpcItemClick(next);
    }
}

[Needs("Icon")]
public sealed class NpcChooseItem : HistoryEntry
{
    public required Sprite KnownSprite, UnknownSprite;

    public void SetIcon(string spriteName)
    {
        var icon = Object.Need<Image>("Icon");
        (icon.Sprite, icon.Object.Active) = (SpriteAltasManager.Find(spriteName), spriteName != "");
    }

    public override void Fill(NpcInfoDefine row, Action onClick)
    {
        base.Fill(row, onClick);
        // A person counts as known once a dossier exists; the look-up must not create one, or
        // everybody listed would become known.
        var isKnown = HistoryModel.Instance.GetNpcInfoById(row.ID, isCreate: false) is not null;
        SetIcon(isKnown ? row.Icon : "");
        (Object.Need<Image>().Sprite, Object.Need("Name").Active) = (isKnown ? KnownSprite : UnknownSprite, isKnown);
    }
}

/// <summary>The title's history: two pages, of which it opens the one that was seen last.</summary>
[Needs("NpcHistoryNewView", "ImageTextHistoryView")]
public sealed class LoginHistoryView : SceneSingleton<LoginHistoryView>, ISubView
{
    public event Action? onClose;

    public event Action? onBack;

    /// <summary>
    /// Changed only by the two methods that change the page, and kept through Hide, so the next
    /// Show finds the page last seen.
    /// </summary>
    public UIType CurrentView { get; private set; } = UIType.UI_NPCHISTORY;

    private NpcHistoryNewView NPCView => field ??= Object.Need<NpcHistoryNewView>("NpcHistoryNewView");

    private ImageTextHistoryView ImageView => field ??= Object.Need<ImageTextHistoryView>("ImageTextHistoryView");

    public void Show()
    {
        HistoryModel.Instance.Init();
        Object.Active = true;
        if (CurrentView == UIType.UI_NPCHISTORY)
            NPCView.Show(true, []);
        else if (CurrentView == UIType.UI_IMAGETEXTHISTORY)
            ImageView.Show(true, []);
    }

    public void ChangeToImageView()
    {
        NPCView.Hide(true);
        ImageView.Show(true, []);
        CurrentView = UIType.UI_IMAGETEXTHISTORY;
    }

    public void ChangeToNpcView()
    {
        NPCView.Show(true, []);
        ImageView.Hide(true);
        CurrentView = UIType.UI_NPCHISTORY;
    }

    public void Hide()
    {
        // Both pages are hidden, whichever is open, before the listeners hear of it; onBack goes
        // out ahead of onClose.
        NPCView.Hide(true);
        ImageView.Hide(true);
        onBack?.Invoke();
        onClose?.Invoke();
    }
}
