using Duskwharf.LittleGame.Memotip;

namespace Duskwharf;

/// <summary>
/// What the story still owes her for a deed of long ago. A game could be ended while she looked at what the deed had brought: it was kept,
/// and what it led to was not. So whatever she has made or read, and whose event has never run, is counted as the game is loaded.
/// </summary>
public static class Arrears
{
    /// <summary>Adds it to what is to come.</summary>
    public static void Note(ArchiveData state)
    {
        if (state.StoryToCome is { IsInOrder: false } story)
            CallTheCameraBackLast(story.EventList);
        var hasRun = state.GameEvent?.DataList.Where(static one => one.TriggerCount > 0).Select(static one => one.EventId) ?? [];
        var forgotten = Deeds(state).Except([0, .. hasRun, .. state.StoryToCome?.EventList ?? []]).ToList();
        if (forgotten is not [])
            (state.StoryToCome ??= new()).EventList.AddRange(forgotten);
    }

    // Called back before it has gone, it would stay away for good, and her control with it.
    private static void CallTheCameraBackLast(List<int> events)
    {
        var calls = events.FindAll(static id => EventModel.GetNormalEventEx(id) is { CameraMoveTarget: CameraMoveTargetManager.Back });
        events.RemoveAll(calls.Contains);
        events.AddRange(calls);
    }

    /// <summary>By the event that each leads to.</summary>
    private static IEnumerable<int> Deeds(ArchiveData state)
    {
        var made = state.GameItem?.DataList.Select(static thing => ItemModel.GetNormalItemInfoDefine(thing.ItemId)?.ItemEvent ?? 0) ?? [];
        if (state.MemoTipsData?.TipsList.SelectMany(static notes => notes.CheckedList).ToList() is not [_, ..] read)
            return made;
        var notes = Resources.Load<Template>(MemoTipsManager.BoardTemplate)!.PeekAll<MemoTipConfig>();
        return made.Concat(read.Select(place => notes.ElementAtOrDefault(place)?.EventId ?? 0));
    }
}
