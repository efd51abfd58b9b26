namespace Duskwharf.GameDef;

/// <summary>All tables of the game, in the order of the table file. Nothing changes them after loading.</summary>
public sealed partial class Config
{
    public TableLogger TableLogger { get; } = new();

    [Column(0)] public List<LevelDefine> Level { get; } = [];
    [Column(1)] public List<LevelMovieDefine> LevelMovie { get; } = [];
    [Column(2)] public List<EventExDefine> EventEx { get; } = [];
    [Column(3)] public List<AudioDefine> Audio { get; } = [];
    [Column(4)] public List<MissionDefine> Mission { get; } = [];
    [Column(5)] public List<InputSettingDefine> InputSetting { get; } = [];
    [Column(6)] public List<ItemDefine> Item { get; } = [];
    [Column(7)] public List<LittleGameDefine> LittleGame { get; } = [];
    [Column(8)] public List<LocalizationDefineDefine> LocalizationDefine { get; } = [];
    [Column(9)] public List<DialogDefine> Dialog { get; } = [];
    [Column(10)] public List<NpcInfoDefine> NpcInfo { get; } = [];
    [Column(11)] public List<NpcHistoryDefine> NpcHistory { get; } = [];
    [Column(12)] public List<MissionGourpDefine> MissionGourp { get; } = [];
    [Column(13)] public List<QTEDefine> QTE { get; } = [];
    [Column(14)] public List<ChapterDefine> Chapter { get; } = [];
    [Column(15)] public List<BackgroundDialogDefine> BackgroundDialog { get; } = [];
    [Column(16)] public List<EmojiDefine> Emoji { get; } = [];
    [Column(17)] public List<ResearchDefine> Research { get; } = [];
    [Column(18)] public List<ReasoningGraphDefine> ReasoningGraph { get; } = [];
    [Column(19)] public List<ReasoningFactorDefine> ReasoningFactor { get; } = [];
    [Column(20)] public List<GearInfoDefine> GearInfo { get; } = [];
    [Column(21)] public List<GearReasoningGraphDefine> GearReasoningGraph { get; } = [];
    [Column(22)] public List<CorpseInquiryDefine> CorpseInquiry { get; } = [];
    [Column(23)] public List<GamePadVibrationDefine> GamePadVibration { get; } = [];
    [Column(24)] public List<MultiLanguageSettingDefine> MultiLanguageSetting { get; } = [];
    [Column(25)] public List<ArchiveNodeDefine> ArchiveNode { get; } = [];
    [Column(26)] public List<AchievementAPIDefine> AchievementAPI { get; } = [];
    [Column(27)] public List<CaseOfIllnessDefine> CaseOfIllness { get; } = [];

    /// <summary>Whether the row type's table has a row with that ID. Slow: for checks.</summary>
    public bool Has(Type row, int id) =>
        RowFormat.Of(typeof(Config)).Columns.First(table => table.ItemType == row).ValuesIn(this).Any(one => row.GetProperty("ID")!.GetValue(one) is int known && known == id);

    /// <summary>Reads the body of the table file into an empty set of tables.</summary>
    /// <exception cref="InvalidDataException">The framing is broken, or a key stands twice.</exception>
    public static void Deserialize(Config config, TaggedReader reader)
    {
        RowFormat.Of(typeof(Config)).Read(config, reader, reader.Length);
        config.BuildIndexes();
    }
}
