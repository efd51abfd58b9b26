namespace Duskwharf.GameDef;

/// <summary>
/// The dossier of a person or thing. From Gender to Age each field is its value, and then 1 if it is known from the start.
/// </summary>
public sealed class NpcInfoDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>The dossier is about an object; the file view opens it as such.</summary>
    [Column(2)] public bool IsItem { get; init; }

    /// <summary>The dossier is listed among the person files shown.</summary>
    [Column(3)] public bool IsInfo { get; init; }

    /// <summary>Sprite name of the portrait.</summary>
    [Column(4), NamesSprite] public string Icon { get; init; } = "";

    /// <summary>Sprite name of the small portrait.</summary>
    [Column(5), NamesSprite] public string LittleIcon { get; init; } = "";

    /// <summary>Alternative small portrait, used instead when not empty.</summary>
    [Column(6), NamesSprite] public string LittleIconHX { get; init; } = "";

    /// <summary>Default voice sound of the NPC's dialogue lines (Audio id).</summary>
    [Column(7), RefersTo<AudioDefine>] public int DialogAudioID { get; init; }

    /// <summary>The portrait is shown from the start.</summary>
    [Column(8)] public bool IconNormalShow { get; init; }

    [Column(9)] public List<int> Gender { get; init; } = [];
    [Column(10)] public List<int> Race { get; init; } = [];
    [Column(11), RefersTo<LocalizationDefineDefine>(OnlyFirst = true)] public List<int> Job { get; init; } = [];
    [Column(12), RefersTo<LocalizationDefineDefine>(OnlyFirst = true)] public List<int> Identity { get; init; } = [];

    /// <summary>Dossier field (address).</summary>
    [Column(13), RefersTo<LocalizationDefineDefine>(OnlyFirst = true)] public List<int> Addr { get; init; } = [];

    /// <summary>Dossier field; its first entry is also the speaker's name in dialogue.</summary>
    [Column(14), RefersTo<LocalizationDefineDefine>(OnlyFirst = true)] public List<int> Name { get; init; } = [];

    [Column(15), RefersTo<LocalizationDefineDefine>(OnlyFirst = true)] public List<int> FormerName { get; init; } = [];
    [Column(16)] public List<int> Age { get; init; } = [];

    /// <summary>The dossier's history entries (NpcHistory ids).</summary>
    [Column(17), RefersTo<NpcHistoryDefine>] public List<int> HistoryList { get; init; } = [];

    /// <summary>The archive group in which the file view lists the dossier.</summary>
    [Column(18)] public FileType Category { get; init; }
}
