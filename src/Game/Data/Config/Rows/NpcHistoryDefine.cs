namespace Duskwharf.GameDef;

/// <summary>One entry of a dossier.</summary>
public sealed class NpcHistoryDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Text id of the entry.</summary>
    [Column(1), RefersTo<LocalizationDefineDefine>] public int Content { get; init; }

    /// <summary>Unused.</summary>
    [Column(2)] public int ContentType { get; init; }

    /// <summary>The entry starts hidden.</summary>
    [Column(3)] public bool InitHide { get; init; }
}
