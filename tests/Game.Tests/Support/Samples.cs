using System.Text.Json;

namespace Duskwharf.Tests.Support;

/// <summary>Fills rows and records so that no two fields are alike, and a field that is lost or swapped shows.</summary>
internal sealed class Samples
{
    private int count;

    public static T Full<T>() => (T)new Samples().Make(typeof(T));

    /// <summary>All public properties, read by other code than that under test.</summary>
    public static string Dump(object? value) => JsonSerializer.Serialize(value);

    /// <summary>Cut off, with bits flipped, and with lengths gone wild.</summary>
    public static IEnumerable<byte[]> Damaged(byte[] whole, int times, int seed = 1)
    {
        var luck = new Random(seed);
        for (var i = 0; i < times; i++)
        {
            var (bytes, at) = (whole.ToArray(), luck.Next(whole.Length - 5));
            if (i % 3 == 1)
                bytes[at] ^= (byte)(1 << luck.Next(8));
            else if (i % 3 == 2)
                new byte[] { 0xFF, 0xFF, 0xFF, (byte)(i % 2 == 0 ? 0x7F : 0xFF), 0x07 }.CopyTo(bytes, at);
            yield return i % 3 == 0 ? bytes[..at] : bytes;
        }
    }

    private object Make(Type type)
    {
        count++;
        if (type.IsEnum)
            return Enum.GetValues(type) is var values ? values.GetValue(1 + count % (values.Length - 1))! : 0;
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => $"灯 \"{count}\"\n",
            TypeCode.Boolean => true,
            TypeCode.Single => count + 0.5f,
            TypeCode.Object => Fill(Activator.CreateInstance(type)!),
            _ => Convert.ChangeType(count, type),
        };
    }

    private object Fill(object record)
    {
        foreach (var property in record.GetType().GetProperties())
        {
            if (property.GetValue(record) is IList list)
            {
                for (var i = 0; i < (record is Config ? 1 : 2); i++)
                    list.Add(Make(property.PropertyType.GenericTypeArguments[0]));
            }
            else if (property.CanWrite)
            {
                // One of its own kind would have one, too.
                property.SetValue(record, property.PropertyType == record.GetType() ? Activator.CreateInstance(property.PropertyType) : Make(property.PropertyType));
            }
        }
        return record;
    }
}
