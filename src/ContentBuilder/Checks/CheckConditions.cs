using Duskwharf.LevelEdit;

namespace Duskwharf.Building;

/// <summary>Whatever state of an event a row waits for, something gives it. Else the row would wait forever, and nobody would know why.</summary>
internal static class CheckConditions
{
    // What is named in these is only pushed, and then has the states that its own row gives it.
    private static readonly HashSet<string> pushing = new(
        [nameof(LevelEventTrigger.EventIDList), nameof(LevelEventTrigger.ExitEventIDList), nameof(MultiStateTrigger.TriggerModel.EventList), nameof(NPCBase.NPCInfoModel.TalkEventID)],
        StringComparer.OrdinalIgnoreCase);

    public static void Run(SourceFolder source)
    {
        var (rows, given) = (new TableSource(source).Rows, new HashSet<(int Event, EventState State)>());
        foreach (var row in rows.Select(static entry => entry.Row).OfType<EventExDefine>())
        {
            given.Add((row.ID, row.InitState == EventState.Unknown ? EventState.InActivity : row.InitState));
            given.UnionWith(row.SuccCaseStateEnum.Concat(row.FailCaseStateEnum).Select(state => (row.ID, state)));
            given.UnionWith(row.ChangeStateEvtId.Zip(row.ChangeEvtState));
            if (row.MaxTriggerCount > 0)
                given.Add((row.ID, EventState.Complate));
        }

        // What a machine or a puzzle makes of its events is up to its code.
        var held = new Lazy<HashSet<string>>(() => NumbersInTemplates(source));
        foreach (var (row, element) in rows)
        {
            var (field, wanted) = row switch
            {
                EventExDefine story => (nameof(story.IF_Event), story.IF_Event.Zip(story.IF_EventExecuteEnum)),
                MissionDefine mission => (nameof(mission.EventNeeds), mission.EventNeeds.Zip(mission.EventState.Cast<EventState>())),
                _ => ("", []),
            };
            foreach (var (id, state) in wanted.Where(need => need.First != 0 && !given.Contains(need) && !held.Value.Contains($"{need.First}") && !NumbersInCode.Contain(need.First)))
                element.Report(field, $"waits for {id} to be {state}, and nothing gives it that state");
        }
    }

    private static HashSet<string> NumbersInTemplates(SourceFolder source) =>
        [.. ((string[])["templates/", "scenes/", "data/"]).SelectMany(folder => source.Markups(folder)).SelectMany(static file => file.AndAllBelow())
            .SelectMany(static element => element.Fields).Where(static field => !pushing.Contains(field.Name)).SelectMany(static field => field.Value.Split([' ', ',']))];
}
