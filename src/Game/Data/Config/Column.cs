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
    public override string? WhatIsWrong(object value) => value is int id && id > 0 && !DataConfigContainer.Tables.Has(typeof(TRow), id)
        ? $"there is no {(typeof(TRow) == typeof(LocalizationDefineDefine) ? "text" : typeof(TRow).Name.Replace("Define", " row"))} {id}"
        : null;
}
