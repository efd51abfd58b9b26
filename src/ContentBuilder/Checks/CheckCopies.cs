namespace Duskwharf.Building;

/// <summary>What a copied row may still say of the one from which it was made. The game would go on, and nobody could tell why it does what it does.</summary>
internal static class CheckCopies
{
    public static void Run(SourceFolder source)
    {
        var solved = new Dictionary<int, int>();
        foreach (var (row, element) in new TableSource(source).Rows)
        {
            if (row is EventExDefine again && again.TriggerEventList.Contains(again.ID))
                element.Report(nameof(again.TriggerEventList), "has the row itself, which would run for ever");
            if (row is EventExDefine failed && failed.FailTriggerEventList.Contains(failed.ID))
                element.Report(nameof(failed.FailTriggerEventList), "has the row itself, which would run for ever");
            if (row is DialogDefine line && !CanEnd(line.ID))
                element.Report(nameof(line.NextId), "leads to no last line, and nobody could leave the talk");
            foreach (var reward in row is LittleGameDefine puzzle ? puzzle.SuccTriggerEvent : [])
            {
                if (!solved.TryAdd(reward, ((LittleGameDefine)row).ID))
                    element.Report(nameof(LittleGameDefine.SuccTriggerEvent), $"has {reward}, by which {solved[reward]} counts as solved");
            }
        }
    }

    // Or with a question of which all answers have been given.
    private static bool CanEnd(int first)
    {
        var (seen, open) = (new HashSet<int>(), new Stack<int>([first]));
        while (open.TryPop(out var id))
        {
            if (!seen.Add(id) || DataConfigContainer.Tables.GetDialogByID(id) is not { } line)
                continue;
            if (line.NextId is [] || line.IsReadEventID is not [])
                return true;
            line.NextId.ForEach(open.Push);
        }
        return false;
    }
}
