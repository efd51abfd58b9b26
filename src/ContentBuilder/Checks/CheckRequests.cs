using Duskwharf.LevelEdit;

namespace Duskwharf.Building;

/// <summary>What a thing asks for can be given to it, and something comes of each. Else she would stand before it with the right thing in her hand.</summary>
internal static class CheckRequests
{
    public static void Run(SourceFolder source)
    {
        foreach (var trigger in source.Markups("templates/").SelectMany(static file => file.AndAllBelow()).Where(static element => element.Name == nameof(ItemUseTrigger)))
        {
            var (items, events) = (NumbersIn(trigger, "itemIDs"), NumbersIn(trigger, "eventIDList"));
            if (events.Length < items.Length)
                trigger.Report("eventIDList", $"has {events.Length} entries and needs {items.Length}, one for each item");
            foreach (var item in items.Where(static item => int.TryParse(item, out var id) && DataConfigContainer.Tables.GetItemByID(id) is { IsNotUse: true }))
                trigger.Report("itemIDs", $"asks for {item}, which cannot be used: its row says {nameof(ItemDefine.IsNotUse)}");
        }
    }

    private static string[] NumbersIn(Markup trigger, string field) => (trigger[field] ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
}
