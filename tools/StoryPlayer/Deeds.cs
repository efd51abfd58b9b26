using Duskwharf.ArchiveDef;

namespace Duskwharf.StoryPlay;

/// <summary>What has happened in a game, and stays so for as long as its chapter lasts. It can be read from a save without the game.</summary>
internal static class Deeds
{
    /// <summary>What she would have to do again.</summary>
    public static IEnumerable<string> MissingOf(this ArchiveData saved, IReadOnlyCollection<string> done) => done.Except(Of(saved));

    public static IEnumerable<string> Of(ArchiveData state) =>
    [
        .. state.GameEvent?.DataList.Where(static one => one.TriggerCount > 0).Select(static one => $"event {one.EventId}") ?? [],
        .. state.CaseReductionData?.GraphList.SelectMany(static board => board.AcquiredList).Select(static gear => $"gear {gear.ID}") ?? [],
        .. state.InquiryGameData?.InquiryList.SelectMany(static one => one.AcquireListNew, static (one, clue) => $"clue {clue} of picture {one.Id}") ?? [],
        .. state.DilalogNotebookList.SelectMany(static talk => talk.DialogList).Select(static line => $"line {line}"),
    ];
}
