namespace Duskwharf.GameDef;

/// <summary>One line of a conversation.</summary>
public sealed class DialogDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>The player character speaks (the bubble's side).</summary>
    [Column(2)] public bool IsRole { get; init; }

    /// <summary>Text id of the line's option label when it is offered as a choice.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int FlagText { get; init; }

    /// <summary>Text id of the spoken line.</summary>
    [Column(4), RefersTo<LocalizationDefineDefine>] public int Text { get; init; }

    /// <summary>Sprite name of the speaker's portrait.</summary>
    [Column(5), NamesSprite] public string IconPath { get; init; } = "";

    /// <summary>Alternative portrait; used instead of IconPath when not empty.</summary>
    [Column(6), NamesSprite] public string IconPathHX { get; init; } = "";

    /// <summary>Speaking NPC (NpcInfo id): name and default voice.</summary>
    [Column(7), RefersTo<NpcInfoDefine>] public int Npcid { get; init; }

    /// <summary>Following dialogue lines; more than one entry offers them as options.</summary>
    [Column(8), RefersTo<DialogDefine>] public List<int> NextId { get; init; } = [];

    /// <summary>Game events pushed by the line.</summary>
    [Column(9), RefersTo<EventExDefine>] public List<int> EventId { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(10)] public int LevelObjectID { get; init; }

    /// <summary>Game events pushed when the conversation closes because every option of the line has been read.</summary>
    [Column(11), RefersTo<EventExDefine>] public List<int> IsReadEventID { get; init; } = [];

    /// <summary>Dialogue ids marked read when the line shows.</summary>
    [Column(12), RefersTo<DialogDefine>] public List<int> SetRead { get; init; } = [];

    /// <summary>Dialogue ids marked unread when the line shows.</summary>
    [Column(13), RefersTo<DialogDefine>] public List<int> SetUnRead { get; init; } = [];

    /// <summary>Read only by a dialogue walker that nothing calls.</summary>
    [Column(14)] public bool IsChoose { get; init; }

    /// <summary>The line advances by itself, without input.</summary>
    [Column(15)] public bool AutoNext { get; init; }

    /// <summary>Seconds after typing ends before an automatic advance.</summary>
    [Column(16)] public float NextTime { get; init; }

    /// <summary>Voice sound (Audio id); 0: the NPC's DialogAudioID.</summary>
    [Column(17), RefersTo<AudioDefine>] public int AudioID { get; init; }

    /// <summary>Seconds the whole line takes to type; 0: the language's typing speed.</summary>
    [Column(18)] public float TotalTime { get; init; }

    /// <summary>The line plays in the cut-scene style of conversation.</summary>
    [Column(19)] public bool IsCG { get; init; }
}
