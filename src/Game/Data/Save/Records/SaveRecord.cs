using ProtoBuf;

namespace Duskwharf.ArchiveDef;

/// <summary>
/// A part of the save file: plain data, one protobuf message. A field that this version does not know stays with its
/// record and is written back. Lists are changed in place and never replaced. Field numbers never change.
/// </summary>
public abstract class SaveRecord : IExtensible
{
    private IExtension? unknownFields;

    IExtension IExtensible.GetExtensionObject(bool createIfMissing) => Extensible.GetExtensionObject(ref unknownFields, createIfMissing);

    /// <summary>Nothing changes them after reading, so two records can share them.</summary>
    internal void ShareUnknownFields(SaveRecord other) => unknownFields = other.unknownFields;
}
