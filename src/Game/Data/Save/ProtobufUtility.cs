/*
 * Converts values to and from protobuf, as bytes in memory or as binary files, and reads protobuf
 * text files.
 */
using ProtoBuf;

namespace Duskwharf;

public static class ProtobufUtility
{
    public static byte[] Encode<T>(T value)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, value);
        return stream.ToArray();
    }

    public static T Decode<T>(byte[] bytes) => Serializer.Deserialize<T>(new ReadOnlyMemory<byte>(bytes));

    /// <summary>Gives none for a file that does not exist.</summary>
    public static T? LoadBinaryFile<T>(string path) => File.Exists(path) ? Decode<T>(File.ReadAllBytes(path)) : default;

    /// <summary>
    /// Encoding is complete before the file is touched, so a value that cannot be encoded leaves
    /// the old file as it was.
    /// </summary>
    public static void SaveBinaryFile<T>(string path, T value) => SafeFile.Write(path, Encode(value));

    public static T LoadTextFile<T>(string path)
        where T : new() => ProtobufText.Serializer.Deserialize<T>(File.ReadAllText(path));
}
