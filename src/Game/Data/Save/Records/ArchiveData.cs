using ProtoBuf;

namespace Duskwharf.ArchiveDef;

/// <summary>One game state. A puzzle family's record is absent until that family first needs it.</summary>
[ProtoContract]
public sealed class ArchiveData : SaveRecord
{
    [ProtoMember(1)] public int ArchiveVersion { get; set; }
    [ProtoMember(2)] public GameEventData? GameEvent { get; set; }
    [ProtoMember(3)] public GameMissionData? GameMission { get; set; }
    [ProtoMember(4)] public GameItemData? GameItem { get; set; }
    [ProtoMember(5)] public LittleGameData? LittleGame { get; set; }
    [ProtoMember(6)] public LevelInfo? LevelInfos { get; set; }
    [ProtoMember(7)] public DialogGameData? DialogGame { get; set; }

    /// <summary>Unused: the dossiers lie in the root.</summary>
    [ProtoMember(8)] public HistoryGameData? HistoryGame { get; set; }

    [ProtoMember(9)] public PlayerData? Player { get; set; }
    [ProtoMember(10)] public int CurrentChapterID { get; set; }
    [ProtoMember(11)] public RegulatorGameData? RegulatorGame { get; set; }
    [ProtoMember(12)] public SignalLightData? SignalLightData { get; set; }
    [ProtoMember(13)] public ReasoningData? ReasoningData { get; set; }
    [ProtoMember(14)] public InquiryGameData? InquiryGameData { get; set; }
    [ProtoMember(15)] public MemoTipsData? MemoTipsData { get; set; }
    [ProtoMember(16)] public GearCaseReductionData? CaseReductionData { get; set; }
    [ProtoMember(17)] public RepairPlatformSystemData? RepairPlatformArchiveData { get; set; }
    [ProtoMember(18)] public ElectricSystemData? ElectricSystemData { get; set; }
    [ProtoMember(19)] public FingerprintGameData? FingerprintGameData { get; set; }
    [ProtoMember(20)] public WinebottleGame? WinebottleGameData { get; set; }
    [ProtoMember(21)] public WhiteBoardClueSystem? WhiteBoardClueGameData { get; set; }

    /// <summary>What the root's count was as this game began: by that it is told from others. 0 in the games of earlier versions.</summary>
    [ProtoMember(22)] public int PlayTimes { get; set; }

    [ProtoMember(23)] public int SpaceTunnelScore { get; set; }
    [ProtoMember(24)] public int TowerClimbScore { get; set; }

    /// <summary>The levels entered so far. Only the others show their prologue and their name.</summary>
    [ProtoMember(25)] public List<int> LoadedLevelList { get; } = [];

    [ProtoMember(26)] public List<GroupOfDilalogNotebookArchive> DilalogNotebookList { get; } = [];

    /// <summary>What the story was about to do when it was saved.</summary>
    [ProtoMember(27)] public StoryToCome? StoryToCome { get; set; }

    /// <summary>The puzzles that have said their first line.</summary>
    [ProtoMember(28)] public List<int> GreetedPuzzleList { get; } = [];

    /// <summary>Where a failure leads back to from here; none if that is this very moment. Only states in slots have it.</summary>
    [ProtoMember(29)] public ArchiveData? LastSafe { get; set; }

    /// <summary>Of the level that she is in.</summary>
    [ProtoMember(30)] public StoryView? View { get; set; }
}
