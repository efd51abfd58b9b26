namespace Duskwharf.GameDef;

/// <summary>A file of the case-record puzzle.</summary>
public sealed class CaseOfIllnessDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Text id of the name.</summary>
    [Column(2), RefersTo<LocalizationDefineDefine>] public int NameID { get; init; }

    /// <summary>Unused.</summary>
    [Column(3)] public string Initial { get; init; } = "";

    /// <summary>Shown as text: the value is itself a text id.</summary>
    [Column(4)] public CaseSex Sex { get; init; }

    /// <summary>Shown as text: the value is a text id.</summary>
    [Column(5)] public CaseRace Race { get; init; }

    /// <summary>Shown as text: the value is a text id.</summary>
    [Column(6)] public CaseVersion VerSion { get; init; }

    /// <summary>Text id of the case information.</summary>
    [Column(7), RefersTo<LocalizationDefineDefine>] public int Info { get; init; }

    /// <summary>Unused.</summary>
    [Column(8)] public int Summary { get; init; }

    /// <summary>Game event pushed when the case is chosen (0: none).</summary>
    [Column(9), RefersTo<EventExDefine>] public int EventID { get; init; }
}
