namespace Duskwharf.GameDef;

/// <summary>A place that the player can be in.</summary>
public sealed class LevelDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>
    /// Text id of the level name typed out when the level is entered for the first time (shown only when both Name and Time are
    /// not 0).
    /// </summary>
    [Column(1), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Text id of the time line typed out with the name.</summary>
    [Column(2), RefersTo<LocalizationDefineDefine>] public int Time { get; init; }

    /// <summary>Text id of the place name shown in save slots.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int ArchiveName { get; init; }

    /// <summary>The level's object template, loaded by the resource path "Levels/" + Resource.</summary>
    [Column(4), NamesFile("templates/Levels/{0}.xml")] public string Resource { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(5)] public bool InitCloseState { get; init; }

    /// <summary>Game events pushed, in order, once the level has been shown.</summary>
    [Column(6), RefersTo<EventExDefine>] public List<int> TriggerEvents { get; init; } = [];

    /// <summary>Text id of the level prologue's title.</summary>
    [Column(7), RefersTo<LocalizationDefineDefine>] public int PrologueName { get; init; }

    /// <summary>The pictures of the level prologue, in templates/Prologue/Localizer; with none there is no prologue.</summary>
    [Column(8), NamesFile("templates/Prologue/Localizer/{0}.xml")] public string PrologueResource { get; init; } = "";
}
