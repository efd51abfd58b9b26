using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class GameEventData : SaveRecord
{
    [ProtoMember(1)] public List<EventStruct> DataList { get; } = [];
}

[ProtoContract]
public sealed class EventStruct : SaveRecord
{
    [ProtoMember(1)] public int EventId { get; set; }
    [ProtoMember(2)] public int TriggerCount { get; set; }

    /// <summary>An EventState.</summary>
    [ProtoMember(3)] public int State { get; set; }
}

[ProtoContract]
public sealed class DialogGameData : SaveRecord
{
    [ProtoMember(1)] public List<DialogStateStruct> DataList { get; } = [];
}

[ProtoContract]
public sealed class DialogStateStruct : SaveRecord
{
    [ProtoMember(1)] public int DialogId { get; set; }
    [ProtoMember(2)] public bool IsRead { get; set; }
}

/// <summary>One conversation of the notebook.</summary>
[ProtoContract]
public sealed class GroupOfDilalogNotebookArchive : SaveRecord
{
    [ProtoMember(1)] public int GroupID { get; set; }
    [ProtoMember(2)] public List<int> DialogList { get; } = [];
}
