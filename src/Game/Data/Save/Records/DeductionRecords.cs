/*
 * Holds the saved state of two kinds of board as protobuf messages. ReasoningData and
 * GearCaseReductionData are the roots: each gives the id of a current board and a list of board
 * records, which own the records of the pieces on them. The clue cards of the deduction board read
 * their ReasoningFactorStruct when they load, and write into it as the player chooses or fails.
 */
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class ReasoningData : SaveRecord
{
    [ProtoMember(1)] public int CurrentGraphID { get; set; }
    [ProtoMember(2)] public List<ReasoningGraphStruct> GraphList { get; } = [];
}

/// <summary>One deduction board.</summary>
[ProtoContract]
public sealed class ReasoningGraphStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }
    [ProtoMember(2)] public List<ReasoningFactorStruct> FactorList { get; } = [];

    /// <summary>The names of the line animations that have been shown.</summary>
    [ProtoMember(3)] public List<string> LineList { get; } = [];

    [ProtoMember(4)] public List<ReasoningAnswerStruct> AcquiredAnswers { get; } = [];

    /// <summary>Events that have been pushed, and must not be again.</summary>
    [ProtoMember(5)] public List<int> ExecuteEvents { get; } = [];

    [ProtoMember(6)] public int LastFocusID { get; set; }
    [ProtoMember(7)] public bool IsAlreadyPassed { get; set; }
}

/// <summary>
/// SelectIndex is 0 in a new record, which names the first analysis, so a factor without a choice
/// needs -1 written into it.
/// </summary>
[ProtoContract]
public sealed class ReasoningFactorStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }

    /// <summary>A FactorType.</summary>
    [ProtoMember(2)] public int Type { get; set; }

    [ProtoMember(3)] public int Statu { get; set; }

    /// <summary>The chosen analysis; -1 for none.</summary>
    [ProtoMember(4)] public int SelectIndex { get; set; }

    /// <summary>
    /// A clue answers a status recheck only when the inference id that it is given equals this one.
    /// </summary>
    [ProtoMember(5)] public int AnswerID { get; set; }
    /// <summary>
    /// Ids, not places as in SelectIndex: of the analyses 501 and 502, the second is chosen as 1
    /// but stands here as 502. The clue restores their status from this list when it loads.
    /// </summary>
    [ProtoMember(6)] public List<int> UncomposableAnalyzes { get; } = [];
}

[ProtoContract]
public sealed class ReasoningAnswerStruct : SaveRecord
{
    [ProtoMember(1)] public int AnswerID { get; set; }
    [ProtoMember(2)] public List<int> Composites { get; } = [];
}

[ProtoContract]
public sealed class GearCaseReductionData : SaveRecord
{
    [ProtoMember(1)] public int CurrentGraphID { get; set; }
    [ProtoMember(2)] public List<GearReasoningGraphStruct> GraphList { get; } = [];
}

/// <summary>One case reconstruction.</summary>
[ProtoContract]
public sealed class GearReasoningGraphStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }
    [ProtoMember(2)] public int LastFocusID { get; set; }
    [ProtoMember(3)] public List<GearDataStruct> AcquiredList { get; } = [];
    [ProtoMember(4)] public bool IsAlreadyPassed { get; set; }
    /// <summary>
    /// False in a new record, so the first opening has to be marked by setting it.
    /// </summary>
    [ProtoMember(5)] public bool IsFirstTimeOpen { get; set; }
}

/// <summary>
/// A new record has the bearing index 0, which is a real place, so a gear that is not fitted needs
/// -1.
/// </summary>
[ProtoContract]
public sealed class GearDataStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }

    /// <summary>The place of its bearing among its siblings; -1 while it is not fitted.</summary>
    [ProtoMember(2)] public int FittedBearingIndex { get; set; }
}
