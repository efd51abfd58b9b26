/*
 * Runs the category tabs of the folder by keys and pointer. The column holds two indexes, the
 * focus and the selection; their setters recolour the tabs, and the selection also opens the group
 * of its tab, which hands its file list to the FileSystemView. Keys are read only while that view
 * is on the categories and has control; moving right or confirming clears IsOnSelectCategory, and
 * the file list sets it again to come back.
 */
namespace Duskwharf;

/// <summary>The column of categories.</summary>
public sealed class FileCategoryItemListView : Component
{
    public AudioSource? AudioItemFocus, AudioItemSelected;

    public List<FileCategoryItemView> ItemList => field ??= Object.AllBelow<FileCategoryItemView>(inactiveToo: true);

    public bool IsHaveNewFiles => ItemList.Exists(static item => item.HasNewFile);

    [NotData]
    public bool IsOnFocus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // Gaining or losing the focus brings the index back to the selected tab, so the two
            // agree whenever it changes hands.
            FocusItemIndex = SelectedItemIndex;
        }
    }

    /// <summary>Goes round at both ends.</summary>
    [NotData]
    public int FocusItemIndex
    {
        get;
        set
        {
            if (value != field)
            {
                // The tab that is left keeps its selected look if it is still the selection; the
                // selection's own setter clears that later.
                ItemList[field].ViewStatus = field == SelectedItemIndex ? FileCategoryItemView.Status.Selected : FileCategoryItemView.Status.Normal;
                // The stored index is the wrapped one, so it can differ from the value that was
                // assigned.
                field = ItemList.Wrap(value);
                AudioItemFocus?.Play();
            }
            ItemList[field].ViewStatus = FileCategoryItemView.Status.Selected;
        }
    }

    [NotData]
    public int SelectedItemIndex
    {
        get;
        set
        {
            if (value != field)
            {
                // Unlike the focus, this index is not wrapped, so callers must pass one that lies
                // within the list.
                ItemList[field].ViewStatus = FileCategoryItemView.Status.Normal;
                ItemList[field].IsGroupOpen = false;
                AudioItemSelected?.Play();
                field = value;
            }
            // At start-up the index is already 0 but its group is still closed, so the setter may
            // not stop at an equal index; it stops only once the group is open.
            if (ItemList[field].IsGroupOpen)
                return;
            ItemList[field].ViewStatus = FileCategoryItemView.Status.Selected;
            ItemList[field].IsGroupOpen = true;
        }
    }

    private static FileSystemView View => FileSystemView.Instance!;

    /// <summary>Whoever has completed a category is told so.</summary>
    public void OnNewFileAcquire(int fileID)
    {
        // Completeness is read from the history, so the new file must be recorded there before
        // this call. Only a category that contains the file is considered.
        foreach (var item in ItemList.Where(item => item.ItemListView is { IsComplete: true } files && files.ItemList.Exists(file => file.FileID == fileID)))
            AchievementManager.Instance.UnlockAchievement(item.Achievement);
    }

    protected override void OnStartup() => (FocusItemIndex, SelectedItemIndex) = (0, 0);

    protected override void OnFrame()
    {
        if (View is not { IsOnSelectCategory: true, IsLoseControl: false })
            return;
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            Select(FocusItemIndex - 1);
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            Select(FocusItemIndex + 1);
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem() || InputControl.GetAKeyDownInGamePlaySystem())
            View.IsOnSelectCategory = false;
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            View.Close();
    }

    // The focus wraps around, and the selection follows it there.
    private void Select(int index)
    {
        FocusItemIndex = index;
        // Reads the wrapped index back. Going up from tab 0 asks for -1; the focus turns that into
        // the last tab, and the selection would fail on -1 itself.
        SelectedItemIndex = FocusItemIndex;
    }
}

/// <summary>A tab of the folder.</summary>
public sealed class FileCategoryItemView : Component, IPointerDown
{
    public required Image ButtonGraphic;
    public required Sprite NormalSprite, PressedSprite, SelectedSprite;
    public Sprite? FocusSprite, SelectedFocusSprite, IntoGroupSprite;
    public Text? TextName;
    public SceneObject? GroupSelectedTips, NewObtainTip, AllItemAcquiredTip;
    public FileItemListView? ItemListView;
    public FileCategory Category;

    private static readonly Color open = new(89 / 255f, 195 / 255f, 1, 1), closed = new(0, 104 / 255f, 178 / 255f, 1);

    /// <summary>
    /// Indexed by the number of the FileCategory, so both must keep the same order: Life is 1 and
    /// gives 58.
    /// </summary>
    private static readonly int[] achievements = [53, 58, 54, 55, 56, 57, 59];

    public enum FileCategory
    {
        Person,
        Life,
        Case,
        Notebook,
        City,
        History,
        FaitsDivers,
    }

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
        Selected,
    }

    /// <summary>For having all of it.</summary>
    public int Achievement => achievements[(int)Category];

    public bool HasNewFile => ItemListView is { HasNewFile: true };

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // Focus has no picture of its own here and leaves the present one in place.
            ButtonGraphic.Sprite = value switch
            {
                Status.Normal => NormalSprite,
                Status.Pressed => PressedSprite,
                Status.Selected => SelectedSprite,
                _ => ButtonGraphic.Sprite,
            };
        }
    }

    [NotData]
    public bool IsGroupOpen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            GroupSelectedTips?.Active = value;
            TextName?.Color = value ? open : closed;
            // Only opening tells the view. A group that closes changes just its own marks, since
            // the next one to open replaces the list.
            if (value && ItemListView is not null)
                FileSystemView.Instance!.CurOpenedItemListView = ItemListView;
        }
    }

    private FileCategoryItemListView HostView => field ??= Object.GetAbove<FileCategoryItemListView>()!;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (FileSystemView.Instance is not { TakesPointer: true } view)
            return;
        view.ClosePage();
        view.IsOnSelectCategory = true;
        HostView.SelectedItemIndex = HostView.FocusItemIndex = HostView.ItemList.IndexOf(this);
        // This comes last because both index setters give the tab the selected look. Letting the
        // button go, wherever the pointer is, turns it back to Selected.
        ViewStatus = Status.Pressed;
    }

    protected override void OnFrame()
    {
        if (Mouse.Up(0) && ViewStatus == Status.Pressed)
            ViewStatus = Status.Selected;
        NewObtainTip?.Active = HasNewFile;
        // Nothing here turns this mark off again.
        if (ItemListView is { IsComplete: true })
            AllItemAcquiredTip?.Active = true;
    }
}
