using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Where events would lead if they were pushed now. Nothing is pushed.</summary>
/// <param name="LeadsOn">To another level, or on in her list of things to do. What she would only hear, see or play does not count.</param>
/// <param name="LevelId">The one level that they lead to. 0 if there is none, or a choice.</param>
public readonly record struct Prospect(bool LeadsOn, int LevelId)
{
    public static Prospect Of(IEnumerable<int> events)
    {
        var (leadsOn, levels, known, open) = (false, new HashSet<int>(), new HashSet<int>(), new Stack<int>(events));
        List<Door>? doors = null;
        while (open.TryPop(out var id))
        {
            if (!known.Add(id) || EventModel.GetNormalEventEx(id) is not { } row)
                continue;
            if (EventModel.Instance.GetEventState(id) == EventState.Complate)
            {
                row.CompleteEventList.ForEach(open.Push);
                continue;
            }
            if (!NewEventHandle.ConditionsHold(row))
            {
                row.FailTriggerEventList.ForEach(open.Push);
                continue;
            }
            var door = row.ChangeStateEvtId is [] ? null : (doors ??= LevelManager.Instance.GetNowLevel()?.AllBelow<Door>() ?? []).Find(door => door.MyTargetPosition.LevelID != LevelManager.Instance.LevelId && door.StateChangeIDs.Exists(row.ChangeStateEvtId.Contains));
            if ((row.ChangeLevel != 0 ? row.ChangeLevel : door?.MyTargetPosition.LevelID ?? 0) is not 0 and var level)
            {
                levels.Add(level);
                continue;
            }
            leadsOn |= row is { IsChapterEnd: true } or { LinkMission: not [] } or { DeleteMission: not [] };
            row.TriggerEventList.ForEach(open.Push);
            open.Push(DataConfigContainer.Tables.GetLevelMovieByID(row.ChangeAniScene)?.MovieOverEventID ?? 0);
        }
        return new(leadsOn || levels.Count > 0, levels.Count == 1 ? levels.First() : 0);
    }
}
