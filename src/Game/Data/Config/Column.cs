namespace Duskwharf.GameDef;

/// <summary>A field's number in the table file. It is part of the format: a new field takes the next free one.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(int index) : Attribute
{
    public int Index => index;
}

public abstract class RefersToAttribute(Type row) : Attribute
{
    public Type Row => row;
}

/// <summary>The numbers in this field that are above 0 are ids of such rows. The content check sees that they exist.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class RefersToAttribute<TRow>() : RefersToAttribute(typeof(TRow));
