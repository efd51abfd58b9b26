namespace Duskwharf.GameDef;

/// <summary>An animation of the player examining something.</summary>
public sealed class ResearchDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The player character's animation state played.</summary>
    [Column(1)] public string AnimationName { get; init; } = "";

    /// <summary>Seconds the animation runs before the state ends.</summary>
    [Column(2)] public float Time { get; init; }

    /// <summary>Game event pushed at the end (0: none).</summary>
    [Column(3), RefersTo<EventExDefine>] public int FinalEventID { get; init; }

    /// <summary>X offset applied to the player character's position when the animation ends.</summary>
    [Column(4)] public float XOffset { get; init; }

    /// <summary>Y offset applied likewise.</summary>
    [Column(5)] public float Yoffset { get; init; }

    /// <summary>True: no final event is pushed.</summary>
    [Column(6)] public bool UnCallBack { get; init; }
}
