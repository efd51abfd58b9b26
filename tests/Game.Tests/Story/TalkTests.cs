/*
 * Searches the game's data, without playing, for talks that could be had twice. SaidAgain goes
 * from a talk to the events that follow its success or failure and collects in asked what the way
 * there depended on. A talk passes if it, or an event its lines lead to, changes one of those.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf.Tests.Story;

public sealed class TalkTests
{
    // With these she leaves the place.
    private static readonly int[] lastTalks = [11014030, 11134017];

    /// <summary>A talk changes something that led to it, so whoever asks again is told something else. A single line may come again.</summary>
    [Fact]
    public void NobodyHasTheSameTalkTwice()
    {
        using var e = Playing.Bare();
        var people = DataConfigContainer.Tables.Level.SelectMany(row => Resources.Load<Template>($"Levels/{row.Resource}")!.PeekAll<NPCBase>());
        Assert.Empty(people.SelectMany(static npc => npc.MyNPCModelList.SelectMany(model => SaidAgain(model.TalkEventID, [.. npc.StateChangeIDs]))).Distinct());
    }

    private static IEnumerable<string> SaidAgain(int id, HashSet<int> asked)
    {
        if (lastTalks.Contains(id) || EventModel.GetNormalEventEx(id) is not { } row)
            return [];
        // A new set, so that what one branch asks for does not count for its siblings.
        asked = [.. asked, .. row.IF_Event];
        var lines = Lines(row.ViewDialog);
        var follows = EventModel.Ahead(lines.SelectMany(static line => line.EventId), asThingsStand: false);
        // A talk with a line that fills SetRead is let through as well.
        var isSaidAgain = lines.Count > 1 && !lines.Exists(static line => line.SetRead is not []) && !follows.Prepend(row).SelectMany(Changes).Any(asked.Contains);
        return row.TriggerEventList.Concat(row.FailTriggerEventList).SelectMany(next => SaidAgain(next, asked)).Concat(isSaidAgain ? [$"{row.ID} {row.Name}"] : []);
    }

    /// <summary>
    /// The row's own ID counts as changed only if SuccCaseStateEnum is filled.
    /// </summary>
    private static IEnumerable<int> Changes(EventExDefine row) => row.SuccCaseStateEnum is [] ? row.ChangeStateEvtId : row.ChangeStateEvtId.Append(row.ID);

    private static List<DialogDefine> Lines(int first)
    {
        var lines = new List<DialogDefine>();
        for (var open = new Stack<int>([first]); open.TryPop(out var id);)
        {
            // Answers may lead back to earlier lines; passing over those ends the loop.
            if (DialogModel.GetNormalDialogDefine(id) is not { } line || lines.Contains(line))
                continue;
            lines.Add(line);
            line.NextId.ForEach(open.Push);
        }
        return lines;
    }
}
