using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Where events would lead if they were pushed now. Nothing is pushed.</summary>
/// <param name="LeadsOn">To another level, or on in her list of things to do. What she would only hear, see or play does not count.</param>
/// <param name="LevelId">The one level that they lead to. 0 if there is none, or a choice.</param>
public readonly record struct Prospect(bool LeadsOn, int LevelId)
{
    public static Prospect Of(IEnumerable<int> events)
    {
        List<Door>? doors = null;
        List<OperationTable>? hoists = null;
        var rows = EventModel.Ahead(events).ToList();
        var levels = rows.Select(LevelAfter).Where(static id => id != 0).Distinct().ToList();
        return new(levels is not [] || rows.Exists(static row => row is { IsChapterEnd: true } or { LinkMission: not [] } or { DeleteMission: not [] }), levels is [var only] ? only : 0);

        int LevelAfter(EventExDefine row) => row switch
        {
            { ChangeLevel: not 0 and var level } => level,
            _ when HoistFor(row) is { } hoist => hoist.MyTargetPosition.LevelID,
            { ChangeStateEvtId: [] } => 0,
            _ => (doors ??= LevelManager.Instance.GetNowLevel()?.AllBelow<Door>() ?? []).Find(door => door.MyTargetPosition.LevelID != LevelManager.Instance.LevelId && door.StateChangeIDs.Exists(row.ChangeStateEvtId.Contains))?.MyTargetPosition.LevelID ?? 0,
        };

        OperationTable? HoistFor(EventExDefine row) =>
            (hoists ??= LevelManager.Instance.GetNowLevel()?.AllBelow<OperationTable>() ?? []).Find(hoist => hoist.StateChangeIDs.Contains(row.ID));
    }
}
