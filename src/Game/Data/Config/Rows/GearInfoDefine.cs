namespace Duskwharf.GameDef;

/// <summary>A gear of a case reconstruction, or a fingerprint.</summary>
public sealed class GearInfoDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string Backup { get; init; } = "";

    /// <summary>The reconstruction it belongs to (GearReasoningGraph id); 0: the row is a fingerprint.</summary>
    [Column(2), RefersTo<GearReasoningGraphDefine>] public int BelongsID { get; init; }

    /// <summary>Text id of the title.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int Title { get; init; }

    /// <summary>Text id of the description.</summary>
    [Column(4), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>Sprite name of the gear; the same name followed by "_A" is its print in the fingerprint check.</summary>
    [Column(5), NamesSprite] public string GearIcon { get; init; } = "";

    /// <summary>Game event pushed when the gear's tip is closed (0: none).</summary>
    [Column(6), RefersTo<EventExDefine>] public int EventID { get; init; }
}
