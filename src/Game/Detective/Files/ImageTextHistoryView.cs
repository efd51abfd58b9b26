/*
 * Lists documents in folding groups and shows the dossier of the chosen one in a panel. InitView
 * builds the entries and picks the first focus; from then on CurGroup and CurItem together say
 * where the focus lies. Entries report through the callback given to Fill, titles through their
 * group's OnSelect and OnClick, and these lead to OnNpcItemClick or SelectTitle, which change both
 * properties together. Next and Prev walk the titles and the unfolded entries as one list.
 */
namespace Duskwharf;

/// <summary>The documents, in groups that fold.</summary>
[Needs("ImageItemInfo", "Button_Character")]
public sealed class ImageTextHistoryView : HistoryPage
{
    public override UIType type { get; set; } = UIType.UI_IMAGETEXTHISTORY;

    /// <summary>None while the title of <see cref="CurGroup"/> has the focus.</summary>
    public ImageTextChooseItem? CurItem { get; private set; }

    public ImageTextItemGroup? CurGroup { get; private set; }

    public List<ImageTextItemGroup> GroupList => field ??= Content.AllBelow<ImageTextItemGroup>(inactiveToo: true);

    protected override Rect? Focused => CurItem?.Object.Rect ?? CurGroup?.TitleRT;

    protected override DossierPanel Panel => _ItemInfoView;

    protected override int OtherPage => -1;

    private HistoryItemInfo _ItemInfoView => field ??= Object.Need<HistoryItemInfo>("ImageItemInfo");

    public override void Next()
    {
        if (CurGroup is not { } group)
            return;
        // The index of the entry to go to, where one equal to the count means leaving the group.
        // With three entries, a folded title gives 3 and moves on to the next title, an open title
        // gives 0, and the last entry gives 2 + 1 = 3. Below the last group ElementAtOrDefault
        // finds none and the focus stays.
        var place = CurItem is null ? group.IsFoldOut ? group.ItemList.Count : 0 : group.ItemList.IndexOf(CurItem) + 1;
        if (place < group.ItemList.Count)
            OnNpcItemClick(group.ItemList[place]);
        else
            GroupList.ElementAtOrDefault(GroupList.IndexOf(group) + 1)?.Select();
    }

    public override void Prev()
    {
        if (CurGroup is not { } group)
            return;
        if (CurItem is not null)
        {
            // Only an index above 0 has an entry before it; from the first entry the way up leads
            // to the group's own title.
            if (group.ItemList.IndexOf(CurItem) is > 0 and var place)
                OnNpcItemClick(group.ItemList[place - 1]);
            else
                group.Select();
        }
        else if (GroupList.ElementAtOrDefault(GroupList.IndexOf(group) - 1) is { } above)
        {
            // Going up from a title enters the group above at its last entry, but only if that
            // group is open and has entries. Otherwise its title takes the focus.
            if (above is { IsFoldOut: false, ItemList: [.., var last] })
                OnNpcItemClick(last);
            else
                above.Select();
        }
    }

    public void ChangeToNPCView() => ChangePage();

    public void OnNpcItemClick(ImageTextChooseItem item)
    {
        TakeFocusBack();
        // The title loses its mark even if the entry is in the same group, since title and entry
        // are not marked together.
        CurGroup?.IsSelect = false;
        CurGroup = GroupOf(item.NPCDef);
        Choose(item);
        ScrollToFocus();
        Play("Choose");
    }

    public void OnGroupSelect(ImageTextItemGroup group) => SelectTitle(group, "Choose");

    public void OnGroupClick(ImageTextItemGroup group)
    {
        TakeFocusBack();
        SelectTitle(group, "Press");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Need<LittleGameVirtualButton>("Button_Character").onClick += ChangeToNPCView;
        foreach (var group in GroupList)
        {
            group.OnSelect += OnGroupSelect;
            group.OnClick += OnGroupClick;
        }
    }

    protected override void InitView(int openHistoryId)
    {
        // Runs while the old entry still exists: it takes the mark off and empties CurItem, which
        // would otherwise keep pointing to an object that the next step destroys.
        Choose(null);
        GroupList.ForEach(static group => group.ReleaseItem());
        foreach (var row in HistoryModel.GetImgTextInfoShowingDefines())
        {
            // A row whose category belongs to no group gets no entry.
            if (GroupOf(row) is not { } group)
                continue;
            var item = Templates.Make(NpcItemGo, group.GridRT.Object).Need<ImageTextChooseItem>();
            item.Fill(row, () => OnNpcItemClick(item));
            group.AddItem(item);
        }
        // Must follow the filling, because the setter hides or shows just the entries that are in
        // the list at that moment. A group stays open if at least one entry has a dossier with a
        // name other than 0; an empty group is folded.
        GroupList.ForEach(static group => group.IsFoldOut = !group.ItemList.Exists(static item => Dossier(item) is { Name: not 0 }));
        var all = GroupList.SelectMany(static group => group.ItemList).ToList();
        // The document asked for comes first, then the last new one, then the first that has a
        // dossier. If there is none of these, the title of the first group takes the focus, so
        // there must be at least one group.
        if ((all.Find(item => item.NPCDef.ID == openHistoryId) ?? all.FindLast(static item => Dossier(item) is { IsNew: true }) ?? all.Find(static item => Dossier(item) is not null)) is { } first)
            OnNpcItemClick(first);
        else
            OnGroupSelect(GroupList[0]);
    }

    protected override void ToOtherPage()
    {
        if (IsStartSceneMode)
        {
            LoginHistoryView.Instance!.ChangeToNpcView();
            return;
        }
        UIManager.Instance!.HideCurUI();
        UIManager.Instance.OpenUI(UIType.UI_NPCHISTORY, null);
    }

    protected override void Confirm()
    {
        // On a title this folds or unfolds the group. On an entry it moves the focus into the
        // panel, but only while the panel's scrollbar is active; otherwise it ends without a
        // sound.
        if (CurItem is null)
            CurGroup?.Click();
        else if (_ItemInfoView.MyScrollbar.Object.ActiveInScene)
            FocusInfoView();
        else
            return;
        Play("Press");
    }

    protected override void ShowDown(bool isDown) => CurItem?.IsDown = isDown;

    protected override (bool Up, bool Down) Ways()
    {
        var last = GroupList[^1];
        // An entry can go up in every case, since its title is above it. Down ends at the last
        // entry of the last group, or at that group's title while it is folded. If the last group
        // is empty, LastOrDefault gives null, so an entry further up can still go down.
        return CurItem is not null
            ? (true, CurItem != last.ItemList.LastOrDefault())
            : (CurGroup != GroupList[0], CurGroup != last || !last.IsFoldOut);
    }

    /// <summary>
    /// Looks without creating, so that asking whether a dossier exists does not bring one into
    /// being.
    /// </summary>
    private static NpcHistoryInfoStruct? Dossier(ImageTextChooseItem item) => HistoryModel.Instance.GetNpcInfoById(item.NPCDef.ID, isCreate: false);

    private ImageTextItemGroup? GroupOf(NpcInfoDefine row) => GroupList.Find(group => group.FileType == row.Category);

    private void SelectTitle(ImageTextItemGroup group, string sound)
    {
        Choose(null);
        CurGroup?.IsSelect = false;
        (CurGroup = group).IsSelect = true;
        ScrollToFocus();
        Play(sound);
    }

    private void Choose(ImageTextChooseItem? item)
    {
        if (item != CurItem)
        {
            CurItem?.SetChoose(false);
            (CurItem = item)?.SetChoose(true);
        }
        // Runs even if the item has not changed, so choosing the same entry again still refreshes
        // the panel; null is passed on for a title.
        _ItemInfoView.SetInfo(item is null ? null : HistoryModel.Instance.GetNpcHistoryInfo(item.NPCDef.ID));
    }
}

public sealed class ImageTextChooseItem : HistoryEntry;

/// <summary>Documents of one kind, below a title that folds them.</summary>
[Needs("Title/FoldMark", "Title/Button", "GridLayoutGroup")]
public sealed class ImageTextItemGroup : Component
{
    public FileType FileType;
    public required Sprite OpenSprite, FoldOutSprite, HightLightOpenSprite, HightLightFoldOutSprite;

    public event Action<ImageTextItemGroup>? OnSelect;

    public event Action<ImageTextItemGroup>? OnClick;

    public List<ImageTextChooseItem> ItemList { get; } = [];

    public Rect TitleRT => field ??= Object.Need("Title").Rect;

    public Rect GridRT => field ??= Object.Need("GridLayoutGroup").Rect;

    /// <summary>Its entries are hidden.</summary>
    [NotData]
    public bool IsFoldOut
    {
        get;
        set
        {
            field = value;
            ItemList.ForEach(item => item.Object.Active = !value);
            UpdateMark();
        }
    }

    [NotData]
    public bool IsSelect
    {
        get;
        set
        {
            field = value;
            FoldOutButton.SetSelected(value);
            UpdateMark();
        }
    }

    private LittleGameVirtualButton FoldOutButton => field ??= Object.Need<LittleGameVirtualButton>("Title/Button");

    public void Click()
    {
        // The fold changes before the event goes out, so listeners already find the new state.
        IsFoldOut = !IsFoldOut;
        OnClick?.Invoke(this);
    }

    public void Select() => OnSelect?.Invoke(this);

    public void AddItem(ImageTextChooseItem item) => ItemList.Add(item);

    public void ReleaseItem()
    {
        ItemList.ForEach(static item => item.Object.DestroyNow());
        ItemList.Clear();
    }

    public void UpdateMark() => Object.Need<Image>("Title/FoldMark").Sprite =
        IsSelect ? IsFoldOut ? HightLightFoldOutSprite : HightLightOpenSprite : IsFoldOut ? FoldOutSprite : OpenSprite;

    protected override void OnStartup() => FoldOutButton.onClick += Click;

    /// <summary>
    /// The grid's Y is counted below zero when it hangs under the title: at -40 with a height of
    /// 200 the group becomes 240 high. Setting it in each frame lets the group follow its grid.
    /// </summary>
    protected override void OnFrame() => Object.Rect.Height = GridRT.Height - GridRT.Object.LocalPosition.Y;
}
