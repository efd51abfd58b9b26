namespace Duskwharf.GameDef;

/// <summary>A field's number in the table file. It is part of the format: a new field takes the next free one.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(int index) : Attribute
{
    public int Index => index;
}

/// <summary>The numbers above 0 in this field, of a row or of a component, are ids of such rows. The content check sees that they exist.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class RefersToAttribute<TRow> : ValueCheckAttribute
{
    public override string? WhatIsWrong(object value)
    {
        if (value is not int id || id <= 0)
            return null;
        NamedRows.Add(typeof(TRow), id);
        return DataConfigContainer.Tables.Has(typeof(TRow), id) ? null
            : $"there is no {(typeof(TRow) == typeof(LocalizationDefineDefine) ? "text" : typeof(TRow).Name.Replace("Define", " row"))} {id}";
    }
}

/// <summary>Where the fields have led that have been checked so far.</summary>
public static class NamedRows
{
    private static readonly PerWorld<HashSet<(Type Row, int ID)>> all = new(() => []);

    public static void Add(Type row, int id) => all.Value.Add((row, id));

    public static bool Contain(Type row, int id) => all.Value.Contains((row, id));
}
