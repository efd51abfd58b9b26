using System.Reflection;
using Duskwharf.LevelEdit;

namespace Duskwharf.Building;

/// <summary>Every number in a row leads to a row, every path to a file, and every text is there in all languages.</summary>
internal static class CheckTables
{
    /// <summary>The fields of components that hold ids of rows.</summary>
    private static readonly Dictionary<string, Type> rowFields = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(UILocalizer.LocalizerID)] = typeof(LocalizationDefineDefine),
        [nameof(GameLoadingView.TipsList)] = typeof(LocalizationDefineDefine),
        [nameof(LevelObject.StateChangeIDs)] = typeof(EventExDefine),
        [nameof(LevelEventTrigger.EventIDList)] = typeof(EventExDefine),
        [nameof(LevelEventTrigger.ExitEventIDList)] = typeof(EventExDefine),
        [nameof(NPCBase.NPCInfoModel.TalkEventID)] = typeof(EventExDefine),
        [nameof(NPCBase.NPCInfoModel.MoveEndEventID)] = typeof(EventExDefine),
        [nameof(CabinetTrigger.EventList)] = typeof(EventExDefine),
        [nameof(OptionInfo.EventID)] = typeof(EventExDefine),
        [nameof(Box.BoxTriggerInfo.EndPosEvent)] = typeof(EventExDefine),
        [nameof(CameraMoveTarget.EndEventID)] = typeof(EventExDefine),
        [nameof(GameGuideTipObject.ActiveTipEventID)] = typeof(EventExDefine),
        [nameof(LiftTrigger.StartID)] = typeof(EventExDefine),
        [nameof(QTEObject.QTEStartEventID)] = typeof(EventExDefine),
        [nameof(OptionInfo.Discription)] = typeof(LocalizationDefineDefine),
        [nameof(ItemUseTrigger.ItemIDs)] = typeof(ItemDefine),
        [nameof(Door.TargetPosition.LevelID)] = typeof(LevelDefine),
        [nameof(BGMPlayer.BGMIDList)] = typeof(AudioDefine),
    };

    public static void Run(SourceFolder source)
    {
        var tables = new TableSource(source);
        foreach (var (row, element) in tables.Rows)
        {
            CheckReferences(tables, row, element);
            CheckFiles(row, element);
            if (row is LocalizationDefineDefine)
                CheckLanguages(row, element);
            if (row is EventExDefine story)
                CheckPairs(story, element);
        }
        foreach (var element in source.Markups("templates/").Concat(source.Markups("scenes/")).SelectMany(file => file.AndAllBelow()))
        {
            foreach (var field in element.Fields.Where(field => rowFields.ContainsKey(field.Name)))
                Check(tables, rowFields[field.Name], Values.Words(field.Value).Select(word => int.TryParse(word, out var id) ? id : 0), element, field.Name);
        }
    }

    private static void CheckReferences(TableSource tables, object row, Markup element)
    {
        foreach (var column in RowFormat.Of(row.GetType()).Columns)
        {
            if (column.Property.GetCustomAttribute<RefersToAttribute>() is { } refers)
                Check(tables, refers.Row, column.ValuesIn(row).Cast<int>(), element, column.Property.Name);
            else if (column.Code == ValueCode.Struct)
                column.ValuesIn(row).ToList().ForEach(nested => CheckReferences(tables, nested, element));
        }
    }

    private static void Check(TableSource tables, Type row, IEnumerable<int> ids, Markup element, string field)
    {
        foreach (var id in ids.Where(id => id > 0 && !tables.Has(row, id)))
            element.Report(field, $"there is no {(row == typeof(LocalizationDefineDefine) ? "text" : row.Name.Replace("Define", " row"))} {id}");
    }

    private static void CheckFiles(object row, Markup element)
    {
        (string Field, string Name, string File)[] named = row switch
        {
            AudioDefine sound => [("Resource", sound.Resource, "audio/{0}.ogg")],
            MultiLanguageSettingDefine language => [("Font", language.Font, "fonts/{0}.otf")],
            ChapterDefine chapter => [("PrologueResource", chapter.PrologueResource, "templates/Prologue/Localizer/{0}.xml")],
            LevelMovieDefine movie => [("Resource", movie.Resource, $"templates/{MovieScenesManager.TemplateFolder}{{0}}.xml")],
            LevelDefine level =>
                [("Resource", level.Resource, "templates/Levels/{0}.xml"), ("PrologueResource", level.PrologueResource, "templates/Prologue/Localizer/{0}.xml")],
            _ => [],
        };
        foreach (var (field, name, pattern) in named.Where(file => file.Name != ""))
        {
            if (string.Format(pattern, name) is var file && !ContentFiles.Current.Has(file))
                element.Report(field, $"there is no {file}");
        }
    }

    // An entry without its partner would be passed over without a word.
    private static void CheckPairs(EventExDefine row, Markup element)
    {
        (string Field, int Count, int Needed)[] partners =
        [
            (nameof(row.IF_ItemCount), row.IF_ItemCount.Count, row.IF_Item.Count),
            (nameof(row.IF_EventExecuteEnum), row.IF_EventExecuteEnum.Count, row.IF_Event.Count),
            (nameof(row.ChangeEvtState), row.ChangeEvtState.Count, row.ChangeStateEvtId.Count),
            (nameof(row.LinkItemCount), row.LinkItemCount.Count, row.LinkItem.Count),
        ];
        foreach (var (field, count, needed) in partners.Where(list => list.Count < list.Needed))
            element.Report(field, $"has {count} entries and needs {needed}");
    }

    private static void CheckLanguages(object text, Markup element)
    {
        foreach (var column in RowFormat.Of(text.GetType()).Columns.Where(column => column.Property.Name != nameof(LocalizationDefineDefine.backup)))
        {
            if (column.Property.GetValue(text) is "")
                element.Report(column.Property.Name, "is missing");
        }
    }
}
