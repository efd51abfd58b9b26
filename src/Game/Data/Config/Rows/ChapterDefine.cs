namespace Duskwharf.GameDef;

/// <summary>A chapter and what it starts with. The first row is where a new game begins.</summary>
public sealed class ChapterDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Chapter started when this one ends; 0: the end credits play instead.</summary>
    [Column(1), RefersTo<ChapterDefine>] public int NextChapterID { get; init; }

    /// <summary>Save-point node into which the chapter's starting state is saved.</summary>
    [Column(2), RefersTo<ArchiveNodeDefine>] public int NodeID { get; init; }

    /// <summary>The chapter's starting level.</summary>
    [Column(3), RefersTo<LevelDefine>] public int LevelID { get; init; }

    /// <summary>The sprite of its card in the title's list of chapters.</summary>
    [Column(4), NamesSprite("{0}")] public string Resource { get; init; } = "";

    /// <summary>Text id of the chapter title (prologue view, save-point groups).</summary>
    [Column(5), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Text id of the time at which it begins. Its first level shows that under its name.</summary>
    [Column(6), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>Items given when the chapter starts.</summary>
    [Column(7)] public List<ChapterItemInfo> ItemList { get; init; } = [];

    /// <summary>Missions given when the chapter starts.</summary>
    [Column(8), RefersTo<MissionDefine>] public List<int> MissionList { get; init; } = [];

    /// <summary>Text id shown by the chapter end view.</summary>
    [Column(9), RefersTo<LocalizationDefineDefine>] public int EndTip { get; init; }

    /// <summary>The chapter prologue's resource.</summary>
    [Column(10), NamesFile("templates/Prologue/Localizer/{0}.xml")] public string PrologueResource { get; init; } = "";

    /// <summary>The rows on its road whose talks and files tell her something. Whoever begins with a later chapter knows that too.</summary>
    [Column(11), RefersTo<EventExDefine>] public List<int> Told { get; init; } = [];
}
