/*
 * Answers lookups in the loaded tables by key, through dictionaries, without walking the lists.
 * Deserialize first lets RowFormat fill the lists and then calls BuildIndexes, which enters their
 * rows by way of Index; until then the dictionaries are empty and every lookup misses. The public
 * getters differ only in the dictionary and key they use, and all end in Find, which decides what
 * a miss gives and whether it is reported. The dictionaries hold the same row objects as the
 * lists, so a row added to a list afterwards would not be found.
 */
using System.Runtime.CompilerServices;

namespace Duskwharf.GameDef;

// A lookup that misses gives the caller's default; without one it tells the table logger and gives none.
public sealed partial class Config
{
    /// <summary>
    /// BuildIndexes is the only writer of these dictionaries. A new table needs a dictionary, a
    /// getter and a line in BuildIndexes; if that last line is forgotten everything still compiles,
    /// but the getter finds nothing.
    /// </summary>
    private readonly Dictionary<int, LevelDefine> _LevelByID = [];
    private readonly Dictionary<int, LevelMovieDefine> _LevelMovieByID = [];
    private readonly Dictionary<int, EventExDefine> _EventExByID = [];
    private readonly Dictionary<int, AudioDefine> _AudioByID = [];
    /// <summary>
    /// A second way into the Audio rows, beside _AudioByID. It has just the rows with a role, so it
    /// can be the smaller of the two.
    /// </summary>
    private readonly Dictionary<AudioType, AudioDefine> _AudioByType = [];
    private readonly Dictionary<int, MissionDefine> _MissionByID = [];
    /// <summary>
    /// The action itself is the key, so two rows for one action make the load fail.
    /// </summary>
    private readonly Dictionary<ActionType, InputSettingDefine> _InputSettingByMyAcitonType = [];
    private readonly Dictionary<int, ItemDefine> _ItemByID = [];
    private readonly Dictionary<int, LittleGameDefine> _LittleGameByID = [];
    private readonly Dictionary<int, LocalizationDefineDefine> _LocalizationDefineByID = [];
    private readonly Dictionary<int, DialogDefine> _DialogByID = [];
    private readonly Dictionary<int, NpcInfoDefine> _NpcInfoByID = [];
    private readonly Dictionary<int, NpcHistoryDefine> _NpcHistoryByID = [];
    private readonly Dictionary<int, MissionGourpDefine> _MissionGourpByID = [];
    private readonly Dictionary<int, QTEDefine> _QTEByID = [];
    private readonly Dictionary<int, ChapterDefine> _ChapterByID = [];
    private readonly Dictionary<int, BackgroundDialogDefine> _BackgroundDialogByID = [];
    private readonly Dictionary<int, EmojiDefine> _EmojiByID = [];
    private readonly Dictionary<int, ResearchDefine> _ResearchByID = [];
    private readonly Dictionary<int, ReasoningGraphDefine> _ReasoningGraphByID = [];
    private readonly Dictionary<int, ReasoningFactorDefine> _ReasoningFactorByID = [];
    private readonly Dictionary<int, GearInfoDefine> _GearInfoByID = [];
    private readonly Dictionary<int, GearReasoningGraphDefine> _GearReasoningGraphByID = [];
    private readonly Dictionary<int, CorpseInquiryDefine> _CorpseInquiryByID = [];
    private readonly Dictionary<int, GamePadVibrationDefine> _GamePadVibrationByID = [];
    /// <summary>
    /// Strings are compared by the default comparer, which is ordinal: a language must be asked for
    /// in exactly the table's spelling and case.
    /// </summary>
    private readonly Dictionary<string, MultiLanguageSettingDefine> _MultiLanguageSettingByLanguage = [];
    private readonly Dictionary<int, ArchiveNodeDefine> _ArchiveNodeByID = [];
    private readonly Dictionary<int, AchievementAPIDefine> _AchievementAPIByID = [];
    private readonly Dictionary<int, CaseOfIllnessDefine> _CaseOfIllnessByID = [];

    /// <summary>
    /// Here as in the other getters, the method's name and its parameter's name reach the log
    /// through the caller attributes of Find. A miss on 7 is reported with "GetLevelByID", "ID" and
    /// 7, so renaming either one changes the message.
    /// </summary>
    public LevelDefine? GetLevelByID(int ID, LevelDefine? def = null) =>
        Find(_LevelByID, ID, def);

    public LevelMovieDefine? GetLevelMovieByID(int ID, LevelMovieDefine? def = null) =>
        Find(_LevelMovieByID, ID, def);

    /// <summary>
    /// Fields such as a case's EventID hold 0 for no event. They can be passed on unchecked: with
    /// no row of that ID the answer is null, and nothing is logged.
    /// </summary>
    public EventExDefine? GetEventExByID(int ID, EventExDefine? def = null) =>
        Find(_EventExByID, ID, def);

    public AudioDefine? GetAudioByID(int ID, AudioDefine? def = null) =>
        Find(_AudioByID, ID, def);

    /// <summary>
    /// AudioType.Invalid is never in the index, so asking for it misses even when rows carry that
    /// type. Such rows are reached through GetAudioByID.
    /// </summary>
    public AudioDefine? GetAudioByType(AudioType Type, AudioDefine? def = null) =>
        Find(_AudioByType, Type, def);

    public MissionDefine? GetMissionByID(int ID, MissionDefine? def = null) =>
        Find(_MissionByID, ID, def);

    public InputSettingDefine? GetInputSettingByMyAcitonType(ActionType MyAcitonType, InputSettingDefine? def = null) =>
        Find(_InputSettingByMyAcitonType, MyAcitonType, def);

    public ItemDefine? GetItemByID(int ID, ItemDefine? def = null) =>
        Find(_ItemByID, ID, def);

    public LittleGameDefine? GetLittleGameByID(int ID, LittleGameDefine? def = null) =>
        Find(_LittleGameByID, ID, def);

    /// <summary>
    /// Besides the text id columns, the values of CaseSex, CaseRace and CaseVersion are keys of
    /// this table: CaseSex.Male as a number, 110038, leads to its text.
    /// </summary>
    public LocalizationDefineDefine? GetLocalizationDefineByID(int ID, LocalizationDefineDefine? def = null) =>
        Find(_LocalizationDefineByID, ID, def);

    public DialogDefine? GetDialogByID(int ID, DialogDefine? def = null) =>
        Find(_DialogByID, ID, def);

    public NpcInfoDefine? GetNpcInfoByID(int ID, NpcInfoDefine? def = null) =>
        Find(_NpcInfoByID, ID, def);

    public NpcHistoryDefine? GetNpcHistoryByID(int ID, NpcHistoryDefine? def = null) =>
        Find(_NpcHistoryByID, ID, def);

    public MissionGourpDefine? GetMissionGourpByID(int ID, MissionGourpDefine? def = null) =>
        Find(_MissionGourpByID, ID, def);

    public QTEDefine? GetQTEByID(int ID, QTEDefine? def = null) =>
        Find(_QTEByID, ID, def);

    /// <summary>
    /// A last chapter has NextChapterID 0, which gives null here without a report, provided no row
    /// has the ID 0.
    /// </summary>
    public ChapterDefine? GetChapterByID(int ID, ChapterDefine? def = null) =>
        Find(_ChapterByID, ID, def);

    public BackgroundDialogDefine? GetBackgroundDialogByID(int ID, BackgroundDialogDefine? def = null) =>
        Find(_BackgroundDialogByID, ID, def);

    public EmojiDefine? GetEmojiByID(int ID, EmojiDefine? def = null) =>
        Find(_EmojiByID, ID, def);

    public ResearchDefine? GetResearchByID(int ID, ResearchDefine? def = null) =>
        Find(_ResearchByID, ID, def);

    public ReasoningGraphDefine? GetReasoningGraphByID(int ID, ReasoningGraphDefine? def = null) =>
        Find(_ReasoningGraphByID, ID, def);

    public ReasoningFactorDefine? GetReasoningFactorByID(int ID, ReasoningFactorDefine? def = null) =>
        Find(_ReasoningFactorByID, ID, def);

    public GearInfoDefine? GetGearInfoByID(int ID, GearInfoDefine? def = null) =>
        Find(_GearInfoByID, ID, def);

    public GearReasoningGraphDefine? GetGearReasoningGraphByID(int ID, GearReasoningGraphDefine? def = null) =>
        Find(_GearReasoningGraphByID, ID, def);

    public CorpseInquiryDefine? GetCorpseInquiryByID(int ID, CorpseInquiryDefine? def = null) =>
        Find(_CorpseInquiryByID, ID, def);

    public GamePadVibrationDefine? GetGamePadVibrationByID(int ID, GamePadVibrationDefine? def = null) =>
        Find(_GamePadVibrationByID, ID, def);

    /// <summary>
    /// A null language does not count as a miss: the dictionary throws ArgumentNullException for
    /// it.
    /// </summary>
    public MultiLanguageSettingDefine? GetMultiLanguageSettingByLanguage(string Language, MultiLanguageSettingDefine? def = null) =>
        Find(_MultiLanguageSettingByLanguage, Language, def);

    public ArchiveNodeDefine? GetArchiveNodeByID(int ID, ArchiveNodeDefine? def = null) =>
        Find(_ArchiveNodeByID, ID, def);

    public AchievementAPIDefine? GetAchievementAPIByID(int ID, AchievementAPIDefine? def = null) =>
        Find(_AchievementAPIByID, ID, def);

    public CaseOfIllnessDefine? GetCaseOfIllnessByID(int ID, CaseOfIllnessDefine? def = null) =>
        Find(_CaseOfIllnessByID, ID, def);

    /// <summary>
    /// Must run after the lists are filled, and once for each Config: a second run would meet its
    /// own entries and throw for the first row it enters again.
    /// </summary>
    private void BuildIndexes()
    {
        // No table name is passed, so the compiler supplies the text of the first argument, here
        // "Level". The role index below names its table itself, because its first argument is a
        // whole FindAll call.
        Index(Level, _LevelByID, row => row.ID);
        Index(LevelMovie, _LevelMovieByID, row => row.ID);
        Index(EventEx, _EventExByID, row => row.ID);
        Index(Audio, _AudioByID, row => row.ID);
        // A sound without a role is only ever asked for by its number.
        Index(Audio.FindAll(row => row.Type != AudioType.Invalid), _AudioByType, row => row.Type, nameof(Audio));
        Index(Mission, _MissionByID, row => row.ID);
        Index(InputSetting, _InputSettingByMyAcitonType, row => row.MyAcitonType);
        Index(Item, _ItemByID, row => row.ID);
        Index(LittleGame, _LittleGameByID, row => row.ID);
        Index(LocalizationDefine, _LocalizationDefineByID, row => row.ID);
        Index(Dialog, _DialogByID, row => row.ID);
        Index(NpcInfo, _NpcInfoByID, row => row.ID);
        Index(NpcHistory, _NpcHistoryByID, row => row.ID);
        Index(MissionGourp, _MissionGourpByID, row => row.ID);
        Index(QTE, _QTEByID, row => row.ID);
        Index(Chapter, _ChapterByID, row => row.ID);
        Index(BackgroundDialog, _BackgroundDialogByID, row => row.ID);
        Index(Emoji, _EmojiByID, row => row.ID);
        Index(Research, _ResearchByID, row => row.ID);
        Index(ReasoningGraph, _ReasoningGraphByID, row => row.ID);
        Index(ReasoningFactor, _ReasoningFactorByID, row => row.ID);
        Index(GearInfo, _GearInfoByID, row => row.ID);
        Index(GearReasoningGraph, _GearReasoningGraphByID, row => row.ID);
        Index(CorpseInquiry, _CorpseInquiryByID, row => row.ID);
        Index(GamePadVibration, _GamePadVibrationByID, row => row.ID);
        Index(MultiLanguageSetting, _MultiLanguageSettingByLanguage, row => row.Language);
        Index(ArchiveNode, _ArchiveNodeByID, row => row.ID);
        Index(AchievementAPI, _AchievementAPIByID, row => row.ID);
        Index(CaseOfIllness, _CaseOfIllnessByID, row => row.ID);
    }

    /// <summary>
    /// Enters each row under its key and stops at the first key that is already taken. With two
    /// Level rows of ID 5 the message is "the table Level has the key 5 twice". AnalyzeConfig
    /// catches this exception and puts an empty Config in place, so one doubled key costs all
    /// tables, not just its own.
    /// </summary>
    private static void Index<TKey, TRow>(
        List<TRow> rows, Dictionary<TKey, TRow> index, Func<TRow, TKey> keyOf, [CallerArgumentExpression(nameof(rows))] string table = "")
        where TKey : notnull
    {
        foreach (var row in rows)
        {
            // TryAdd leaves the earlier row in place and returns false, where the indexer would
            // silently replace it and hide the doubled key.
            if (!index.TryAdd(keyOf(row), row))
                throw new InvalidDataException($"the table {table} has the key {keyOf(row)} twice");
        }
    }

    /// <summary>
    /// The last two parameters are filled in by the compiler at each getter and serve only the
    /// report. The test for 0 matches int keys alone: a missing enum key is reported even if its
    /// value is 0, and so is a missing string.
    /// </summary>
    private TRow? Find<TKey, TRow>(
        Dictionary<TKey, TRow> index, TKey key, TRow? def,
        [CallerMemberName] string lookup = "", [CallerArgumentExpression(nameof(key))] string column = "")
        where TKey : notnull
        where TRow : class
    {
        // Rows are classes, so a key that is absent comes back as null and the default takes over.
        // A default that is not null therefore also keeps the miss out of the log.
        var row = index.GetValueOrDefault(key) ?? def;

        // In a column, 0 stands for no row.
        if (row is null && key is not 0)
            TableLogger.Error("{0} failed, {1}: {2}", lookup, column, key);
        // Can be null even after a report, so callers without a default have to check.
        return row;
    }
}
