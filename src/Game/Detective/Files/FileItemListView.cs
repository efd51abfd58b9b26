/*
 * Shows the files of one category as a grid of places, and moves a selection through it by keys or
 * pointer. The list chooses the place, lays its file in the view and lights it; the place picks
 * its own picture, shows its title and marks the file as read. Whether a file has been acquired or
 * is new comes from the dossier in HistoryModel. Open fills the counts and lays the first file to
 * read, while IsOnFocus decides whether the list reads keys.
 */
namespace Duskwharf;

/// <summary>The files of one category.</summary>
public sealed class FileItemListView : Component
{
    public AudioSource? AudioItemFocus;

    // What lies nearer than that is in the same column, or row.
    private const float BesideWidth = 100, BesideHeight = 125;

    public List<FileItemView> ItemList => field ??= Object.AllBelow<FileItemView>(inactiveToo: true);

    public int AcquiredCount => ItemList.Count(static item => item.IsAcquiredFile);

    public bool IsComplete => ItemList.TrueForAll(static item => item.IsAcquiredFile);

    public bool HasNewFile => ItemList.Exists(static item => item.IsNewObtain);

    [NotData]
    public FileItemView? SelectedItem
    {
        get;
        set
        {
            // The sound depends on the result of the move, but the file is laid for every value
            // that is not null.
            if (Highlight.Move(ref field, value, static (file, isLit) => file.ViewStatus = isLit ? FileItemView.Status.Focus : FileItemView.Status.Normal))
                AudioItemFocus?.Play();
            if (value is not null)
                View.Lay(value.FileID);
        }
    }

    [NotData]
    public bool IsOnFocus
    {
        get;
        set
        {
            field = value;
            // Needs at least one place in the list. With nothing acquired the focus goes to the
            // first place, though it is empty.
            if (value)
                SelectedItem = FirstToRead ?? ItemList[0];
            // On losing the focus the item stays selected and only its light goes out.
            SelectedItem?.ViewStatus = value ? FileItemView.Status.Focus : FileItemView.Status.Normal;
        }
    }

    /// <summary>
    /// New files come first, then any acquired one, in list order; null if she has none.
    /// </summary>
    private FileItemView? FirstToRead => ItemList.Find(static item => item.IsNewObtain) ?? ItemList.Find(static item => item.IsAcquiredFile);

    private static FileSystemView View => FileSystemView.Instance!;

    public void Open()
    {
        (View.TextFileAcquiredNum.Content, View.TextFileTotalNum.Content) = ($"{AcquiredCount}", $"{ItemList.Count}");
        Object.Active = true;
        // Kept in a variable because marking it as read can change what FirstToRead finds. With no
        // file, 0 is laid.
        var first = FirstToRead;
        View.Lay(first?.FileID ?? 0);
        first?.NoteAsRead();
    }

    public void Close() => Object.Active = false;

    protected override void OnFrame()
    {
        if (!IsOnFocus || View.IsLoseControl)
            return;
        var way = InputControl.ReadStepInGamePlaySystem();
        // A sideways step uses the width of 100, and an upright one the height of 125.
        var next = way == Vector2.Zero ? null : AutoNavigationHelper.InvokeNavigation(SelectedItem, ItemList, way, way.X != 0 ? BesideWidth : BesideHeight);
        // A neighbour in that direction goes first. A step to the left therefore returns to the
        // categories only where no place lies further left.
        if (next is not null)
            SelectedItem = next;
        else if (Mouse.Down(1))
            View.Close();
        else if (way.X < 0 || InputControl.GetBKeyDownInGamePlaySystem())
            View.IsOnSelectCategory = true;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            SelectedItem?.OpenFile();
    }
}

/// <summary>The place of one file in the folder, filled or not.</summary>
public sealed class FileItemView : Component, IPointerDown, IPointerClick
{
    public required Image TargetGraphic;
    public required Sprite NotObtainNormalSprite, NotObtainFocusSprite, ObtainNormalSprite, ObtainFocusSprite;
    public required SceneObject NewObtainTips;
    public FileTitleTipsView? TipsView;

    /// <summary>Its picture and its name, once she has it.</summary>
    public required SceneObject Print;
    public required Image Portrait;
    public required Text Caption;

    /// <summary>Whom or what it is about.</summary>
    [RefersTo<NpcInfoDefine>] public int FileID;

    private const int NotAcquired = 110332;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    /// <summary>Once true, it stays so.</summary>
    [NotData]
    public bool IsAcquiredFile
    {
        // Looks for the dossier until one is found, then remembers it. The setter draws the
        // picture, which reads this property again; the field is already true by then, so the call
        // does not go round in a circle.
        get => field || (IsAcquiredFile = Dossier is not null);
        private set
        {
            field = value;
            if (value)
                ShowSprite();
        }
    }

    public bool IsNewObtain => FileID != 0 && Dossier is { IsNew: true };

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // A press keeps the former picture and title.
            if (value == Status.Pressed)
                return;
            ShowSprite();
            if (value == Status.Focus)
            {
                TipsView?.TextTitle.Content = Dossier is { } dossier ? DossierTexts.Local(dossier.Name) : "？？？";
                NoteAsRead();
            }
            // The title is set before this, because the tips view measures its text when it
            // becomes active.
            TipsView?.Object.Active = value == Status.Focus;
        }
    }

    private NpcHistoryInfoStruct? Dossier => HistoryModel.Instance.GetNpcInfoById(FileID, isCreate: false);

    private FileItemListView HostView => field ??= Object.GetAbove<FileItemListView>()!;

    public void OpenFile()
    {
        if (IsAcquiredFile)
            FileSystemView.Instance!.OpenFile(FileID);
        else
            FileSystemView.Instance!.SystemTips.Show(NotAcquired);
    }

    public void NoteAsRead()
    {
        HistoryModel.Instance.SetNpcHistoryNew(FileID, false);
        // The flag in the history and the mark on the place are cleared together, so the mark does
        // not come back at the next activation.
        NewObtainTips.Active = false;
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (FileSystemView.Instance!.TakesPointer)
            ViewStatus = Status.Focus;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (FileSystemView.Instance!.TakesPointer)
            OpenFile();
    }

    protected override void OnActivate()
    {
        // Normal is the starting status, and setting it again draws nothing, so the first picture
        // has to be drawn here.
        ShowSprite();
        NewObtainTips.Active = IsNewObtain;
        Print.Active = IsAcquiredFile;
        if (Dossier is not { } dossier)
            return;
        // The small icon stands in where the dossier has no large one.
        Portrait.Sprite = SpriteAltasManager.Find(dossier.Icon != "" ? dossier.Icon : dossier.LittleIcon);
        Caption.Content = DossierTexts.Local(dossier.Name);
    }

    protected override void OnFrame()
    {
        // The place that the focused list has selected keeps its light; the others go back to
        // normal on release.
        if (Mouse.Up(0) && !(HostView.IsOnFocus && HostView.SelectedItem == this))
            ViewStatus = Status.Normal;
    }

    private void ShowSprite()
    {
        var isFocused = ViewStatus == Status.Focus;
        TargetGraphic.Sprite = IsAcquiredFile ? isFocused ? ObtainFocusSprite : ObtainNormalSprite : isFocused ? NotObtainFocusSprite : NotObtainNormalSprite;
        TargetGraphic.SetNativeSize();
    }
}

/// <summary>The full name of the file that has the focus.</summary>
public sealed class FileTitleTipsView : Component
{
    public required Image ImageBG;
    public required Text TextTitle;

    private const float AroundTheTitle = 40;

    /// <summary>
    /// Text and background get the same height, so a title 60 high makes both 100. It is measured
    /// only on activation.
    /// </summary>
    protected override void OnActivate() => TextTitle.Object.Rect.Height = ImageBG.Object.Rect.Height = TextTitle.PreferredHeight + AroundTheTitle;
}
