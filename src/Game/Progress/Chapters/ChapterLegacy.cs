namespace Duskwharf;

/// <summary>
/// What a chapter takes over from the one before, while it forgets the rest: the puzzles that have been solved, and what else in the town stays
/// as she has left it.
/// </summary>
public sealed class ChapterLegacy
{
    private readonly List<EventStruct> events = [];
    private readonly List<LittleGameStruct> progress = [];
    private readonly ElectricSystemData? power;
    private readonly SignalLightData? signals;
    private readonly WinebottleGame? bottles;

    /// <param name="last">Leaves nothing if another chapter comes after it: she begins with this one.</param>
    public ChapterLegacy(ArchiveData? last, ChapterDefine chapter)
    {
        var tables = DataConfigContainer.Tables;
        if (last is not { GameEvent.DataList: var known } || tables.GetChapterByID(last.CurrentChapterID)?.NextChapterID != chapter.ID)
            return;
        (power, signals, bottles) = (last.ElectricSystemData, last.SignalLightData, last.WinebottleGameData);

        // The story waits for those on the roads to come.
        var hasRun = known.Where(static record => record.TriggerCount > 0).Select(static record => record.EventId).ToHashSet();
        var solved = tables.LittleGame.FindAll(game => (game.Chapter == 0 || SolvedPuzzles.IsBehind(game, chapter.ID)) && game.SuccTriggerEvent.Exists(hasRun.Contains));
        progress.AddRange(last.LittleGame?.DataList.Where(record => solved.Exists(game => game.ID == record.LittleGameId)) ?? []);

        var ends = solved.SelectMany(static game => game.SuccTriggerEvent).Select(EventModel.GetNormalEventEx).OfType<EventExDefine>()
            .SelectMany(static row => row.ChangeStateEvtId.Prepend(row.ID)).ToHashSet();
        events.AddRange(known.Where(record => ends.Contains(record.EventId) || EventModel.GetNormalEventEx(record.EventId) is { IsLasting: true }));
    }

    public void HandTo(ArchiveData state)
    {
        state.GameEvent!.DataList.AddRange(events);
        state.LittleGame!.DataList.AddRange(progress);
        (state.ElectricSystemData, state.SignalLightData, state.WinebottleGameData) = (power, signals, bottles);
    }
}
