namespace Duskwharf.GameDef;

/// <summary>A moment in which a key must be held or hammered.</summary>
public sealed class QTEDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Unused.</summary>
    [Column(1)] public string Name { get; init; } = "";

    /// <summary>Game event pushed when the QTE succeeds (0: none).</summary>
    [Column(2), RefersTo<EventExDefine>] public int FinalEventID { get; init; }

    /// <summary>Game event pushed when the QTE is quit (0: none).</summary>
    [Column(3), RefersTo<EventExDefine>] public int CancelEventID { get; init; }

    /// <summary>True: the input is held through DuringTime; false: the input is pressed Times times.</summary>
    [Column(4)] public bool NewQTE { get; init; }

    /// <summary>Seconds of the input phase.</summary>
    [Column(5)] public float DuringTime { get; init; }

    /// <summary>In the press mode, the longest pause between two presses; each press restarts it.</summary>
    [Column(6)] public float UpdateTime { get; init; }

    /// <summary>Presses needed in the press mode.</summary>
    [Column(7)] public int Times { get; init; }

    /// <summary>
    /// Base name of the player character's QTE animations, which add the endings "_Pre", "_Ready", "_Hold", "_Cancel" and
    /// "_Over".
    /// </summary>
    [Column(8)] public string AnimationName { get; init; } = "";

    /// <summary>Keyboard action to press.</summary>
    [Column(9)] public ActionType KeyBordAction { get; init; }

    /// <summary>Pad action to press.</summary>
    [Column(10)] public ActionType JoyPadAction { get; init; }

    /// <summary>The player may quit the QTE with the quit input.</summary>
    [Column(11)] public bool CanExit { get; init; }

    /// <summary>Seconds of the preparation before the ready phase.</summary>
    [Column(12)] public float PreTime { get; init; }

    /// <summary>Seconds of the ready phase, and after a failure, before the input counts again.</summary>
    [Column(13)] public float ReayTime { get; init; }

    /// <summary>Seconds after quitting before the player character's clothes are restored.</summary>
    [Column(14)] public float CancelTime { get; init; }

    /// <summary>Length of the success ending in seconds; the state waits this less 0.7 s.</summary>
    [Column(15)] public float OverlTime { get; init; }
}
