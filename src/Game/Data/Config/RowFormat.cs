using System.Collections.Concurrent;
using System.Reflection;

namespace Duskwharf.GameDef;

/// <summary>The high half of a tag.</summary>
public enum ValueCode
{
    Int32 = 1,
    Float = 5,
    String = 6,
    Bool = 7,
    Enum = 8,
    Struct = 9,
    Table = 10,
}

/// <summary>One field of a row, or one table. A list stands in the file as one tagged item for each element.</summary>
public sealed record Column(PropertyInfo Property, Type ItemType, ValueCode Code, int Tag)
{
    public bool IsList => ItemType != Property.PropertyType;

    public IEnumerable<object> ValuesIn(object row) => IsList ? ((IList)Property.GetValue(row)!).Cast<object>() : [Property.GetValue(row)!];
}

/// <summary>How a row type stands in the table file. The set of all tables is read as one more row, whose fields are lists.</summary>
public sealed class RowFormat
{
    private static readonly ConcurrentDictionary<Type, RowFormat> known = new();

    private readonly Dictionary<int, Column> byTag;

    private RowFormat(Type row)
    {
        Columns = [.. row.GetProperties().Where(property => property.IsDefined(typeof(ColumnAttribute))).Select(Describe).OrderBy(column => (ushort)column.Tag)];
        byTag = Columns.ToDictionary(column => column.Tag);
    }

    public IReadOnlyList<Column> Columns { get; }

    public static RowFormat Of(Type row) => known.GetOrAdd(row, static row => new(row));

    /// <summary>A tag that is no field's is passed over by itself; whatever follows it is read as further tags.</summary>
    internal void Read(object row, TaggedReader reader, int bound)
    {
        while (reader.ReadTag(bound) is not TaggedReader.EndTag and var tag)
        {
            if (!byTag.TryGetValue(tag, out var column))
                continue;
            var value = ReadValue(column, reader, bound);
            if (column.IsList)
                ((IList)column.Property.GetValue(row)!).Add(value);
            else
                column.Property.SetValue(row, value);
        }
    }

    private static object ReadValue(Column column, TaggedReader reader, int bound)
    {
        switch (column.Code)
        {
            case ValueCode.Int32: return reader.ReadInt32(bound);
            case ValueCode.Float: return BitConverter.Int32BitsToSingle(reader.ReadInt32(bound));
            case ValueCode.String: return reader.ReadString(bound);
            case ValueCode.Bool: return reader.ReadBool(bound);
            case ValueCode.Enum: return Enum.ToObject(column.ItemType, reader.ReadInt32(bound));
            default:
                var nested = Activator.CreateInstance(column.ItemType)!;
                Of(column.ItemType).Read(nested, reader, reader.ReadBound(bound));
                return nested;
        }
    }

    private static Column Describe(PropertyInfo property)
    {
        var item = property.PropertyType.GenericTypeArguments is [var listed] ? listed : property.PropertyType;
        var code = item.IsEnum ? ValueCode.Enum : Type.GetTypeCode(item) switch
        {
            TypeCode.Int32 => ValueCode.Int32,
            TypeCode.Single => ValueCode.Float,
            TypeCode.String => ValueCode.String,
            TypeCode.Boolean => ValueCode.Bool,
            _ => property.DeclaringType == typeof(Config) ? ValueCode.Table : ValueCode.Struct,
        };
        return new(property, item, code, (int)code << 16 | property.GetCustomAttribute<ColumnAttribute>()!.Index);
    }
}
