namespace Duskwharf.GameDef;

/// <summary>A shake of the pad.</summary>
public sealed class GamePadVibrationDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Left motor strength.</summary>
    [Column(2)] public float LeftMotion { get; init; }

    /// <summary>Right motor strength.</summary>
    [Column(3)] public float RightMotion { get; init; }

    /// <summary>Seconds the vibration lasts; a new vibration stops the running one.</summary>
    [Column(4)] public float Duration { get; init; }
}
