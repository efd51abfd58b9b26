namespace Duskwharf.GameDef;

/// <summary>A hint that types itself out while play goes on.</summary>
public sealed class BackgroundDialogDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(2)] public int LevelObjectID { get; init; }

    /// <summary>Text ids of the hint's lines.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public List<int> TextList { get; init; } = [];

    /// <summary>Game events pushed when the hint view closes.</summary>
    [Column(4), RefersTo<EventExDefine>] public List<int> EventId { get; init; } = [];

    /// <summary>Which line is typed: Random a random one, Loop the hint's running index, OneTime and Lasting the first.</summary>
    [Column(5)] public BackDialogType MyDialogType { get; init; }

    /// <summary>Unused.</summary>
    [Column(6)] public float NextTimeMin { get; init; }

    /// <summary>Unused.</summary>
    [Column(7)] public float NextTimeMax { get; init; }
}
