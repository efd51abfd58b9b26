/*
 * Encodes objects field by field through reflection, and fills new ones from bytes. Both
 * directions take the fields from FieldsOf and ask Kind.Of how each type is laid out; Write then
 * pads a growing list, while Read moves an offset through the array. Nested records recurse, and
 * offsets inside them count from their own start. Failures differ: writing logs and stops the
 * record, reading throws.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;

namespace Duskwharf.Brask.Utilities;

/// <summary>
/// Turns the public fields of a record into bytes and back, aligned as a C compiler would. A record declares the rest as it
/// would for the runtime's own marshalling: its packing by StructLayout, the fixed size of a text or an array by MarshalAs.
/// </summary>
public static class XConvert
{
    /// <summary>Gives none when the record writes nothing. What cannot be written is logged, and ends its record early.</summary>
    public static byte[]? ToByte(object record)
    {
        var bytes = new List<byte>();
        // Write pads its end by the declared packing only; this rounds the whole up to the full
        // alignment. An int and a byte under Pack 1 take 5 bytes, and become 8 here.
        Pad(bytes, Write(bytes, record));
        return bytes is [] ? null : [.. bytes];
    }

    /// <exception cref="InvalidDataException">A field cannot be read.</exception>
    /// <exception cref="EndOfStreamException">The bytes end too early.</exception>
    public static T ToObject<T>(byte[] bytes)
        where T : new()
    {
        var position = 0;
        return ToObject<T>(bytes, ref position);
    }

    /// <param name="position">Where the record begins; afterwards, where it has ended.</param>
    /// <inheritdoc cref="ToObject{T}(byte[])"/>
    public static T ToObject<T>(byte[] bytes, ref int position)
        where T : new()
    {
        // Held as an object so that a struct is boxed once; otherwise each SetValue would fill a
        // copy that is then lost.
        object record = new T();
        var size = Read(bytes, position, record);
        // Rounds as ToByte does, so records can be read one after another. If the last padding is
        // missing from the bytes, the position ends up beyond them.
        position += Up(size, GetAlignSize(typeof(T)));
        return (T)record;
    }

    /// <summary>
    /// Calls itself through Kind.Of for nested records, so a record type must not contain itself,
    /// directly or through another.
    /// </summary>
    public static int GetAlignSize(Type record)
    {
        var alignment = 1;
        foreach (var field in FieldsOf(record))
        {
            if (Kind.Of(field.FieldType) is not { } kind)
            {
                Log.Error($"{record.Name}::{field.Name}{NotSupported(field.FieldType)}");
                // Later fields no longer count, just as Write stops at a field of such a type.
                break;
            }
            alignment = Math.Max(alignment, kind.Alignment);
        }
        return alignment;
    }

    /// <summary>The number of bytes of a new one.</summary>
    public static int GetObjectSize<T>()
        where T : new() => ToByte(new T())?.Length ?? 0;

    /// <summary>The part before the first zero character.</summary>
    public static string ByteArray2Str(string text) => text.Split('\0', 2)[0];

    /// <summary>
    /// Both the log and the exceptions put the record and field name in front of this.
    /// </summary>
    private static string NotSupported(Type type) => " not support typeof " + type.Name;

    // Own fields come first, then those of the base.
    private static IEnumerable<FieldInfo> FieldsOf(Type? record) => record is null ? [] : record
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).OrderBy(field => field.MetadataToken)
        .Concat(FieldsOf(record.BaseType));

    /// <summary>
    /// An undeclared packing counts as 8, which is also the largest alignment of any field, so it
    /// restricts nothing.
    /// </summary>
    private static int PackOf(Type record) => record.StructLayoutAttribute is { Pack: > 0 and var declared } ? declared : 8;

    /// <summary>
    /// With a multiple of 4, 5 gives 8 and 8 stays 8. The multiple must be at least 1, which is
    /// where alignments start.
    /// </summary>
    private static int Up(int offset, int multiple) => (offset + multiple - 1) / multiple * multiple;

    private static void Pad(List<byte> bytes, int multiple) => bytes.AddRange(new byte[Up(bytes.Count, multiple) - bytes.Count]);

    /// <summary>Gives the largest alignment that has been met, in nested records too.</summary>
    private static int Write(List<byte> bytes, object record)
    {
        var (type, alignment) = (record.GetType(), 1);
        var pack = PackOf(type);
        foreach (var field in FieldsOf(type))
        {
            if (Kind.Of(field.FieldType) is not { } kind)
            {
                Log.Error($"{type.Name}::{field.Name}{NotSupported(field.FieldType)}");
                return alignment;
            }
            // A null text or array yields no values and so writes no bytes; a null nested record
            // is written as a new one.
            foreach (var value in kind.ValuesOf(field.GetValue(record)))
            {
                if (value is null)
                {
                    Log.Error($"{type.Name}::{field.Name} has an empty place.");
                    return alignment;
                }
                // A nested record gets a list of its own, so that its inner padding counts from
                // its own start and not from the outer record's.
                var written = kind.IsRecord ? [] : kind.ToBytes(value);
                if (kind.IsRecord)
                    Write(written, value);
                Pad(bytes, Math.Min(kind.Alignment, pack));
                bytes.AddRange(written);
            }
            // Kept without the limit of the packing, because ToByte needs the full alignment for
            // its last padding.
            alignment = Math.Max(alignment, kind.Alignment);
        }
        Pad(bytes, Math.Min(alignment, pack));
        return alignment;
    }

    /// <summary>Gives the size of the record.</summary>
    private static int Read(byte[] bytes, int start, object record)
    {
        var (type, offset, alignment) = (record.GetType(), 0, 1);
        var pack = PackOf(type);
        foreach (var field in FieldsOf(type))
        {
            var kind = Kind.Of(field.FieldType) ?? throw Refusal(NotSupported(field.FieldType));
            // Texts and arrays carry no length in the bytes, so SizeConst must say it: bytes for a
            // text, elements for an array.
            var count = kind.HasFixedSize ? field.GetCustomAttribute<MarshalAsAttribute>()?.SizeConst ?? throw Refusal(" Get MarshalAsAttribute Error !") : 1;
            var present = field.GetValue(record);
            // An array that the constructor has made must agree with the declared size; a null one
            // is accepted.
            if (present is Array { Length: var length } && length != count)
                throw Refusal(" not match array length !");
            if (kind.IsText)
            {
                // Zeros at both ends are dropped, while one in the middle stays. A text has
                // alignment 1, so skipping the steps below loses nothing.
                field.SetValue(record, Encoding.UTF8.GetString(Take(count)).Trim('\0'));
                continue;
            }
            // Each number needs at least one byte, so a count above the whole input fails before
            // anything is allocated. A record may have no fields and is left out of this test.
            var values = Array.CreateInstance(kind.Element, kind.IsRecord || count <= bytes.Length ? count : throw new EndOfStreamException());
            for (var i = 0; i < count; i++)
            {
                offset = Up(offset, kind.IsRecord ? kind.Alignment : Math.Min(kind.Alignment, pack));
                // A nested record that already exists is filled in place, which keeps the array
                // sizes its constructor chose.
                var value = kind.IsRecord ? (present is Array old ? old.GetValue(i) : present) ?? Activator.CreateInstance(kind.Element)! : kind.FromBytes(Take(kind.Alignment));
                if (kind.IsRecord)
                    offset += Read(bytes, start + offset, value);
                values.SetValue(value, i);
            }
            field.SetValue(record, field.FieldType.IsArray ? values : values.GetValue(0));
            alignment = Math.Max(alignment, kind.Alignment);

            InvalidDataException Refusal(string reason) => new($"{type.Name}::{field.Name}{reason}");
        }
        return Up(offset, Math.Min(alignment, pack));

        ReadOnlySpan<byte> Take(int count)
        {
            // Alignment may have moved the offset past the end already; the rest is then negative
            // and even a count of 0 is refused. With 6 bytes, a byte and then an int leave 2 where
            // 4 are needed.
            if (count > bytes.Length - start - offset)
                throw new EndOfStreamException($"{type.Name} needs more than {bytes.Length - start} bytes.");
            offset += count;
            return bytes.AsSpan(start + offset - count, count);
        }
    }

    /// <summary>What can be done with a field of a type. A number is as long as it is aligned.</summary>
    private sealed record Kind(Type Element, int Alignment, bool IsArray)
    {
        public bool IsText => Element == typeof(string);
        public bool IsRecord => Element.IsClass && !IsText;
        public bool HasFixedSize => IsArray || IsText;

        /// <summary>
        /// Gives none for what has no encoding here, such as enums, bool, char, double, structs,
        /// and arrays of float or text.
        /// </summary>
        public static Kind? Of(Type type)
        {
            var element = type.IsArray ? type.GetElementType()! : type;
            var alignment = element.IsEnum ? 0 : Type.GetTypeCode(element) switch
            {
                TypeCode.Byte or TypeCode.SByte => 1,
                TypeCode.Int16 or TypeCode.UInt16 => 2,
                TypeCode.Int32 or TypeCode.UInt32 => 4,
                TypeCode.Int64 or TypeCode.UInt64 => 8,
                TypeCode.Single when !type.IsArray => 4,
                TypeCode.String when !type.IsArray => 1,
                TypeCode.Object when element is { IsClass: true, IsArray: false } => GetAlignSize(element),
                _ => 0,
            };
            return alignment == 0 ? null : new(element, alignment, type.IsArray);
        }

        public IEnumerable<object?> ValuesOf(object? value) =>
            IsArray ? (value as Array)?.Cast<object?>() ?? [] : value is null && IsText ? [] : [value ?? Activator.CreateInstance(Element)];

        /// <summary>
        /// Write adds no length, zero or filling to a text, so it must already have its SizeConst
        /// in bytes to be read back.
        /// </summary>
        public List<byte> ToBytes(object value) => value switch
        {
            string text => [.. Encoding.UTF8.GetBytes(text)],
            float number => [.. BitConverter.GetBytes(number)],
            ulong number => [.. BitConverter.GetBytes(number)],
            _ => [.. BitConverter.GetBytes(Convert.ToInt64(value)).Take(Alignment)],
        };

        public object FromBytes(ReadOnlySpan<byte> bytes)
        {
            Span<byte> whole = stackalloc byte[8];
            bytes.CopyTo(whole);
            var bits = BitConverter.ToInt64(whole);
            return Type.GetTypeCode(Element) switch
            {
                TypeCode.Byte => (object)(byte)bits,
                TypeCode.SByte => (sbyte)bits,
                TypeCode.Int16 => (short)bits,
                TypeCode.UInt16 => (ushort)bits,
                TypeCode.Int32 => (int)bits,
                TypeCode.UInt32 => (uint)bits,
                TypeCode.Single => BitConverter.Int32BitsToSingle((int)bits),
                TypeCode.UInt64 => (ulong)bits,
                _ => bits,
            };
        }
    }
}
