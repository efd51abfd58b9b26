using Duskwharf.LevelEdit;

namespace Duskwharf.Building;

/// <summary>
/// From every level something that she can act on leads out: to another level, or to the chapter's end. And what the save knows by its number
/// has one of its own, as the others' change with whatever is placed above them.
/// </summary>
internal static class CheckRooms
{
    public static void Run(SourceFolder source)
    {
        foreach (var level in DataConfigContainer.Tables.Level)
        {
            if (Resources.Load<Template>("Levels/" + level.Resource) is not { } room)
                continue;
            var file = $"templates/Levels/{level.Resource}.xml";
            if (!CanBeLeft(level, room))
                ContentProblems.Report(new(file, "nobody can leave this level: no event that is pushed in it opens a door to another, or changes the level"));
            var numbers = room.PeekAll<Box>().Select(static box => box.OwnNumber).ToList();
            if (numbers.Contains(0) || numbers.Distinct().Count() < numbers.Count)
                ContentProblems.Report(new(file, "the save knows a Box by its number: give each an ownNumber that nothing else in the level has"));
        }
    }

    private static bool CanBeLeft(LevelDefine level, Template room)
    {
        var rows = EventModel.Ahead(level.TriggerEvents.Concat(room.PeekAll<LevelObject>().SelectMany(PushedBy)), asThingsStand: false).ToList();
        var changed = rows.SelectMany(row => row.ChangeStateEvtId).ToHashSet();
        return rows.Exists(row => row.IsChapterEnd || (row.ChangeLevel != 0 && row.ChangeLevel != level.ID))
            || room.PeekAll<Door>().Any(door => door.MyTargetPosition.LevelID is var to && to != 0 && to != level.ID && changed.Overlaps(door.StateChangeIDs));
    }

    private static IEnumerable<int> PushedBy(LevelObject thing) => thing switch
    {
        OptionTrigger menu => menu.OptionInfoList.Select(option => option.EventID),
        MultiStateTrigger trigger => trigger.MyModelList.SelectMany(model => model.EventList.Concat(model.OptionInfoList.Select(option => option.EventID))),
        LevelEventTrigger trigger => trigger.EventIDList.Concat(trigger.ExitEventIDList),
        _ => [],
    };
}
