namespace Duskwharf;

/// <summary>
/// What a chapter takes over from the one before, while it forgets the rest: the puzzles, and what else in the town stays as she has left it.
/// Where that chapter has not been played, the puzzles on its road count as solved all the same.
/// </summary>
public sealed class ChapterLegacy
{
    private const int PuzzleNumbers = 12, NumbersOfAKind = 1_000_000;

    private readonly ArchiveData kept = new();
    private readonly List<EventStruct> events = [];

    public ChapterLegacy(ArchiveData? last, ChapterDefine chapter)
    {
        var tables = DataConfigContainer.Tables;
        if (last is not null && tables.GetChapterByID(last.CurrentChapterID)?.NextChapterID == chapter.ID)
        {
            events.AddRange(last.GameEvent?.DataList.Where(static record => IsLasting(record.EventId)) ?? []);
            (kept.LittleGame, kept.RegulatorGame, kept.WinebottleGameData) = (last.LittleGame, last.RegulatorGame, last.WinebottleGameData);
            (kept.ElectricSystemData, kept.SignalLightData) = (last.ElectricSystemData, last.SignalLightData);
        }
        foreach (var game in tables.LittleGame.Where(game => game.Chapter != 0 && PlaceOf(game.Chapter) < PlaceOf(chapter.ID)))
            game.SuccTriggerEvent.ForEach(CountAsRun);
    }

    public void HandTo(ArchiveData state)
    {
        state.GameEvent!.DataList.AddRange(events);
        (state.LittleGame, state.RegulatorGame, state.WinebottleGameData) = (kept.LittleGame ?? state.LittleGame, kept.RegulatorGame, kept.WinebottleGameData);
        (state.ElectricSystemData, state.SignalLightData) = (kept.ElectricSystemData, kept.SignalLightData);
    }

    private static bool IsLasting(int eventId) => eventId / NumbersOfAKind == PuzzleNumbers || EventModel.GetNormalEventEx(eventId) is { IsLasting: true };

    private static int PlaceOf(int chapter) => DataConfigContainer.Tables.Chapter.FindIndex(row => row.ID == chapter);

    private void CountAsRun(int eventId)
    {
        if (EventModel.GetNormalEventEx(eventId) is not { } row || events.Exists(record => record.EventId == eventId && record.TriggerCount > 0))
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
