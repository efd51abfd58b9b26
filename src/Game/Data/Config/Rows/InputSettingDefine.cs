namespace Duskwharf.GameDef;

/// <summary>The keys, buttons and axes of one action.</summary>
public sealed class InputSettingDefine
{
    /// <summary>Row number; not used as a key.</summary>
    [Column(0)] public int ID { get; init; }

    /// <summary>The action this row binds (the index key).</summary>
    [Column(1)] public ActionType MyAcitonType { get; init; }

    /// <summary>
    /// The engine input names bound to the action: key names, button names (a name containing "Fire" is a virtual button) and
    /// axis names (a name containing "Axis" is an axis, read as pressed beyond 0.001 in the asked direction).
    /// </summary>
    [Column(2)] public List<string> InputKey { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(3)] public string Name { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(4)] public List<string> InputKey_NS { get; init; } = [];

    /// <summary>Used instead of InputKey for a pad action when a PlayStation 4 pad is used on a Windows computer.</summary>
    [Column(5)] public List<string> InputKey_PS4 { get; init; } = [];
}
