/*
 * Pairs an optional EventExDefine with a flag; both start unset.
 */
namespace Duskwharf;

public sealed class GameEventInfo
{
    public EventExDefine? EventEx { get; set; }
    public bool IsParent { get; set; }
}
