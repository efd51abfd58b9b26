namespace Duskwharf.GameDef;

/// <summary>A bubble over somebody's head.</summary>
public sealed class EmojiDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>The bubble's animation.</summary>
    [Column(2)] public EmojiType Type { get; init; }

    /// <summary>
    /// Level object above which the bubble shows, or a movie's figure while one plays; 0 is the player character, who loses
    /// control while the bubble shows.
    /// </summary>
    [Column(3)] public int LevelObjectID { get; init; }

    /// <summary>Seconds the bubble's animation plays.</summary>
    [Column(4)] public float AnimDuration { get; init; }

    /// <summary>Game events pushed after the bubble.</summary>
    [Column(5), RefersTo<EventExDefine>] public List<int> SuccEventList { get; init; } = [];
}
