namespace Duskwharf.GameDef;

/// <summary>A numbered game event: its conditions, its effects, and the events that follow it.</summary>
public sealed class EventExDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Unused.</summary>
    [Column(1)] public string state { get; init; } = "";

    /// <summary>The event's name; shown only by the developer console.</summary>
    [Column(2)] public string Name { get; init; } = "";

    /// <summary>Read only by the developer console.</summary>
    [Column(3)] public EventType Type { get; init; }

    /// <summary>Seconds the event's node waits before it runs (only when above 0).</summary>
    [Column(4)] public float TriggerWaitTime { get; init; }

    /// <summary>The handling at which the event counts as complete and no longer acts, so 2 means once; 0: no limit.</summary>
    [Column(5)] public int MaxTriggerCount { get; init; }

    /// <summary>State given to the event when the event model first records it.</summary>
    [Column(6)] public EventState InitState { get; init; }

    /// <summary>The event's recorded state is dropped when a save is loaded.</summary>
    [Column(7)] public bool IsNotSaveState { get; init; }

    /// <summary>
    /// Child events run when the row's conditions hold; also the follow-up events handed to the dossier and item-operation
    /// effects.
    /// </summary>
    [Column(8), RefersTo<EventExDefine>] public List<int> TriggerEventList { get; init; } = [];

    /// <summary>Child events run when the conditions fail.</summary>
    [Column(9), RefersTo<EventExDefine>] public List<int> FailTriggerEventList { get; init; } = [];

    /// <summary>
    /// Condition: events (0 entries skipped) whose state must equal the entry of IF_EventExecuteEnum at the same position.
    /// </summary>
    [Column(10), RefersTo<EventExDefine>] public List<int> IF_Event { get; init; } = [];

    /// <summary>The required states, parallel to IF_Event.</summary>
    [Column(11)] public List<EventState> IF_EventExecuteEnum { get; init; } = [];

    /// <summary>Events whose state the row sets.</summary>
    [Column(12), RefersTo<EventExDefine>] public List<int> ChangeStateEvtId { get; init; } = [];

    /// <summary>The states set, parallel to ChangeStateEvtId.</summary>
    [Column(13)] public List<EventState> ChangeEvtState { get; init; } = [];

    /// <summary>Condition: items that must be held.</summary>
    [Column(14), RefersTo<ItemDefine>] public List<int> IF_Item { get; init; } = [];

    /// <summary>The least count of each item, parallel to IF_Item.</summary>
    [Column(15)] public List<int> IF_ItemCount { get; init; } = [];

    /// <summary>Condition: missions (0 entries skipped) that must be complete.</summary>
    [Column(16), RefersTo<MissionDefine>] public List<int> IF_Mission { get; init; } = [];

    /// <summary>States of this event; the position of its current state here selects the entry of the next two lists.</summary>
    [Column(17)] public List<EventState> AllStateEnum { get; init; } = [];

    /// <summary>The event's next state when the conditions hold.</summary>
    [Column(18)] public List<EventState> SuccCaseStateEnum { get; init; } = [];

    /// <summary>The event's next state when they fail.</summary>
    [Column(19)] public List<EventState> FailCaseStateEnum { get; init; } = [];

    /// <summary>Items gained.</summary>
    [Column(20), RefersTo<ItemDefine>] public List<int> LinkItem { get; init; } = [];

    /// <summary>The count gained of each item, parallel to LinkItem.</summary>
    [Column(21)] public List<int> LinkItemCount { get; init; } = [];

    /// <summary>Missions added or advanced.</summary>
    [Column(22), RefersTo<MissionDefine>] public List<int> LinkMission { get; init; } = [];

    /// <summary>Side missions cleared through the item-operation view.</summary>
    [Column(23), RefersTo<MissionDefine>] public List<int> DeleteMission { get; init; } = [];

    /// <summary>Clues that are pinned to their deduction boards (ReasoningFactor ids).</summary>
    [Column(24), RefersTo<ReasoningFactorDefine>] public List<int> GainClueList { get; init; } = [];

    /// <summary>
    /// When not 0 and the row gains exactly one item with a positive count, the event tree stops after this node.
    /// </summary>
    [Column(25)] public int InquiryItem { get; init; }

    /// <summary>Its first entry is an NPC whose dossier is added.</summary>
    [Column(26), RefersTo<NpcInfoDefine>] public List<int> AddNpcHistoryList { get; init; } = [];

    /// <summary>NPC whose dossier fields OpenNpcInfoHistoryList are revealed.</summary>
    [Column(27), RefersTo<NpcInfoDefine>] public int OpenNpcId { get; init; }

    /// <summary>The dossier fields revealed.</summary>
    [Column(28)] public List<HistoryType> OpenNpcInfoHistoryList { get; init; } = [];

    /// <summary>Dossier history entries (NpcHistory ids) opened.</summary>
    [Column(29), RefersTo<NpcHistoryDefine>] public List<int> OpenHistoryList { get; init; } = [];

    /// <summary>Pairs (old NPC id, new NPC id): the first dossier is replaced by the second.</summary>
    [Column(30), RefersTo<NpcInfoDefine>] public List<int> OverrideHistory { get; init; } = [];

    /// <summary>
    /// Exactly two entries: where she arrives with ChangeLevel, and the position that SaveToArchive saves. In thousandths of a
    /// world unit.
    /// </summary>
    [Column(31)] public List<int> OpenLevel { get; init; } = [];

    /// <summary>Icon of the view that the row opens.</summary>
    [Column(32)] public string ViewIcon { get; init; } = "";

    /// <summary>Dialogue opened (Dialog id).</summary>
    [Column(33), RefersTo<DialogDefine>] public int ViewDialog { get; init; }

    /// <summary>Read only by the developer console.</summary>
    [Column(34)] public int ViewAni { get; init; }

    /// <summary>Read only by the developer console.</summary>
    [Column(35)] public string ViewImg { get; init; } = "";

    /// <summary>Little game opened (LittleGame id).</summary>
    [Column(36), RefersTo<LittleGameDefine>] public int StartSmallGame { get; init; }

    /// <summary>Level-bound little game started.</summary>
    [Column(37)] public int SceneLittleGameID { get; init; }

    /// <summary>Level changed to (Level id).</summary>
    [Column(38), RefersTo<LevelDefine>] public int ChangeLevel { get; init; }

    /// <summary>LoseCtrl_True takes control from the player, LoseCtrl_False gives it back.</summary>
    [Column(39)] public LoseCtrlType LoseCtrl { get; init; }

    /// <summary>Quest_Begin starts the player character's research animation, Quest_Over stops it.</summary>
    [Column(40)] public QuestType QuestOperation { get; init; }

    /// <summary>Seconds after the node ran before ExecuteLoseCtrl and ExecuteQuestOpera apply.</summary>
    [Column(41)] public float ExecuteWaitTime { get; init; }

    /// <summary>As LoseCtrl, applied after ExecuteWaitTime.</summary>
    [Column(42)] public LoseCtrlType ExecuteLoseCtrl { get; init; }

    /// <summary>As QuestOperation, applied after ExecuteWaitTime.</summary>
    [Column(43)] public QuestType ExecuteQuestOpera { get; init; }

    /// <summary>Child events run when the event is already complete.</summary>
    [Column(44), RefersTo<EventExDefine>] public List<int> CompleteEventList { get; init; } = [];

    /// <summary>Level movie started (LevelMovie id).</summary>
    [Column(45), RefersTo<LevelMovieDefine>] public int ChangeAniScene { get; init; }

    /// <summary>Turns the player character: right for Turn_Right, left for Turn_Left.</summary>
    [Column(46)] public RoleToType IsEnforceChangeDir { get; init; }

    /// <summary>Clothes variant given to the player character.</summary>
    [Column(47)] public RoleClothes PlayerChangeState { get; init; }

    /// <summary>QTE started (QTE id).</summary>
    [Column(48), RefersTo<QTEDefine>] public int QTEID { get; init; }

    /// <summary>The game is saved after the effects.</summary>
    [Column(49)] public bool SaveToArchive { get; init; }

    /// <summary>The last save is reloaded.</summary>
    [Column(50)] public bool LoadFromArchive { get; init; }

    /// <summary>Save-point node (ArchiveNode id) that the save also goes into; 0: none.</summary>
    [Column(51), RefersTo<ArchiveNodeDefine>] public int ArchiveNode { get; init; }

    /// <summary>Background hints opened (BackgroundDialog ids).</summary>
    [Column(52), RefersTo<BackgroundDialogDefine>] public List<int> OpenHintID { get; init; } = [];

    /// <summary>One open hint is closed per entry.</summary>
    [Column(53)] public List<int> ClosenHintID { get; init; } = [];

    /// <summary>Value of the request that hides the player character; 0: no request.</summary>
    [Column(54)] public int RoleHide { get; init; }

    /// <summary>Value of the request for the player character's pretended hiding; 0: no request.</summary>
    [Column(55)] public int RoleFakeHide { get; init; }

    /// <summary>The chapter failure view opened with this id.</summary>
    [Column(56), RefersTo<LocalizationDefineDefine>] public int FailureID { get; init; }

    /// <summary>The chapter ends: the next chapter starts, or the end credits play.</summary>
    [Column(57)] public bool IsChapterEnd { get; init; }

    /// <summary>Emoji bubbles opened (Emoji ids).</summary>
    [Column(58), RefersTo<EmojiDefine>] public List<int> OpenEmojiID { get; init; } = [];

    /// <summary>Research animation played (Research id).</summary>
    [Column(59), RefersTo<ResearchDefine>] public int ResearchAnimID { get; init; }

    /// <summary>Unused.</summary>
    [Column(60)] public SaveType Autosave { get; init; }

    /// <summary>Scripted camera move triggered.</summary>
    [Column(61)] public int CameraMoveTarget { get; init; }

    /// <summary>Camera zoom: the size, and the zoom speed as second entry (0.02 when there is only one).</summary>
    [Column(62)] public List<float> CameraSize { get; init; } = [];

    /// <summary>The camera zoom returns to normal.</summary>
    [Column(63)] public bool CameraSizeRevert { get; init; }

    /// <summary>Camera look-at range values; a third entry of 1 restores the normal range.</summary>
    [Column(64)] public List<float> CameraUpDownRange { get; init; } = [];

    /// <summary>Camera vertical offset; a second entry of 1 restores the normal offset.</summary>
    [Column(65)] public List<float> CameraCenterY { get; init; } = [];

    /// <summary>
    /// Clue gained (GearInfo id): a gear of the case reconstruction, or a fingerprint when the row's BelongsID is 0.
    /// </summary>
    [Column(66), RefersTo<GearInfoDefine>] public int ClewID { get; init; }

    /// <summary>Investigation opened (CorpseInquiry id).</summary>
    [Column(67), RefersTo<CorpseInquiryDefine>] public int InquiryGameID { get; init; }

    /// <summary>Pad vibration played (GamePadVibration id).</summary>
    [Column(68), RefersTo<GamePadVibrationDefine>] public int Vibrate { get; init; }

    /// <summary>1 shows the film bars, -1 hides them.</summary>
    [Column(69)] public int ShowSceneAniMask { get; init; }

    /// <summary>Achievement unlocked when above 0 (AchievementAPI id).</summary>
    [Column(70), RefersTo<AchievementAPIDefine>] public int AchievementID { get; init; }

    /// <summary>Full-screen video played.</summary>
    [Column(71), NamesFile("data/films/{0}.xml")] public string VideoName { get; init; } = "";

    /// <summary>Game event pushed when that video ends.</summary>
    [Column(72), RefersTo<EventExDefine>] public int VideoOverEvent { get; init; }

    /// <summary>Player walking direction mode: 1 left, 2 right, 3 a third mode; 0: unchanged.</summary>
    [Column(73)] public int MoveDirMode { get; init; }

    /// <summary>Player speed mode: 1 walk, 2 run, 3 a third mode, 4 very low; 0: unchanged.</summary>
    [Column(74)] public int MoveSpeedMode { get; init; }

    /// <summary>Sound played (Audio id).</summary>
    [Column(75), RefersTo<AudioDefine>] public int AudioOpen { get; init; }

    /// <summary>-1 hides the on-screen pause button, 1 shows it again; other values: unchanged.</summary>
    [Column(76)] public int CloseButtonHide { get; init; }

    /// <summary>The next chapter keeps the event's record, as it does by itself with that of a solved puzzle: it is about a thing and not about the day.</summary>
    [Column(77)] public bool IsLasting { get; init; }
}
