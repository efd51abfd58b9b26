namespace Duskwharf.Building;

/// <summary>Every row can be read and leads to what there is, and every text is there in all languages.</summary>
internal static class CheckTables
{
    private const string AllQuotationMarks = "\"'‘’‚“”„«»‹›「」『』《》〈〉";

    /// <summary>One pair for each language, with the apostrophe, and with what marks a title or a quotation within another.</summary>
    private static readonly Dictionary<string, string> quotationMarks = new()
    {
        [nameof(LocalizationDefineDefine.English)] = "“”’",
        [nameof(LocalizationDefineDefine.German)] = "„“’",
        [nameof(LocalizationDefineDefine.French)] = "«»’",
        [nameof(LocalizationDefineDefine.Spanish)] = "«»",
        [nameof(LocalizationDefineDefine.ChineseSimplified)] = "“”《》",
        [nameof(LocalizationDefineDefine.ChineseTraditional)] = "「」《》",
        [nameof(LocalizationDefineDefine.Japanese)] = "「」『』",
        [nameof(LocalizationDefineDefine.Korean)] = "“”",
    };

    public static void Run(SourceFolder source)
    {
        // Numbers and files that lead nowhere are reported while the rows are read.
        foreach (var (row, element) in new TableSource(source).Rows)
        {
            if (IsAskedForByNumber(row) && row.GetType().GetProperty("ID")!.GetValue(row) is int id && !NamedRows.Contain(row.GetType(), id) && !NumbersInCode.Contain(id))
                element.Report("ID", $"nothing leads to {id}");
            if (row is LocalizationDefineDefine)
                CheckLanguages(row, element);
            CheckPairs(row, element);
        }
    }

    // The others are listed whole, or found by what they are for.
    private static bool IsAskedForByNumber(object row) =>
        row is not (InputSettingDefine or MultiLanguageSettingDefine or CaseOfIllnessDefine or MissionGourpDefine or ChapterDefine or AudioDefine { Type: not AudioType.Invalid });

    // An entry without its partner would be passed over without a word.
    private static void CheckPairs(object row, Markup element)
    {
        (string Field, int Count, int Needed)[] partners = row switch
        {
            EventExDefine story =>
            [
                (nameof(story.IF_ItemCount), story.IF_ItemCount.Count, story.IF_Item.Count),
                (nameof(story.IF_EventExecuteEnum), story.IF_EventExecuteEnum.Count, story.IF_Event.Count),
                (nameof(story.ChangeEvtState), story.ChangeEvtState.Count, story.ChangeStateEvtId.Count),
                (nameof(story.LinkItemCount), story.LinkItemCount.Count, story.LinkItem.Count),
            ],
            MissionDefine mission =>
            [
                (nameof(mission.MaxProgress), mission.MaxProgress.Count, mission.ItemNeeds.Count),
                (nameof(mission.EventState), mission.EventState.Count, mission.EventNeeds.Count),
            ],
            _ => [],
        };
        foreach (var (field, count, needed) in partners.Where(list => list.Count < list.Needed))
            element.Report(field, $"has {count} entries and needs {needed}");
    }

    private static void CheckLanguages(object text, Markup element)
    {
        foreach (var column in RowFormat.Of(text.GetType()).Columns.Where(column => column.Property.Name != nameof(LocalizationDefineDefine.backup)))
        {
            if (column.Property.GetValue(text) is not string words)
                continue;
            if (!quotationMarks.TryGetValue(column.Property.Name, out var own))
                ContentProblems.Report(new("../src/ContentBuilder/Checks/CheckTables.cs", $"lacks the quotation marks of {column.Property.Name}"));
            if (words is "")
                element.Report(column.Property.Name, "is missing");
            else if (own is not null && words.Where(AllQuotationMarks.Contains).Except(own).ToList() is [var mark, ..])
                element.Report(column.Property.Name, $"quotes with {mark} and not with {own}");
        }
    }
}
