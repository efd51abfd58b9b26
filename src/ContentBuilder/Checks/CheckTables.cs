using System.Reflection;

namespace Duskwharf.Building;

/// <summary>Every number in a row leads to a row, every path to a file, and every text is there in all languages.</summary>
internal static class CheckTables
{
    public static void Run(SourceFolder source)
    {
        var tables = new TableSource(source);
        foreach (var (row, element) in tables.Rows)
        {
            CheckReferences(tables, row, element);
            CheckFiles(row, element);
            if (row is LocalizationDefineDefine)
                CheckLanguages(row, element);
        }
        foreach (var element in source.Markups("templates/").Concat(source.Markups("scenes/")).SelectMany(file => file.AndAllBelow()))
        {
            foreach (var field in element.Fields.Where(field => field.Name is "localizerID" or "tipsList"))
                Check(tables, typeof(LocalizationDefineDefine), Values.Words(field.Value).Select(word => int.TryParse(word, out var id) ? id : 0), element, field.Name);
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

    private static void CheckLanguages(object text, Markup element)
    {
        foreach (var column in RowFormat.Of(text.GetType()).Columns.Where(column => column.Property.Name != nameof(LocalizationDefineDefine.backup)))
        {
            if (column.Property.GetValue(text) is "")
                element.Report(column.Property.Name, "is missing");
        }
    }
}
