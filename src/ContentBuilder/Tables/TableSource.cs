namespace Duskwharf.Building;

/// <summary>
/// The rows as people write them. A file of &lt;rows&gt; holds rows of any table, each named after its own, and texts. Any other
/// file in tables/ is named after its table, or lies in a folder that is, and texts/ holds only texts. Mistakes are
/// reported, and a row whose key is taken is left out.
/// </summary>
internal sealed class TableSource
{
    private readonly Dictionary<(Type Row, string Column, object Key), Markup> taken = [];
    private readonly SourceFolder source;

    public TableSource(SourceFolder source)
    {
        this.source = source;
        foreach (var file in source.Markups("tables/"))
        {
            if (file.Name == "rows")
            {
                foreach (var element in file.Children)
                    AddNamed(element);
            }
            else if (TableOf(file, Path.GetFileNameWithoutExtension(file.File.Split('/')[1])) is { } table)
            {
                foreach (var element in RowsOf(file, "table", "row"))
                    Add(table, element);
            }
        }
        foreach (var element in source.Markups("texts/").SelectMany(file => RowsOf(file, "texts", "text")))
            AddText(element);
    }

    /// <summary>Only the lists are filled; the lookups work on tables that have been loaded.</summary>
    public Config Tables { get; } = new();

    public List<(object Row, Markup Source)> Rows { get; } = [];

    private static IEnumerable<Markup> RowsOf(Markup file, string rootName, string rowName)
    {
        if (file.Name != rootName)
            file.Report("", $"expected <{rootName}>");
        foreach (var stray in file.Children.Where(element => element.Name != rowName))
            stray.Report("", $"expected <{rowName}>");
        return file.Children.Where(element => element.Name == rowName);
    }

    private static string[] KeysOf(object row) => row switch
    {
        AudioDefine { Type: not AudioType.Invalid } => [nameof(AudioDefine.ID), nameof(AudioDefine.Type)],
        InputSettingDefine => [nameof(InputSettingDefine.MyAcitonType)],
        MultiLanguageSettingDefine => [nameof(MultiLanguageSettingDefine.Language)],
        _ => ["ID"],
    };

    private static Column? TableOf(Markup element, string name)
    {
        var table = RowFormat.Of(typeof(Config)).Columns.FirstOrDefault(table => table.Property.Name == name);
        if (table is null)
            element.Report("", $"there is no table \"{name}\"");
        return table;
    }

    private void AddNamed(Markup element)
    {
        if (element.Name == "text")
            AddText(element);
        else if (TableOf(element, element.Name) is { } table)
            Add(table, element);
    }

    private void Add(Column table, Markup element) => Add((IList)table.Property.GetValue(Tables)!, Activator.CreateInstance(table.ItemType)!, element);

    private void AddText(Markup element) => Add(Tables.LocalizationDefine, new LocalizationDefineDefine { ID = element.Value("id", 0) }, element);

    private void Add(IList table, object row, Markup element)
    {
        RecordReader.Fill(row, element, row is LocalizationDefineDefine ? ["id"] : []);
        var keys = KeysOf(row).Select(column => (row.GetType(), column, key: row.GetType().GetProperty(column)!.GetValue(row)!)).ToList();
        if (keys.FindIndex(taken.ContainsKey) is >= 0 and var doubled)
        {
            var first = taken[keys[doubled]];
            element.Report(row is LocalizationDefineDefine ? "id" : keys[doubled].column, $"{keys[doubled].key} stands in {source.AsWritten(first.File)}({first.Line}) already");
            return;
        }
        keys.ForEach(key => taken[key] = element);
        table.Add(row);
        Rows.Add((row, element));
    }
}
