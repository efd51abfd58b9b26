namespace Duskwharf;

/// <summary>
/// What the roads of the earlier chapters have told, for whoever begins with a later one: it is in her files, and the talks are in her
/// notebook. Who has played them has it already.
/// </summary>
public static class StorySoFar
{
    public static void Recall(ChapterDefine chapter)
    {
        HistoryModel.Instance.Init();
        foreach (var earlier in DataConfigContainer.Tables.Chapter.TakeWhile(row => row != chapter))
        {
            var rows = earlier.Told.Select(EventModel.GetNormalEventEx).OfType<EventExDefine>().ToList();
            rows.ForEach(HistoryModel.Instance.Recall);
            NoteTalks(rows.FindAll(static row => row.ViewDialog != 0));
        }
    }

    // One that she has heard herself stands for all of its chapter: the others may have gone another way.
    private static void NoteTalks(List<EventExDefine> talks)
    {
        var notebook = PlayerSys.Instance.Archive!.DilalogNotebookList;
        if (talks.Exists(talk => notebook.Exists(group => group.DialogList.Contains(talk.ViewDialog))))
            return;
        foreach (var talk in talks)
        {
            var group = new GroupOfDilalogNotebookArchive { GroupID = (notebook.LastOrDefault()?.GroupID ?? 0) + 1 };
            group.DialogList.AddRange(LinesFrom(talk.ViewDialog));
            notebook.Add(group);
        }
    }

    // By the first answer, where there is a choice. That itself is no line.
    private static IEnumerable<int> LinesFrom(int id)
    {
        while (DialogModel.GetNormalDialogDefine(id) is { } line)
        {
            yield return id;
            if (line.NextId is not [var next, .. var others])
                yield break;
            id = others is [] ? next : DialogModel.GetNormalDialogDefine(next)?.NextId.FirstOrDefault() ?? 0;
        }
    }
}
