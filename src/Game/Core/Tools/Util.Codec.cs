/*
 * Turns values into bytes and back for data whose reader already knows the layout. The Write
 * methods and the plain Read methods work on a stream, while those ending in U read from a byte
 * array and move the caller's position forward. Numbers are the base: floats travel as their
 * integer bits, vectors as their parts, and texts and arrays as an int count with the contents
 * behind it. Nothing marks where a value starts or what it is, so reads must come in the order and
 * with the types of the writes.
 */
using System.Buffers.Binary;
using System.Text;

namespace Duskwharf.ExtensionX;

/// <summary>Something that writes and reads its own bytes.</summary>
public interface IStreamData
{
    void WriteStreamData(Stream stream);

    /// <summary>
    /// Must consume exactly what WriteStreamData wrote, in the same order. No length is stored in
    /// front, so one byte too many or too few shifts whatever is read after it.
    /// </summary>
    void ReadStreamData(Stream stream);
}

public record struct Vector2Int(int X, int Y);

// A wire format: little-endian, no tags, a count before each text and array. The bytes come from a socket, so data
// that ends early throws EndOfStreamException, and so does a count that the rest of the data could not hold.
public static partial class Util
{
    /// <summary>
    /// Func cannot have a ref parameter, so the array readers need a delegate of their own to pass
    /// the position along.
    /// </summary>
    private delegate T IndexedReader<T>(byte[] bytes, ref int position);

    public static void WriteByte(Stream stream, byte value) => stream.WriteByte(value);

    public static void WriteBool(Stream stream, bool value) => stream.WriteByte(value ? (byte)1 : (byte)0);

    public static void WriteInt(Stream stream, int value) => WriteNumber(stream, value);

    public static void WriteLong(Stream stream, long value) => WriteNumber(stream, value);

    /// <summary>
    /// Sends the bit pattern, so nothing is rounded: 1f is 3F800000 in hex and goes out as 00 00 80
    /// 3F.
    /// </summary>
    public static void WriteFloat(Stream stream, float value) => WriteInt(stream, BitConverter.SingleToInt32Bits(value));

    public static void WriteDouble(Stream stream, double value) => WriteLong(stream, BitConverter.DoubleToInt64Bits(value));

    /// <summary>Writes a backslash and an n as a line feed, and "%1" as a comma. The readers leave it so.</summary>
    public static void WriteString(Stream stream, string? value) =>
        WriteByteArray(stream, Encoding.UTF8.GetBytes((value ?? "").Replace("\\n", "\n").Replace("%1", ",")));

    public static void WriteVector2(Stream stream, Vector2 value) => WriteAll(stream, [value.X, value.Y], WriteFloat);

    public static void WriteVector3(Stream stream, Vector3 value) => WriteAll(stream, [value.X, value.Y, value.Z], WriteFloat);

    public static void WriteVector2Int(Stream stream, Vector2Int value) => WriteAll(stream, [value.X, value.Y], WriteInt);

    /// <summary>
    /// Goes out by name, so members may be renumbered but not renamed without breaking the other
    /// side. A value without a name becomes digits, which ReadEnum refuses.
    /// </summary>
    public static void WriteEnum(Stream stream, Enum value) => WriteString(stream, value.ToString());

    public static void WriteSerializedData(Stream stream, IStreamData value) => value.WriteStreamData(stream);

    /// <summary>
    /// Texts pass through here as well, so their count is in UTF-8 bytes and not in characters: "é"
    /// goes out as 02 00 00 00 C3 A9.
    /// </summary>
    public static void WriteByteArray(Stream stream, byte[] values) => WriteArray(stream, values, WriteByte);

    public static void WriteBoolArray(Stream stream, bool[] values) => WriteArray(stream, values, WriteBool);

    public static void WriteIntArray(Stream stream, int[] values) => WriteArray(stream, values, WriteInt);

    public static void WriteLongArray(Stream stream, long[] values) => WriteArray(stream, values, WriteLong);

    public static void WriteFloatArray(Stream stream, float[] values) => WriteArray(stream, values, WriteFloat);

    public static void WriteDoubleArray(Stream stream, double[] values) => WriteArray(stream, values, WriteDouble);

    public static void WriteStringArray(Stream stream, string[] values) => WriteArray(stream, values, WriteString);

    /// <summary>Gives -1 at the end of the stream.</summary>
    public static int ReadByte(Stream stream) => stream.ReadByte();

    /// <summary>Only the byte 1 is true.</summary>
    public static bool ReadBool(Stream stream) => Take(stream, 1)[0] == 1;

    public static int ReadInt(Stream stream) => BinaryPrimitives.ReadInt32LittleEndian(Take(stream, 4));

    public static long ReadLong(Stream stream) => BinaryPrimitives.ReadInt64LittleEndian(Take(stream, 8));

    public static float ReadFloat(Stream stream) => BitConverter.Int32BitsToSingle(ReadInt(stream));

    public static double ReadDouble(Stream stream) => BitConverter.Int64BitsToDouble(ReadLong(stream));

    /// <summary>
    /// An empty text gives "", where ReadStringU gives null. Bytes that are not valid UTF-8 become
    /// replacement characters and do not throw.
    /// </summary>
    public static string ReadString(Stream stream) => Encoding.UTF8.GetString(ReadByteArray(stream));

    /// <summary>
    /// C# evaluates arguments from left to right, so X is read before Y, as it was written. The
    /// other vector readers rely on this too.
    /// </summary>
    public static Vector2 ReadVector2(Stream stream) => new(ReadFloat(stream), ReadFloat(stream));

    public static Vector3 ReadVector3(Stream stream) => new(ReadVector2(stream), ReadFloat(stream));

    public static Vector2Int ReadVector2Int(Stream stream) => new(ReadInt(stream), ReadInt(stream));

    /// <summary>
    /// Enum.Parse alone would also accept digits and lists with commas. The check lets only a
    /// declared name through, in its exact case.
    /// </summary>
    public static T ReadEnum<T>(Stream stream)
        where T : struct, Enum =>
        ReadString(stream) is var name && Enum.GetNames<T>().Contains(name) ? Enum.Parse<T>(name) : throw new InvalidDataException($"{typeof(T).Name} has no \"{name}\".");

    /// <summary>One of the engine's own types, by its full name.</summary>
    public static Type ReadType(Stream stream) =>
        ReadString(stream) is var name && Array.Find(typeof(Component).Assembly.GetExportedTypes(), type => type.FullName == name) is { } found
            ? found
            : throw new InvalidDataException($"The engine has no type \"{name}\".");

    public static T ReadStreamData<T>(Stream stream)
        where T : IStreamData, new()
    {
        var value = new T();
        value.ReadStreamData(stream);
        return value;
    }

    /// <summary>
    /// Reads in one piece what WriteByteArray wrote byte by byte; the layout is the same.
    /// </summary>
    public static byte[] ReadByteArray(Stream stream) => Take(stream, ReadCount(stream));

    public static bool[] ReadBoolArray(Stream stream) => ReadArray(stream, ReadBool);

    public static int[] ReadIntArray(Stream stream) => ReadArray(stream, ReadInt);

    public static float[] ReadFloatArray(Stream stream) => ReadArray(stream, ReadFloat);

    public static string[] ReadStringArray(Stream stream) => ReadArray(stream, ReadString);

    /// <summary>
    /// One unknown name makes the whole array fail with InvalidDataException.
    /// </summary>
    public static Type[] ReadTypeArray(Stream stream) => ReadArray(stream, ReadType);

    public static T[] ReadEnumArray<T>(Stream stream)
        where T : struct, Enum => ReadArray(stream, ReadEnum<T>);

    /// <summary>Any byte but 0 is true.</summary>
    public static bool ReadBoolU(byte[] bytes, ref int position) => bytes[position++] != 0;

    public static int ReadIntU(byte[] bytes, ref int position) => BinaryPrimitives.ReadInt32LittleEndian(Take(bytes, ref position, 4));

    public static long ReadLongU(byte[] bytes, ref int position) => BinaryPrimitives.ReadInt64LittleEndian(Take(bytes, ref position, 8));

    public static float ReadFloatU(byte[] bytes, ref int position) => BitConverter.Int32BitsToSingle(ReadIntU(bytes, ref position));

    public static double ReadDoubleU(byte[] bytes, ref int position) => BitConverter.Int64BitsToDouble(ReadLongU(bytes, ref position));

    /// <summary>An empty text reads as none.</summary>
    public static string? ReadStringU(byte[] bytes, ref int position) =>
        ReadIntU(bytes, ref position) is not 0 and var count ? Encoding.UTF8.GetString(Take(bytes, ref position, count)) : null;

    public static Vector2 ReadVector2U(byte[] bytes, ref int position) => new(ReadFloatU(bytes, ref position), ReadFloatU(bytes, ref position));

    public static Vector3 ReadVector3U(byte[] bytes, ref int position) => new(ReadVector2U(bytes, ref position), ReadFloatU(bytes, ref position));

    public static bool[] ReadBoolArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadBoolU);

    public static int[] ReadIntArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadIntU);

    public static long[] ReadLongArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadLongU);

    public static float[] ReadFloatArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadFloatU);

    public static double[] ReadDoubleArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadDoubleU);

    public static string?[] ReadStringArrayU(byte[] bytes, ref int position) => ReadArray(bytes, ref position, ReadStringU);

    private static void WriteNumber<T>(Stream stream, T value)
        where T : IBinaryInteger<T>
    {
        // The size follows from the type: 4 bytes for an int, 8 for a long. The int 258 becomes 02
        // 01 00 00.
        Span<byte> bytes = stackalloc byte[value.GetByteCount()];
        value.WriteLittleEndian(bytes);
        stream.Write(bytes);
    }

    /// <summary>
    /// Writes no count, which suits values of fixed size: a Vector3 takes 12 bytes, while a float
    /// array of three takes 16 through WriteArray.
    /// </summary>
    private static void WriteAll<T>(Stream stream, ReadOnlySpan<T> values, Action<Stream, T> write)
    {
        foreach (var value in values)
            write(stream, value);
    }

    private static void WriteArray<T>(Stream stream, T[] values, Action<Stream, T> write)
    {
        WriteInt(stream, values.Length);
        WriteAll(stream, values, write);
    }

    private static byte[] Take(Stream stream, int count)
    {
        var bytes = new byte[count];
        // A single Read may return fewer bytes than asked for. ReadExactly goes on until the array
        // is full, or throws EndOfStreamException.
        stream.ReadExactly(bytes);
        return bytes;
    }

    private static Span<byte> Take(byte[] bytes, ref int position, int count)
    {
        // Slicing checks the range before position moves, so a failed read leaves it where it was.
        // The span is a view of bytes, not a copy.
        var taken = bytes.AsSpan(position, count);
        position += count;
        return taken;
    }

    /// <summary>
    /// The count is read first, so its own 4 bytes are no longer among those left: at the start of
    /// a 10-byte stream, 6 remain. The stream must support Length and Position.
    /// </summary>
    private static int ReadCount(Stream stream) => Possible(ReadInt(stream), stream.Length - stream.Position);

    /// <summary>
    /// An element takes at least one byte, so a larger count cannot be true and is refused before
    /// an array of that size is allocated. This is only an upper bound: 6 ints with 10 bytes left
    /// pass here and fail while they are read.
    /// </summary>
    private static int Possible(int count, long bytesLeft) =>
        count >= 0 && count <= bytesLeft ? count : throw new EndOfStreamException($"A count of {count} with {bytesLeft} bytes left.");

    /// <summary>
    /// The elements are pulled one after another, so the reads follow the order of the stream.
    /// </summary>
    private static T[] ReadArray<T>(Stream stream, Func<Stream, T> read) => [.. Enumerable.Range(0, ReadCount(stream)).Select(_ => read(stream))];

    private static T[] ReadArray<T>(byte[] bytes, ref int position, IndexedReader<T> read)
    {
        // ReadIntU has already moved position past the count when the bytes left are worked out.
        var values = new T[Possible(ReadIntU(bytes, ref position), bytes.Length - position)];
        // A plain loop, because a lambda cannot capture the ref parameter.
        for (var i = 0; i < values.Length; i++)
            values[i] = read(bytes, ref position);
        return values;
    }
}
