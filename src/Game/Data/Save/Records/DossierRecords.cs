/*
 * Keeps what the player has learned about people, together with the states of history lines and
 * the achievements gained. HistoryGameData is the root and owns three separate lists. In a dossier
 * a value and the flag that reveals it are different fields, so the value can be stored long
 * before it is shown, and revealing it changes the flag alone.
 */
using System.ComponentModel;
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class HistoryGameData : SaveRecord
{
    [ProtoMember(1)] public List<NpcHistoryInfoStruct> NpcHistoryDataList { get; } = [];
    [ProtoMember(2)] public List<HistoryStateStruct> HistoryDataList { get; } = [];
    [ProtoMember(3)] public List<AchievementDataStruct> AcquiredAchivement { get; } = [];
}

/// <summary>One dossier. Names and lines are text ids, and each "IsShow" says whether the player knows that one yet.</summary>
[ProtoContract]
public sealed class NpcHistoryInfoStruct : SaveRecord
{
    [ProtoMember(1)] public int NpcId { get; set; }
    /// <summary>
    /// The attribute only tells the serializer which value to leave out of the file; the
    /// initializer is what a record has when the field is missing there. The two must agree, or a
    /// value left out would come back as another.
    /// </summary>
    [ProtoMember(2), DefaultValue("")] public string Icon { get; set; } = "";
    [ProtoMember(3)] public bool IconIsShow { get; set; }
    [ProtoMember(4)] public int Name { get; set; }
    [ProtoMember(5)] public bool NameIsShow { get; set; }
    [ProtoMember(6)] public int FormerName { get; set; }
    [ProtoMember(7)] public bool FormerNameIsShow { get; set; }

    /// <summary>0 man, 1 woman.</summary>
    [ProtoMember(8)] public int Gender { get; set; }

    /// <summary>
    /// Needed because 0 is a real gender: 0 with false here is a man whose gender is not known yet,
    /// 0 with true is a known man. Race works in the same way.
    /// </summary>
    [ProtoMember(9)] public bool GenderIsShow { get; set; }
    [ProtoMember(10)] public int Job { get; set; }
    [ProtoMember(11)] public bool JobIsShow { get; set; }
    [ProtoMember(12)] public int Identity { get; set; }
    [ProtoMember(13)] public bool IdentityIsShow { get; set; }
    [ProtoMember(14)] public int Addr { get; set; }
    [ProtoMember(15)] public bool AddrIsShow { get; set; }

    /// <summary>0 human, 1 robot, 2 human-robot, 3 animal.</summary>
    [ProtoMember(16)] public int Race { get; set; }

    [ProtoMember(17)] public bool RaceIsShow { get; set; }
    [ProtoMember(18)] public int Age { get; set; }
    [ProtoMember(19)] public bool AgeIsShow { get; set; }
    [ProtoMember(20)] public List<int> HistoryList { get; } = [];
    [ProtoMember(21)] public bool IsShow { get; set; }
    [ProtoMember(22)] public bool IsNew { get; set; }

    /// <summary>Changed since it was last read.</summary>
    [ProtoMember(23)] public bool IsHot { get; set; }

    [ProtoMember(24), DefaultValue("")] public string LittleIcon { get; set; } = "";
    [ProtoMember(25)] public bool IsItem { get; set; }
}

/// <summary>
/// IsHide is turned the other way from the IsShow flags of a dossier: a new record, or one read
/// without that field, counts as not hidden.
/// </summary>
[ProtoContract]
public sealed class HistoryStateStruct : SaveRecord
{
    [ProtoMember(1)] public int HistoryId { get; set; }
    [ProtoMember(2)] public bool IsHide { get; set; }
}

[ProtoContract]
public sealed class AchievementDataStruct : SaveRecord
{
    [ProtoMember(1)] public int ID { get; set; }
    [ProtoMember(2)] public bool IsRead { get; set; }

    /// <summary>A file time.</summary>
    [ProtoMember(3)] public float AcquiredTime { get; set; }
}
