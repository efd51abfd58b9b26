namespace Duskwharf;

/// <summary>
/// The pictures that can be shared: three for each chapter. How many chapters are open is a setting of this machine, which
/// the end of a chapter raises, so no new game takes a picture back.
/// </summary>
public sealed class AlbumSystemView : SceneSingleton<AlbumSystemView>
{
    public const string OpenGroupsKey = "NowAlbumGroupNum";

    /// <summary>Its object is all that is seen.</summary>
    public required Animator ViewAnimator;

    public required LittleGameVirtualButton CloseButton;
    public required Template GroupTemplate, ItemTemplate;

    /// <summary>Shown while there is no picture yet.</summary>
    public required SceneObject AlbumAlert;

    public required SceneObject GroupParent;
    public required ScrollView Pages;
    public required KeyNavigator Navigator;

    private KeyTarget? followed;

    /// <summary>The chapters, in their order.</summary>
    public List<int> Groups { get; } = [];

    /// <summary>The chapter of each picture.</summary>
    public Dictionary<int, int> Items { get; } = [];

    public void Open()
    {
        Init();
        ViewAnimator.Object.Active = true;
    }

    public void Close() => ViewAnimator.Object.Active = false;

    public void Init()
    {
        ClearItem();
        var open = Math.Clamp(Stored.GetInt(OpenGroupsKey), 0, Groups.Count);
        AlbumAlert.Active = open == 0;
        Groups.Take(open).ToList().ForEach(id => CreateNewGroup(id));
    }

    public void ClearItem() => GroupParent.Children.ToList().ForEach(static group => group.DestroyNow());

    public AlbumGroup CreateNewGroup(int id)
    {
        var group = Templates.Make(GroupTemplate, GroupParent).Need<AlbumGroup>();
        group.Name(Groups.IndexOf(id));
        foreach (var (picture, _) in Items.Where(item => item.Value == id))
            CreateNewItem(picture, group.GridRT.Object);
        group.UpdateRect();
        return group;
    }

    public void CreateNewItem(int id, SceneObject parent)
    {
        var item = Templates.Make(ItemTemplate, parent).Need<AlbumItem>();
        (item.id, item.NodeName.Content, item.AlbumImage.Sprite) = (id, $"{id}", Resources.Load<Sprite>($"Album/{id}album"));
        item.onItemClick += onItemClick;
    }

    public void onItemClick(AlbumItem item)
    {
        Debugger.Log($"{item.id}");
        Messenger.Broadcast(Messenger.OpenSharePanel, item.id);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        GetAlbumInfo();
        CloseButton.onClick += Close;
    }

    protected override void OnStartup() => Close();

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, Close);

    // The spread of the picture that has the focus lies open.
    protected override void OnLateFrame()
    {
        if (Navigator.Current == followed)
            return;
        followed = Navigator.Current;
        if (followed?.Object.GetAbove<AlbumGroup>() is { } group)
            Pages.Offset = GroupParent.Rect.Bounds.Max.Y - group.MyRT.Bounds.Max.Y;
    }

    private void GetAlbumInfo()
    {
        const int chaptersWithPictures = 4, chapters = 5, picturesInEach = 3;
        for (var chapter = 1; chapter <= chapters; chapter++)
        {
            Groups.Add(1000 + chapter);
            for (var place = 1; place <= picturesInEach && chapter <= chaptersWithPictures; place++)
                Items[10000 + 10 * chapter + place] = 1000 + chapter;
        }
    }
}

/// <summary>A chapter of the album.</summary>
public sealed class AlbumGroup : Component
{
    public required Text NameText;
    public required Rect MyRT, TitleRT, GridRT;

    /// <summary>The chapters' names, in their order.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> Names = [];

    public void Name(int place)
    {
        if (place >= 0 && place < Names.Count)
            NameText.Content = LocalizationManager.Instance.GetCurLocal(Names[place]);
    }

    public void UpdateRect() => MyRT.Height = GridRT.Height - GridRT.Object.LocalPosition.Y;

    protected override void OnFrame() => UpdateRect();
}

/// <summary>A picture of the album.</summary>
public sealed class AlbumItem : Component
{
    public required LittleGameVirtualButton MyButton;
    public required Text NodeName;
    public required Image AlbumImage;

    public event Action<AlbumItem>? onItemClick;

    public event Action<AlbumItem>? onItemSelectMouse;

    [NotData]
    public int id { get; set; }

    public void Click() => onItemClick?.Invoke(this);

    public void SelectMouse() => onItemSelectMouse?.Invoke(this);

    protected override void OnStartup()
    {
        MyButton.onClick += Click;
        MyButton.onFocus += SelectMouse;
    }
}
