namespace Duskwharf.GameDef;

/// <summary>Something that the player has to do.</summary>
public sealed class MissionDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Text id of the title.</summary>
    [Column(1), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Text id of the description.</summary>
    [Column(2), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>Mission_Item: one progress count per needed item; Mission_Obtain: a single progress value.</summary>
    [Column(3)] public MissionType Type { get; init; }

    /// <summary>Main or side mission; the mission view groups by it.</summary>
    [Column(4)] public MissionLevel Level { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(5)] public string backup { get; init; } = "";

    /// <summary>Items taken from the inventory when the side mission is cleared.</summary>
    [Column(6), RefersTo<ItemDefine>] public List<int> RelatedItems { get; init; } = [];

    /// <summary>Items the mission needs.</summary>
    [Column(7), RefersTo<ItemDefine>] public List<int> ItemNeeds { get; init; } = [];

    /// <summary>The count needed of each item, parallel to ItemNeeds.</summary>
    [Column(8)] public List<int> MaxProgress { get; init; } = [];

    /// <summary>Text ids describing each item need.</summary>
    [Column(9), RefersTo<LocalizationDefineDefine>] public List<int> ItemNeedsDes { get; init; } = [];

    /// <summary>Game events the mission needs.</summary>
    [Column(10), RefersTo<EventExDefine>] public List<int> EventNeeds { get; init; } = [];

    /// <summary>The EventState value each of those events must have, parallel to EventNeeds.</summary>
    [Column(11)] public List<int> EventState { get; init; } = [];

    /// <summary>Text ids describing each event need.</summary>
    [Column(12), RefersTo<LocalizationDefineDefine>] public List<int> EventNeedsDes { get; init; } = [];

    /// <summary>Game event pushed when the mission is completed.</summary>
    [Column(13), RefersTo<EventExDefine>] public int TriggerEvent { get; init; }

    /// <summary>Unused.</summary>
    [Column(14)] public bool IsHide { get; init; }

    /// <summary>Each need is told once the one before it is met, so that none gives away what she is about to find.</summary>
    [Column(15)] public bool IsInOrder { get; init; }
}
