namespace Duskwharf;

/// <summary>
/// What a chapter takes over while it forgets the rest: the puzzles that have been solved, and what else in the town stays as she has left it.
/// The puzzles on the roads of earlier chapters count as solved even where those have not been played, and those on the roads to come do not,
/// since the story waits for them.
/// </summary>
public sealed class ChapterLegacy
{
    private readonly List<EventStruct> events = [];
    private readonly List<LittleGameStruct> progress = [];
    private readonly ElectricSystemData? power;
    private readonly SignalLightData? signals;
    private readonly WinebottleGame? bottles;

    /// <param name="last">The state of the chapter before. That of any other is passed over.</param>
    public ChapterLegacy(ArchiveData? last, ChapterDefine chapter)
    {
        var tables = DataConfigContainer.Tables;
        List<EventStruct> known = [];
        if (last is not null && tables.GetChapterByID(last.CurrentChapterID)?.NextChapterID == chapter.ID)
        {
            known.AddRange(last.GameEvent?.DataList ?? []);
            (power, signals, bottles) = (last.ElectricSystemData, last.SignalLightData, last.WinebottleGameData);
        }
        events.AddRange(known.Where(static record => EventModel.GetNormalEventEx(record.EventId) is { IsLasting: true }));

        var roads = tables.Chapter.TakeWhile(earlier => earlier.ID != chapter.ID).Select(static earlier => earlier.ID).ToList();
        var solved = known.Where(static record => record.TriggerCount > 0).Select(static record => record.EventId).ToHashSet();
        foreach (var game in tables.LittleGame.Where(game => game.Chapter == 0 ? game.SuccTriggerEvent.Exists(solved.Contains) : roads.Contains(game.Chapter)))
        {
            game.SuccTriggerEvent.ForEach(CountAsRun);
            progress.AddRange(last?.LittleGame?.DataList.Where(record => record.LittleGameId == game.ID) ?? []);
        }
    }

    public void HandTo(ArchiveData state)
    {
        state.GameEvent!.DataList.AddRange(events);
        state.LittleGame!.DataList.AddRange(progress);
        (state.ElectricSystemData, state.SignalLightData, state.WinebottleGameData) = (power, signals, bottles);
    }

    // With what it changes, and without what the story made of it then.
    private void CountAsRun(int eventId)
    {
        if (EventModel.GetNormalEventEx(eventId) is not { } row)
            return;
        Note(eventId, row.SuccCaseStateEnum.FirstOrDefault(EventState.InActivity)).TriggerCount = 1;
        foreach (var (changed, state) in row.ChangeStateEvtId.Zip(row.ChangeEvtState))
            Note(changed, state);
    }

    private EventStruct Note(int eventId, EventState state)
    {
        var record = events.Find(known => known.EventId == eventId);
        if (record is null)
            events.Add(record = new() { EventId = eventId });
        record.State = (int)state;
        return record;
    }
}
