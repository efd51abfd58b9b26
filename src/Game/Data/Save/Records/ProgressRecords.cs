using ProtoBuf;

namespace Duskwharf.ArchiveDef;

[ProtoContract]
public sealed class PlayerData : SaveRecord
{
    [ProtoMember(1)] public int CurrentLevelID { get; set; }

    /// <summary>9999 means that no position was saved: she starts at the level's start point.</summary>
    [ProtoMember(2)] public float PlayerPosX { get; set; }

    [ProtoMember(3)] public float PlayerPosY { get; set; }

    /// <summary>A RoleClothes.</summary>
    [ProtoMember(4)] public int ClothesState { get; set; }
}

[ProtoContract]
public sealed class GameMissionData : SaveRecord
{
    [ProtoMember(1)] public List<MissionStruct> DataList { get; } = [];

    /// <summary>The mission ids in the order in which they were received.</summary>
    [ProtoMember(2)] public List<int> PullMissionSortList { get; } = [];
}

[ProtoContract]
public sealed class MissionStruct : SaveRecord
{
    /// <summary>The values of <see cref="Completion"/>. An earlier version, and a chapter's start, leave it at 0.</summary>
    public const int Open = 1, Over = 2;

    [ProtoMember(1)] public int MisId { get; set; }

    /// <summary>One counter for each item that the mission needs, or a single one.</summary>
    [ProtoMember(2)] public List<int> Progress { get; } = [];

    [ProtoMember(3)] public bool IsNew { get; set; }
    [ProtoMember(100)] public int Completion { get; set; }
}

[ProtoContract]
public sealed class GameItemData : SaveRecord
{
    [ProtoMember(1)] public List<ItemStruct> DataList { get; } = [];
}

[ProtoContract]
public sealed class ItemStruct : SaveRecord
{
    [ProtoMember(1)] public int ItemId { get; set; }
    [ProtoMember(2)] public int Count { get; set; }
}

/// <summary>It has no field 1.</summary>
[ProtoContract]
public sealed class LevelInfo : SaveRecord
{
    [ProtoMember(2)] public List<BoxInfo> BoxInfos { get; } = [];
}

[ProtoContract]
public sealed class BoxInfo : SaveRecord
{
    [ProtoMember(1)] public int LevelID { get; set; }
    [ProtoMember(2)] public int ObjectID { get; set; }
    [ProtoMember(3)] public float X { get; set; }
    [ProtoMember(4)] public float Y { get; set; }
}
