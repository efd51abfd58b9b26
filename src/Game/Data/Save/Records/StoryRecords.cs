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

/// <summary>States alone would lose the rest of a chain that runs, and what is still to be said.</summary>
[ProtoContract]
public sealed class StoryToCome : SaveRecord
{
    [ProtoMember(1)] public List<int> EventList { get; } = [];

    /// <summary>The line to go on from.</summary>
    [ProtoMember(2)] public List<int> DialogList { get; } = [];

    [ProtoMember(3)] public List<int> HintList { get; } = [];

    /// <summary>The first line of each of those talks. Older saves do not have it.</summary>
    [ProtoMember(4)] public List<int> TalkList { get; } = [];

    /// <summary>The rows whose films have not been seen to their ends.</summary>
    [ProtoMember(5)] public List<int> FilmList { get; } = [];

    /// <summary>The same for cut-scenes in a level.</summary>
    [ProtoMember(6)] public List<int> MovieList { get; } = [];

    /// <summary>The chapter that is to begin; 0 for none.</summary>
    [ProtoMember(7)] public int NextChapterID { get; set; }

    /// <summary>The first of these cut-scenes has begun its story, which is among what stands here and goes on in it.</summary>
    [ProtoMember(8)] public bool IsInMovie { get; set; }

    /// <summary>The second from which the first of these films goes on.</summary>
    [ProtoMember(9)] public float FilmPlace { get; set; }

    /// <summary>The quick-time event that she was at; 0 for none. It begins anew.</summary>
    [ProtoMember(10)] public int QTEID { get; set; }

    /// <summary>These events stand as they come. Older saves have them in any order.</summary>
    [ProtoMember(11)] public bool IsInOrder { get; set; }

    /// <summary>The case that was solved, and whose ending has not been seen to its end; 0 for none.</summary>
    [ProtoMember(12)] public int CaseID { get; set; }
}

/// <summary>How the story has set the camera. 0 is the level's own.</summary>
[ProtoContract]
public sealed class StoryView : SaveRecord
{
    [ProtoMember(1)] public float HalfHeight { get; set; }
    [ProtoMember(2)] public float YGain { get; set; }

    /// <summary>The CameraMoveTarget that it goes to or stays at; 0 when it is with her or comes back.</summary>
    [ProtoMember(3)] public int TargetID { get; set; }

    [ProtoMember(4)] public bool HasArrived { get; set; }
    [ProtoMember(5)] public bool HasFilmBars { get; set; }

    /// <summary>That 0 is meant.</summary>
    [ProtoMember(6)] public bool HasNoYGain { get; set; }
}
