using System.ComponentModel;
using ProtoBuf;

namespace Duskwharf.ArchiveDef;

/// <summary>The whole save file.</summary>
[ProtoContract]
public sealed class Archive : SaveRecord
{
    [ProtoMember(1), DefaultValue("")] public string UniqueKey { get; set; } = "";

    /// <summary>What "continue" loads. Every save replaces it.</summary>
    [ProtoMember(2)] public ArchiveData? DefaultArchive { get; set; }

    /// <summary>The save points, one for each node at most.</summary>
    [ProtoMember(3)] public List<GameNodeArchive> NodeArchiveList { get; } = [];

    [ProtoMember(4)] public GameOptionData? GameOption { get; set; }

    /// <summary>How often play has been started from the title; 0 hides the entries that load.</summary>
    [ProtoMember(5)] public int PlayTimes { get; set; }

    [ProtoMember(6)] public int CompleteGameTimes { get; set; }

    /// <summary>Dossiers and achievements belong to the file, so that loading an older state does not take them back.</summary>
    [ProtoMember(7)] public HistoryGameData? HistoryGame { get; set; }

    [ProtoMember(8)] public Settings? GameSettings { get; set; }
    [ProtoMember(9)] public int Version { get; set; }
    [ProtoMember(10)] public int SpaceTunnelScore { get; set; }
    [ProtoMember(11)] public int TowerClimbScore { get; set; }
    [ProtoMember(12), DefaultValue("")] public string NoticeVersion { get; set; } = "";

    /// <summary>The quick saves, the newest first.</summary>
    [ProtoMember(13)] public List<FastArchiveData> FastArchiveDataList { get; } = [];
}

/// <summary>A save point.</summary>
[ProtoContract]
public sealed class GameNodeArchive : SaveRecord
{
    [ProtoMember(1)] public int NodeID { get; set; }
    [ProtoMember(2)] public ArchiveData? Data { get; set; }
}

/// <summary>A quick save. Nothing changes it once it has been made, so the writing thread shares it.</summary>
[ProtoContract]
public sealed class FastArchiveData : SaveRecord
{
    private Task<string>? picture;

    [ProtoMember(1)] public ArchiveData? Data { get; set; }

    /// <summary>Only shown, never parsed.</summary>
    [ProtoMember(2), DefaultValue("")] public string Time { get; set; } = "";

    /// <summary>A PNG as base64. Whoever asks for one that is still being drawn waits for it.</summary>
    [ProtoMember(3), DefaultValue("")]
    public string ScreenShot
    {
        get => picture?.Result ?? field;
        set => (field, picture) = (value, null);
    } = "";

    public void Await(Task<string> screenShot) => picture = screenShot;
}

[ProtoContract]
public sealed class GameOptionData : SaveRecord
{
    /// <summary>Off silences music and sounds alike.</summary>
    [ProtoMember(1)] public bool OpenMusic { get; set; }
}

[ProtoContract]
public sealed class Settings : SaveRecord
{
    [ProtoMember(1)] public bool FullScreen { get; set; }
    [ProtoMember(2)] public int ScreenResolution { get; set; }

    /// <summary>A GameSettingManager.Language; -1 until the player has chosen.</summary>
    [ProtoMember(3)] public int Language { get; set; }

    /// <summary>In percent.</summary>
    [ProtoMember(4)] public int Volume { get; set; }

    /// <summary>0 on-screen buttons, 1 drag gestures.</summary>
    [ProtoMember(5)] public int MobileDeviceInputType { get; set; }

    /// <summary>0 is 60 frames a second, anything else 30.</summary>
    [ProtoMember(6)] public int FPSLevel { get; set; }
}
