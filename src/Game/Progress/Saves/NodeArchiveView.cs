/*
 * Builds the chapters and their save points anew at each activation, from the config tables and
 * the ids in the main archive. A chapter appears once at least one of its listed points has been
 * reached, and its other points then stand as placeholders that cannot be chosen. The base class
 * handles choosing and confirming, and calls back here to scroll to the chosen entry or to load it
 * through the loading scene.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The title's list of save points, in the order of the story. One that she has not come to yet has its place already.</summary>
[NeedsStates("", "Open", "Close", In = "templates/StartSceneUI/NodeArchiveView.xml")]
public sealed class NodeArchiveView : SaveListView
{
    private const float MoveSpeed = 10;

    /// <summary>
    /// Taken out of both the reached ids and the rows of a chapter, so reaching only these does not
    /// make a chapter appear.
    /// </summary>
    private static readonly int[] neverListed = [3401, 1010];

    public required ScrollView Scroll;
    public required Template GroupTemplate, ItemTemplate, AheadTemplate;

    private readonly Slot scrolling = new();

    private SceneObject Content => Scroll.Content!.Object;

    protected override void Rebuild()
    {
        // The groups of the last opening go at once, or they would stand beside the new ones.
        Array.ForEach(Content.Children, group => group.DestroyNow());
        var tables = DataConfigContainer.Tables;
        var reached = ArchiveManager.Instance.MainArchive.NodeArchiveList.Select(static point => point.NodeID).Except(neverListed).ToHashSet();
        // Such an id is only logged. The entries are made from table rows, so it gets no place in
        // the list.
        foreach (var unknown in reached.Where(node => tables.GetArchiveNodeByID(node) is null))
            Debugger.LogError($"未找到ID={unknown}的节点信息");
        foreach (var chapter in tables.Chapter)
        {
            var points = tables.ArchiveNode.FindAll(row => row.ChapterID == chapter.ID && !neverListed.Contains(row.ID));
            if (points.Exists(row => reached.Contains(row.ID)))
                ShowChapter(chapter, points, reached);
        }
    }

    protected override void Load(SaveEntry entry)
    {
        // NodeDef is set on each entry before it joins ItemList, so it is not null here. The point
        // must be bound before the scene change begins.
        PlayerSys.Instance.BindArchieve(((NodeArchiveItem)entry).NodeDef!.ID);
        LevelRoot.TransformWithDoor = true;
        SceneLoader.LoadScene(SceneLoader.Loading);
    }

    protected override void OnSelected(SaveEntry entry)
    {
        var group = entry.Object.GetAbove<NodeArchiveGroup>()!;
        // The parent of the content is the window through which the list is seen.
        var (view, shown) = (Content.Parent!.Rect.Bounds, entry.Object.Rect.Bounds);

        // The first row of a chapter brings its title along.
        var top = shown.Max.Y >= group.Grid.Bounds.Max.Y - 1 ? group.Object.Rect.Bounds.Max.Y : shown.Max.Y;
        // Y grows upwards. With a view from 100 to 500, a top of 560 gives a shift of -60, a
        // bottom of 40 gives 60, and an entry wholly inside gives 0. If both ends stick out, the
        // top wins.
        scrolling.Routine = RunNow(ScrollBy(top > view.Max.Y ? view.Max.Y - top : Math.Max(0, view.Min.Y - shown.Min.Y)));
    }

    private void ShowChapter(ChapterDefine chapter, List<ArchiveNodeDefine> points, HashSet<int> reached)
    {
        var group = Templates.Make(GroupTemplate, Content).Need<NodeArchiveGroup>();
        group.Title.Content = chapter.Name == 0 ? "?????" : LocalizationManager.Instance.GetCurLocal(chapter.Name);
        foreach (var row in points)
        {
            var place = Templates.Make(reached.Contains(row.ID) ? ItemTemplate : AheadTemplate, group.Grid.Object);
            // A placeholder without this component keeps its place in the grid but stays out of
            // ItemList, so neither keys nor clicks handled by the base class reach it.
            if (place.Get<NodeArchiveItem>() is not { } entry)
                continue;
            entry.NodeDef = row;
            ItemList.Add(entry);
        }
    }

    private IEnumerator ScrollBy(float shift)
    {
        // Starts from the present offset, as the shift was measured there too. It ends once the
        // steps add up to 0.1: with steps of 0.025, after about four frames.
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
        // Null clears the entry to text id 0 and the "UINone" icon, which also serves a row
        // without an icon.
        set
        {
            field = value;
            NameText.Content = LocalizationManager.Instance.GetCurLocal(value?.Name ?? 0);
            DescriptionText.Content = LocalizationManager.Instance.GetCurLocal(value?.TextNode ?? 0);
            Icon.Sprite = SpriteAltasManager.Find(value is { IconNode: not "" } ? value.IconNode : "UINone");
        }
    }
}
