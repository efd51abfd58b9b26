/*
 * Writes the tables as a header, tagged fields and an end tag. WriteFields and WriteValue call
 * each other: a table's rows are values of a column of Config, and are written like any nested
 * object, with their length in front.
 */
using System.Text;

namespace Duskwharf.Building;

/// <summary>Writes the file that <see cref="DataConfigContainer"/> reads.</summary>
public static class TableFile
{
    public static byte[] Write(Config tables)
    {
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(TaggedReader.Header);
        WriteFields(writer, tables);
        writer.Write(TaggedReader.EndTag);
        return file.ToArray();
    }

    private static void WriteFields(BinaryWriter writer, object row)
    {
        foreach (var column in RowFormat.Of(row.GetType()).Columns)
        {
            // A single value at its default is left out, but a list keeps its zeros and empty
            // texts, as entries are paired by position: without its 0, [3, 0, 5] would become [3,
            // 5].
            foreach (var value in column.ValuesIn(row).Where(value => column.IsList || !IsDefault(value)))
            {
                writer.Write(column.Tag);
                WriteValue(writer, value);
            }
        }
    }

    /// <summary>
    /// A boxed enum does not match the constant 0, so it is converted first.
    /// </summary>
    private static bool IsDefault(object value) => value is "" or 0 or 0f or false || (value is Enum && Convert.ToInt32(value) == 0);

    private static void WriteValue(BinaryWriter writer, object value)
    {
        switch (value)
        {
            case int or Enum: writer.Write(Convert.ToInt32(value)); break;
            case float number: writer.Write(number); break;
            case bool flag: writer.Write(flag); break;
            case string text: WriteWithLength(writer, () => writer.Write(Encoding.UTF8.GetBytes(text))); break;
            default: WriteWithLength(writer, () => WriteFields(writer, value)); break;
        }
    }

    private static void WriteWithLength(BinaryWriter writer, Action writeBody)
    {
        var file = writer.BaseStream;
        var start = file.Position;
        // Holds the place of the length, which is known only after the body. For "ab" the file
        // grows by 6 bytes, and 6 - 4 = 2 is written here. Then the position must return to the
        // end, or the next field would overwrite the body.
        writer.Write(0);
        writeBody();
        file.Position = start;
        writer.Write((int)(file.Length - start - sizeof(int)));
        file.Position = file.Length;
    }
}
