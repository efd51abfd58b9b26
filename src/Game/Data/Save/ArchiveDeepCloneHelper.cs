using System.Diagnostics.CodeAnalysis;
using System.Xml.Serialization;
using ProtoBuf;

namespace Duskwharf;

public static class ArchiveDeepCloneHelper
{
    /// <summary>A copy that shares nothing with its origin. Fields that this version does not know are left behind.</summary>
    [return: NotNullIfNotNull(nameof(origin))]
    public static ArchiveData? CustomDeepClone(ArchiveData? origin) => RecordCopier<ArchiveData>.Copy(origin, forWriting: false);

    /// <summary>A copy through the encoding, unknown fields included.</summary>
    [return: NotNullIfNotNull(nameof(value))]
    public static T? ProtoBufDeepClone<T>(T? value)
        where T : class => value is null ? null : Serializer.DeepClone(value);

    public static T? XmlDeepClone<T>(T value)
    {
        var serializer = new XmlSerializer(typeof(T));
        using var stream = new MemoryStream();
        serializer.Serialize(stream, value);
        stream.Position = 0;
        return (T?)serializer.Deserialize(stream);
    }

    /// <summary>The root as it stands now, for a worker to encode while play goes on.</summary>
    internal static Archive Snapshot(Archive root) => RecordCopier<Archive>.Copy(root, forWriting: true)!;

    /// <summary>Compiles the copying and encoding code, which the first save would otherwise have to wait for. Any thread may.</summary>
    internal static bool Prepare()
    {
        Snapshot(new Archive());
        Serializer.PrepareSerializer<Archive>();
        return true;
    }
}
