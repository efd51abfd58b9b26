/*
 * Saves the state of several small puzzles. LittleGameData, SignalLightData, MemoTipsData and
 * WinebottleGame list their puzzles by id, so one message serves any number of them;
 * RegulatorGameData has no id and describes a single one. The lists have no setter: the serializer
 * and the game fill the list that the record was made with.
 */
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class LittleGameData : SaveRecord
{
    [ProtoMember(1)] public List<LittleGameStruct> DataList { get; } = [];
}

/// <summary>
/// The order of CurPassWord is the order of the code's places. Zeros in it are written like other
/// entries, so 3, 0, 7 comes back as three numbers.
/// </summary>
[ProtoContract]
public sealed class LittleGameStruct : SaveRecord
{
    [ProtoMember(1)] public int LittleGameId { get; set; }

    /// <summary>The code as it is set at present.</summary>
    [ProtoMember(2)] public List<int> CurPassWord { get; } = [];

    [ProtoMember(3)] public bool IsPass { get; set; }
}

/// <summary>
/// The two flags and the list are independent: entering a view leaves no trace in
/// ItemSetupEventIds.
/// </summary>
[ProtoContract]
public sealed class RegulatorGameData : SaveRecord
{
    [ProtoMember(1)] public bool IsRepairViewEntered { get; set; }
    [ProtoMember(2)] public bool IsOscillogramViewEntered { get; set; }

    /// <summary>The events of the chips that have been fitted.</summary>
    [ProtoMember(3)] public List<int> ItemSetupEventIds { get; } = [];
}

[ProtoContract]
public sealed class SignalLightData : SaveRecord
{
    [ProtoMember(1)] public List<SignalLightStruct> SignalLightList { get; } = [];
}

[ProtoContract]
public sealed class SignalLightStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }
    [ProtoMember(2)] public List<int> CurrentAnswers { get; } = [];
}

[ProtoContract]
public sealed class MemoTipsData : SaveRecord
{
    [ProtoMember(1)] public List<MemoTipStruct> TipsList { get; } = [];
}

/// <summary>
/// CheckedList holds places, so 0 is the first tip, and an empty list means that none has been
/// read.
/// </summary>
[ProtoContract]
public sealed class MemoTipStruct : SaveRecord
{
    [ProtoMember(1)] public int Id { get; set; }
    [ProtoMember(2)] public bool IsPasswordCorrect { get; set; }

    /// <summary>The places of the tips that have been read.</summary>
    [ProtoMember(3)] public List<int> CheckedList { get; } = [];
}

[ProtoContract]
public sealed class WinebottleGame : SaveRecord
{
    [ProtoMember(1)] public List<WinebottleGameData> GameList { get; } = [];
}

/// <summary>
/// OrderIndex is a count that can serve as a place: with 2 groups complete it is 2, which is also
/// the place of the third group when counting from 0.
/// </summary>
[ProtoContract]
public sealed class WinebottleGameData : SaveRecord
{
    [ProtoMember(1)] public int GameID { get; set; }

    /// <summary>How many groups of bottles are complete.</summary>
    [ProtoMember(2)] public int OrderIndex { get; set; }

    [ProtoMember(3)] public List<CellaretGridStruct> CellaretGridList { get; } = [];
    [ProtoMember(4)] public bool IsBottomBottleHidden { get; set; }
}

[ProtoContract]
public sealed class CellaretGridStruct : SaveRecord
{
    [ProtoMember(1)] public int GridID { get; set; }
    [ProtoMember(2)] public int PlacedItemID { get; set; }
    [ProtoMember(3)] public bool IsFixed { get; set; }
}
