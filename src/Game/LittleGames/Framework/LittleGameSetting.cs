/*
 * Protobuf records for layouts of the board of pipes: the root lists the layouts, and each layout
 * lists its blocks.
 */
using ProtoBuf;

namespace Duskwharf.LittleGameDef;

[ProtoContract]
public sealed class LittleGameSetting : SaveRecord
{
    /// <summary>
    /// Saved data is matched by these member numbers, not by names: renaming is harmless,
    /// renumbering makes existing files unreadable or misread.
    /// </summary>
    [ProtoMember(1)] public List<AccessBoxDataSetting> AccessBoxData { get; } = [];
}

/// <summary>One layout of the board of pipes.</summary>
[ProtoContract]
public sealed class AccessBoxDataSetting : SaveRecord
{
    [ProtoMember(1)] public List<AccessBoxBlockSetting> BlockDatas { get; } = [];
    [ProtoMember(2)] public string Description { get; set; } = "";
    /// <summary>
    /// GetAccessBoxByID takes the first match, so a later layout that repeats an ID is not found by
    /// it.
    /// </summary>
    [ProtoMember(3)] public int ID { get; set; }
    [ProtoMember(4)] public int Column { get; set; }
    [ProtoMember(5)] public int Row { get; set; }
    [ProtoMember(6)] public float BlockSize { get; set; }
    [ProtoMember(7)] public float RotateTime { get; set; }
}

/// <summary>How the two lines of a block are turned.</summary>
[ProtoContract]
public sealed class AccessBoxBlockSetting : SaveRecord
{
    [ProtoMember(1)] public float Line1Rotation { get; set; }
    [ProtoMember(2)] public float Line2Rotation { get; set; }
}
