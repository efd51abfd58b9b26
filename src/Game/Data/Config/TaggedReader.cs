using System.Buffers.Binary;
using System.Text;

namespace Duskwharf.GameDef;

/// <summary>
/// One forward pass over the table file. Each read is given the bound at which its row ends, and throws
/// <see cref="InvalidDataException"/> rather than go beyond it.
/// </summary>
public sealed class TaggedReader(byte[] bytes)
{
    public const int EndTag = -1;

    private int position;

    /// <summary>The word "WHARFS" as a text, and the version 2.</summary>
    public static ReadOnlySpan<byte> Header => "\u0006\0\0\0WHARFS\u0002\0\0\0"u8;

    public int Length => bytes.Length;

    public bool CheckHeader()
    {
        position = Header.Length;
        return bytes.AsSpan().StartsWith(Header);
    }

    /// <summary>Fewer than four bytes before the bound count as the end, and are left unread.</summary>
    public int ReadTag(int bound) => bound - position < sizeof(int) ? EndTag : ReadInt32(bound);

    public int ReadInt32(int bound) => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int), bound));

    public bool ReadBool(int bound) => Take(1, bound)[0] != 0;

    public string ReadString(int bound) => Encoding.UTF8.GetString(Take(ReadInt32(bound), bound));

    /// <summary>Reads the length of a nested row and gives the bound at which that ends.</summary>
    public int ReadBound(int bound) => EndOf(ReadInt32(bound), bound);

    private Span<byte> Take(int count, int bound) => bytes.AsSpan(position..(position = EndOf(count, bound)));

    private int EndOf(int count, int bound) => count >= 0 && count <= bound - position
        ? position + count
        : throw new InvalidDataException($"at byte {position}, a value of {count} bytes does not fit before the end of its row at {bound}");
}
