namespace Duskwharf;

/// <summary>The state and trigger count of every numbered event. It indexes the very records of the working game state.</summary>
public sealed class EventModel : PlainSingleton<EventModel>
{
    private readonly Dictionary<int, EventStruct> _EventDataList = [];

    private static ArchiveData? _Db => PlayerSys.Instance.Archive;

    public static EventExDefine? GetNormalEventEx(int evtId) => DataConfigContainer.Tables.GetEventExByID(evtId);

    /// <summary>The rows that follow a row, without those that are missing.</summary>
    public static IEnumerable<EventExDefine> Following(EventExDefine row) => row.TriggerEventList.Select(GetNormalEventEx).OfType<EventExDefine>();

    /// <summary>All rows that would act if events were pushed. Nothing is pushed.</summary>
    /// <param name="asThingsStand">Else in whatever state the story may be.</param>
    public static IEnumerable<EventExDefine> Ahead(IEnumerable<int> events, bool asThingsStand = true)
    {
        var (seen, open) = (new HashSet<int>(), new Stack<int>(events));
        while (open.TryPop(out var id))
        {
            if (!seen.Add(id) || GetNormalEventEx(id) is not { } row || (asThingsStand && Instance.GetEventState(id) == EventState.Complate))
                continue;
            var acts = !asThingsStand || NewEventHandle.ConditionsHold(row);
            if (!acts || !asThingsStand)
                row.FailTriggerEventList.ForEach(open.Push);
            if (!acts)
                continue;
            yield return row;
            row.TriggerEventList.ForEach(open.Push);
            open.Push(DataConfigContainer.Tables.GetLevelMovieByID(row.ChangeAniScene)?.MovieOverEventID ?? 0);
            open.Push(DataConfigContainer.Tables.GetResearchByID(row.ResearchAnimID)?.FinalEventID ?? 0);
        }
    }

    /// <summary>What is said at an event, or right after it; 0 for nothing.</summary>
    public static int FirstLineOf(EventExDefine row) =>
        row.ViewDialog != 0 ? row.ViewDialog : Following(row).Select(next => next.ViewDialog).FirstOrDefault(line => line != 0);

    /// <summary>False for 0, which stands for no event.</summary>
    public static bool IsIn(int evtId, EventState state) => evtId != 0 && Instance.GetEventState(evtId) == state;

    /// <summary>Does nothing for 0. Tells no observer.</summary>
    public static void SetIfAny(int evtId, EventState state)
    {
        if (evtId != 0)
            Instance.SetEventState(evtId, state);
    }

    public EventState GetEventState(int evtId) => (EventState)HasEventTryAdd(evtId).State;

    /// <summary>Tells no observer.</summary>
    public void SetEventState(int evtId, EventState state) => HasEventTryAdd(evtId).State = (int)state;

    public int GetEventTriggerCount(int evtId) => _EventDataList.GetValueOrDefault(evtId)?.TriggerCount ?? 0;

    public void AddEventTriggerCount(int evtId, int count) => HasEventTryAdd(evtId).TriggerCount += count;

    /// <summary>Gives the event's record, making it first if need be.</summary>
    public EventStruct HasEventTryAdd(int evtId)
    {
        if (_EventDataList.TryGetValue(evtId, out var known))
            return known;
        var row = GetNormalEventEx(evtId);
        if (row is null)
            Debugger.LogError("EventModel : HasEventTryAdd => Don't Find Normal Evt : " + evtId);
        var record = new EventStruct { EventId = evtId, State = (int)(row is { InitState: not EventState.Unknown } ? row.InitState : EventState.InActivity) };
        (_Db!.GameEvent ??= new()).DataList.Add(record);
        return _EventDataList[evtId] = record;
    }

    /// <summary>Forgets the events that are not to be kept. Of two records with the same number, the first counts.</summary>
    public void LoadEvent()
    {
        _EventDataList.Clear();
        if (_Db is null)
            Debugger.LogError("EventModel : LoadEvent => GetArchiveData is Null");
        _Db?.GameEvent?.DataList.RemoveAll(record => GetNormalEventEx(record.EventId) is { IsNotSaveState: true } || !_EventDataList.TryAdd(record.EventId, record));
    }
}
