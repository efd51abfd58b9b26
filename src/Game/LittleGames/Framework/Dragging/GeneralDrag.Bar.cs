namespace Duskwharf;

// The bar of sources, a page at a time.
public sealed partial class GeneralDrag
{
    private const float ColumnStep = 1.5f;

    private static readonly Vector3 elsewhere = new(1000);

    /// <summary>Without both, all sources are on one page and stay where the template puts them.</summary>
    public DragButton? last, next;

    /// <summary>Sources on a page.</summary>
    public int viewCount = 4;

    private readonly List<DragItem> sources = [];
    private readonly List<Vector3> recordPosition = [];
    private int curPage;

    public DragItem[] Sources => [.. sources];

    private int PageCount => sources.Count / viewCount;

    /// <summary>Puts a record into the first free slot; none when the bar is full.</summary>
    public DragItem? AddSourceItem(DragItemData record)
    {
        if (FindEmpty() is not { } slot)
        {
            Log.Error("道具栏已满无法添加");
            return null;
        }
        (record.SourceDragItem, slot.BindData) = (slot, record);
        RefreshActive();
        return slot;
    }

    public DragItem? AddSourceItem(int blockIndex, DragItemData record)
    {
        record.SourceDragItem = FindBlock(blockIndex);
        record.SourceDragItem?.BindData = record;
        RefreshActive();
        return record.SourceDragItem;
    }

    public DragItem? AddSourceItem(int blockIndex, Sprite? source, Sprite? drag, Sprite? receive) =>
        AddSourceItem(blockIndex, new() { Source = source, Drag = drag, Receive = receive });

    /// <summary>Takes its record out of the bar, and closes the gap.</summary>
    public void RemoveSource(DragItem? slot)
    {
        if (slot is null)
            return;
        slot.RemoveBindDataDirect();
        SortSource();
        slot.Object.Active = false;
    }

    /// <summary>Packs the records to the front, in their order.</summary>
    public void SortSource()
    {
        var records = sources.Select(slot => slot.BindData).OfType<DragItemData>().ToList();
        sources.ForEach(slot => slot.RemoveBindDataDirect());
        records.ForEach(record => AddSourceItem(record));
    }

    public DragItem? FindBlock(int index) => sources.ElementAtOrDefault(index);

    public DragItem? FindEmpty() => sources.Find(slot => slot.BindData is null);

    /// <summary>Shows the sources that hold something, when the changes of this moment have settled.</summary>
    public void RefreshActive()
    {
        Routines.Run(Refresh(), this);

        IEnumerator Refresh()
        {
            yield return Wait.EndOfFrame;
            yield return Wait.EndOfFrame;
            yield return Wait.EndOfFrame;
            sources.ForEach(slot => slot.Object.Active = slot.BindData is not null);
        }
    }

    public void RefreshButton()
    {
        last?.Object.Active = curPage > 0;
        next?.Object.Active = curPage < PageCount - 1;
    }

    /// <summary>Paging moves the slots, and neither shows nor hides them.</summary>
    public void RefreshAllSourceActive()
    {
        for (var i = 0; i < sources.Count; i++)
            sources[i].Object.Position = i / viewCount == curPage ? recordPosition[i] : elsewhere;
    }

    public void SortSourceItemPosition()
    {
        for (var i = 0; i < sources.Count; i++)
            sources[i].Object.LocalPosition = new(0, -ColumnStep * i, 0);
    }

    private void InitializeBar()
    {
        foreach (var slot in dragItems.Where(slot => slot.BlockType == DragItemType.Source))
        {
            sources.Add(slot);
            recordPosition.Add(slot.Object.Position);
            slot.Object.Active = false;
        }
        if (last is null || next is null)
            return;
        TurnTo(0);
        last.OnClickEvt += () => TurnTo(Math.Max(0, curPage - 1));
        next.OnClickEvt += () => TurnTo(Math.Min(PageCount, curPage + 1));
    }

    private void TurnTo(int page)
    {
        curPage = page;
        RefreshAllSourceActive();
        RefreshButton();
    }
}
