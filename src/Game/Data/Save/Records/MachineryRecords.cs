/*
 * Saves the machinery of the levels: moving platforms with their orbit nodes, and electric
 * equipment. Both systems are built alike, a root with one record for each level, which holds a
 * list for each kind of part. Parts are matched by text ids, so a changed id in a level loses the
 * link to its saved state. Names of types and members are not written to the file, only the field
 * numbers, so the spelling of a name does not affect old saves.
 */
using System.ComponentModel;
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class RepairPlatformSystemData : SaveRecord
{
    [ProtoMember(1)] public List<RepairPlatformLevelData> LevelList { get; } = [];
}

[ProtoContract]
public sealed class RepairPlatformLevelData : SaveRecord
{
    [ProtoMember(1)] public int LevelID { get; set; }
    [ProtoMember(2)] public List<MobilePlatformStruct> PlatformList { get; } = [];
    [ProtoMember(3)] public List<OrbitNodeStruct> NodeList { get; } = [];
}

[ProtoContract]
public sealed class MobilePlatformStruct : SaveRecord
{
    [ProtoMember(1), DefaultValue("")] public string ID { get; set; } = "";
    [ProtoMember(2)] public bool IsOnHighPosition { get; set; }
    /// <summary>
    /// The same link is stored from the other side in OrbitNodeStruct.CurFittedPlatformID. When a
    /// platform moves from node A to node B, three records change: the platform's, A's and B's.
    /// </summary>
    [ProtoMember(3), DefaultValue("")] public string CurFittedNodeID { get; set; } = "";
}

[ProtoContract]
public sealed class OrbitNodeStruct : SaveRecord
{
    [ProtoMember(1), DefaultValue("")] public string ID { get; set; } = "";
    /// <summary>
    /// The counterpart of MobilePlatformStruct.CurFittedNodeID; the two have to be changed
    /// together.
    /// </summary>
    [ProtoMember(2), DefaultValue("")] public string CurFittedPlatformID { get; set; } = "";
}

[ProtoContract]
public sealed class ElectricSystemData : SaveRecord
{
    [ProtoMember(1)] public List<ElectricLevelData> LevelList { get; } = [];
}

[ProtoContract]
public sealed class ElectricLevelData : SaveRecord
{
    [ProtoMember(1)] public int LevelID { get; set; }
    [ProtoMember(2)] public List<BatteryPackStruct> BatteryPackList { get; } = [];
    [ProtoMember(3)] public List<WireSwichBrakeStruct> WireSwitchBrakeList { get; } = [];
    [ProtoMember(4)] public List<WiringBoxStruct> WiringBoxList { get; } = [];
}

/// <summary>The record of one piece of equipment.</summary>
public interface IElectricRecord
{
    /// <summary>
    /// Shared by the three kinds of equipment record, so that one routine can look up any of them
    /// by id. It is no message itself; each class gives its ID the field number 1.
    /// </summary>
    string ID { get; set; }
}

[ProtoContract]
public sealed class BatteryPackStruct : SaveRecord, IElectricRecord
{
    [ProtoMember(1), DefaultValue("")] public string ID { get; set; } = "";
    [ProtoMember(2)] public int BatteryID { get; set; }

    /// <summary>Written for the file's sake only: what a battery supplies is always the same.</summary>
    [ProtoMember(3)] public int BatteryEpSupplyVolume { get; set; }
}

[ProtoContract]
public sealed class WireSwichBrakeStruct : SaveRecord, IElectricRecord
{
    [ProtoMember(1), DefaultValue("")] public string ID { get; set; } = "";
    /// <summary>
    /// False in a new record, so a switch that starts at A needs this set when its record is made.
    /// </summary>
    [ProtoMember(2)] public bool IsConnectToA { get; set; }
}

[ProtoContract]
public sealed class WiringBoxStruct : SaveRecord, IElectricRecord
{
    [ProtoMember(1), DefaultValue("")] public string ID { get; set; } = "";
    [ProtoMember(2)] public int CurLevel { get; set; }
}
