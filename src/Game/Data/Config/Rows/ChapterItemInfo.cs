namespace Duskwharf.GameDef;

/// <summary>An item that a chapter starts with.</summary>
public sealed class ChapterItemInfo
{
    [Column(0), RefersTo<ItemDefine>] public int ItemID { get; init; }
    [Column(1)] public int ItemCount { get; init; }
}
