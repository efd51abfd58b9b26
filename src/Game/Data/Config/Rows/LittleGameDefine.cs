namespace Duskwharf.GameDef;

/// <summary>One puzzle.</summary>
public sealed class LittleGameDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Unused.</summary>
    [Column(1)] public string Name { get; init; } = "";

    /// <summary>The game family: selects the game's logic and its entry in the little-game template repository.</summary>
    [Column(2)] public LittleGameType Type { get; init; }

    /// <summary>The solution of code and lock games.</summary>
    [Column(3)] public List<int> Password { get; init; } = [];

    /// <summary>The arrangement of the keys of keypad and piano games.</summary>
    [Column(4)] public List<int> PwdKeysQueue { get; init; } = [];

    /// <summary>The symbols on the keys of symbol-lock games.</summary>
    [Column(5)] public List<PwdCharType> PwdCharTable { get; init; } = [];

    /// <summary>Name of the game's object template; when not empty it is used instead of the repository's template.</summary>
    [Column(6)] public string TemplateName { get; init; } = "";

    /// <summary>The game's progress is stored in the save.</summary>
    [Column(7)] public bool IsSaveProgress { get; init; }

    /// <summary>Game events pushed when the game is passed.</summary>
    [Column(8), RefersTo<EventExDefine>] public List<int> SuccTriggerEvent { get; init; } = [];

    /// <summary>Handed to the host view as its control flag.</summary>
    [Column(9)] public bool IsCtrl { get; init; }

    /// <summary>The game opens through the extended logic and view stack instead of the plain host view.</summary>
    [Column(10)] public bool IsExtend { get; init; }

    /// <summary>Template id handed to the host view.</summary>
    [Column(11)] public int UseTemplateId { get; init; }

    /// <summary>Dialogue ids that the game shows (opening, closing and in-game lines, by position).</summary>
    [Column(12), RefersTo<DialogDefine>] public List<int> DialogTextList { get; init; } = [];

    /// <summary>The host view hides its glass background.</summary>
    [Column(13)] public bool IsHideGlassBg { get; init; }

    /// <summary>Text ids of the help pages, by help index.</summary>
    [Column(14), RefersTo<LocalizationDefineDefine>] public List<int> HelpContentID { get; init; } = [];

    /// <summary>The kind of help panel shown.</summary>
    [Column(15)] public int HelpType { get; init; }

    /// <summary>Picture of the image help.</summary>
    [Column(16), NamesSprite("{0}")] public string HelpIcon { get; init; } = "";

    /// <summary>The chapter whose road leads over it, if one does. It counts as solved in those after it, and as unsolved when that one begins.</summary>
    [Column(17), RefersTo<ChapterDefine>] public int Chapter { get; init; }

    /// <summary>It opens again after it has been solved, unlike all others: to be played for its own sake, or to be read.</summary>
    [Column(18)] public bool OpensAgain { get; init; }
}
