using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The title's list of save points, by chapter.</summary>
[NeedsStates("", "Open", "Close", In = "templates/StartSceneUI/NodeArchiveView.xml")]
public sealed class NodeArchiveView : SaveListView
{
    private const float MoveSpeed = 10;

    private static readonly int[] neverListed = [3401, 1010];

    public required ScrollView Scroll;
    public required Template GroupTemplate, ItemTemplate, AheadTemplate;

    private readonly Dictionary<int, NodeArchiveGroup> GroupDic = [];
    private readonly Slot scrolling = new();

    private SceneObject Content => Scroll.Content!.Object;

    protected override void Rebuild()
    {
        Array.ForEach(Content.Children, group => group.DestroyNow());
        GroupDic.Clear();
        foreach (var point in ArchiveManager.Instance.MainArchive.NodeArchiveList.Where(point => !neverListed.Contains(point.NodeID)))
        {
            if (DataConfigContainer.Tables.GetArchiveNodeByID(point.NodeID) is not { } row)
            {
                Debugger.LogError($"未找到ID={point.NodeID}的节点信息");
            }
            else if (GroupOf(row.ChapterID) is { } group)
            {
                var entry = Templates.Make(ItemTemplate, group.Grid.Object).Need<NodeArchiveItem>();
                entry.NodeDef = row;
                ItemList.Add(entry);
            }
        }
        foreach (var (chapterID, group) in GroupDic)
            ShowWhatIsAhead(chapterID, group);
    }

    /// <summary>The chapter's other save points have their places already.</summary>
    private void ShowWhatIsAhead(int chapterID, NodeArchiveGroup group)
    {
        var points = DataConfigContainer.Tables.ArchiveNode.Count(row => row.ChapterID == chapterID && !neverListed.Contains(row.ID));
        for (var ahead = points - group.Grid.Object.Children.Length; ahead > 0; ahead--)
            Templates.Make(AheadTemplate, group.Grid.Object);
    }

    protected override void Load(SaveEntry entry)
    {
        PlayerSys.Instance.BindArchieve(((NodeArchiveItem)entry).NodeDef!.ID);

        // Or a failure before the next save would go back to another game than this one.
        ArchiveManager.Instance.AddArchiveData(PlayerSys.Instance.Archive!);
        LevelRoot.TransformWithDoor = true;
        SceneLoader.LoadScene(SceneLoader.Loading);
    }

    protected override void OnSelected(SaveEntry entry)
    {
        var group = entry.Object.GetAbove<NodeArchiveGroup>()!;
        var (view, shown) = (Content.Parent!.Rect.Bounds, entry.Object.Rect.Bounds);

        // The first row of a chapter brings its title along.
        var top = shown.Max.Y >= group.Grid.Bounds.Max.Y - 1 ? group.Object.Rect.Bounds.Max.Y : shown.Max.Y;
        scrolling.Routine = Run(ScrollBy(top > view.Max.Y ? view.Max.Y - top : Math.Max(0, view.Min.Y - shown.Min.Y)));
    }

    private NodeArchiveGroup? GroupOf(int chapterID)
    {
        if (GroupDic.TryGetValue(chapterID, out var group))
            return group;
        if (DataConfigContainer.Tables.GetChapterByID(chapterID) is not { } chapter)
        {
            Debugger.LogError($"未找到ID={chapterID}的章节信息");
            return null;
        }
        group = GroupDic[chapterID] = Templates.Make(GroupTemplate, Content).Need<NodeArchiveGroup>();
        group.Title.Content = chapter.Name == 0 ? "?????" : LocalizationManager.Instance.GetCurLocal(chapter.Name);
        return group;
    }

    private IEnumerator ScrollBy(float shift)
    {
        for (var (start, way) = (Scroll.Offset, 0f); way < 1;)
        {
            Scroll.Offset = Mathx.Lerp(start, start + shift, way += Clock.RealStep * MoveSpeed);
            yield return null;
        }
    }
}

/// <summary>A chapter's title and the grid of its save points. Its layout makes it as high as the two.</summary>
public sealed class NodeArchiveGroup : Component
{
    public required Text Title;
    public required Rect Grid;
}

public sealed class NodeArchiveItem : SaveEntry
{
    public required Text DescriptionText;

    [NotData]
    public ArchiveNodeDefine? NodeDef
    {
        get;
        set
        {
            field = value;
            NameText.Content = LocalizationManager.Instance.GetCurLocal(value?.Name ?? 0);
            DescriptionText.Content = LocalizationManager.Instance.GetCurLocal(value?.TextNode ?? 0);
            Icon.Sprite = SpriteAltasManager.Find(value is { IconNode: not "" } ? value.IconNode : "UINone");
        }
    }
}
