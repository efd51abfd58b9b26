/*
 * Takes each event that opens a talk and sets the camera, itself or through what follows it.
 * LastLinesOf walks that talk to its ends, and GivesTheViewBack looks through the events of each
 * end for one that releases the camera. The walk uses the loaded tables, but reports go to the
 * source rows, so both must hold the same lines.
 */
namespace Duskwharf.Building;

/// <summary>A talk for which the camera comes near gives the view back with its last line, whatever she has answered. Else it would stay there.</summary>
internal static class CheckTalks
{
    private static Config Tables => DataConfigContainer.Tables;

    public static void Run(SourceFolder source)
    {
        var lines = new TableSource(source).Rows.Where(static entry => entry.Row is DialogDefine).ToLookup(static entry => ((DialogDefine)entry.Row).ID, static entry => entry.Source);
        foreach (var talk in Tables.EventEx.Where(static row => row.ViewDialog != 0 && EventModel.Following(row).Append(row).Any(static view => view.CameraSize is not [])))
        {
            foreach (var last in LastLinesOf(talk.ViewDialog).Where(static line => !GivesTheViewBack(line)))
                lines[last.ID].First().Report(nameof(last.EventId), $"ends a talk ({talk.ID}) for which the camera has come near, and does not send it back, as 2 does");
        }
    }

    private static IEnumerable<DialogDefine> LastLinesOf(int first)
    {
        // Answers may lead back to earlier lines: with 1 to 2 and 2 to 1, the second visit to 1 is
        // skipped, so the walk ends. Numbers without a line are skipped too.
        var (seen, open) = (new HashSet<int>(), new Stack<int>([first]));
        while (open.TryPop(out var id))
        {
            if (!seen.Add(id) || Tables.GetDialogByID(id) is not { } line)
                continue;
            line.NextId.ForEach(open.Push);
            if (line.NextId is [])
                yield return line;
        }
    }

    // So does another level.
    private static bool GivesTheViewBack(DialogDefine last)
    {
        var follows = EventModel.Ahead(last.EventId, asThingsStand: false).ToList();
        // An event may only show a sign, whose own events then send the camera back, so these are
        // followed as well. A sign without a row adds nothing.
        var signs = follows.SelectMany(static row => row.OpenEmojiID).SelectMany(static sign => Tables.GetEmojiByID(sign)?.SuccEventList ?? []);
        return follows.Concat(EventModel.Ahead(signs, asThingsStand: false)).Any(static row => row.CameraSizeRevert || row.ChangeLevel != 0 || row.IsChapterEnd);
    }
}
