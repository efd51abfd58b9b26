/*
 * Saves the progress of the searches, the fingerprint work and the clue boards. InquiryGameData
 * and WhiteBoardClueSystem list their games by id, while FingerprintGameData is a single state
 * with a list of panels. Several entries are known by their place among siblings in the scene, so
 * reordering those objects would make existing saves point to the wrong ones.
 */
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class InquiryGameData : SaveRecord
{
    [ProtoMember(1)] public List<InquiryGameStruct> InquiryList { get; } = [];
}

[ProtoContract]
public sealed class InquiryGameStruct : SaveRecord
{
    [ProtoMember(1)] public int Id { get; set; }

    /// <summary>The clue areas found, each by its place among its siblings.</summary>
    [ProtoMember(2)] public List<int> AcquiredList { get; } = [];

    [ProtoMember(3)] public bool IsPassed { get; set; }
    /// <summary>
    /// Apart from IsPassed, so that a save can tell a game that is passed from one whose events
    /// have also been pushed.
    /// </summary>
    [ProtoMember(4)] public bool IsSuccEventsPushed { get; set; }
    [ProtoMember(5)] public int ClewCount { get; set; }
    [ProtoMember(6)] public int CurrentInquiryType { get; set; }
    /// <summary>
    /// Text entries under a field number of their own; what field 2 holds as places is not carried
    /// over by reading.
    /// </summary>
    [ProtoMember(7)] public List<string> AcquireListNew { get; } = [];
    [ProtoMember(8)] public int CurGraphicIndex { get; set; }
    [ProtoMember(9)] public List<string> ReadedList { get; } = [];
}

[ProtoContract]
public sealed class FingerprintGameData : SaveRecord
{
    [ProtoMember(1)] public List<int> AcquiredList { get; } = [];
    [ProtoMember(2)] public List<FingerprintVerifyStruct> VerifyViewList { get; } = [];
    /// <summary>
    /// Worded as a negation so that false, the value in a new record, stands for the first time.
    /// </summary>
    [ProtoMember(3)] public bool IsNotFirstTimeOpen { get; set; }
}

[ProtoContract]
public sealed class FingerprintVerifyStruct : SaveRecord
{
    /// <summary>The place of the panel among its siblings.</summary>
    [ProtoMember(1)] public int ID { get; set; }

    [ProtoMember(2)] public List<int> LoadedList { get; } = [];
}

[ProtoContract]
public sealed class WhiteBoardClueSystem : SaveRecord
{
    [ProtoMember(1)] public List<WhiteBoardClueGameData> GameList { get; } = [];
}

[ProtoContract]
public sealed class WhiteBoardClueGameData : SaveRecord
{
    [ProtoMember(1)] public int GameID { get; set; }
    [ProtoMember(2)] public List<ClueItemDataStruct> ClueItemList { get; } = [];
    [ProtoMember(3)] public List<int> CompletedLineList { get; } = [];
}

/// <summary>
/// The card is found by its place, so ItemID 0 is the first card and not a missing one.
/// </summary>
[ProtoContract]
public sealed class ClueItemDataStruct : SaveRecord
{
    /// <summary>The place of the card among its siblings.</summary>
    [ProtoMember(1)] public int ItemID { get; set; }

    [ProtoMember(2)] public List<int> AcquiredKeywordList { get; } = [];
}
