namespace Duskwharf.GameDef;

/// <summary>Something that the player can carry.</summary>
public sealed class ItemDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Text id of the name.</summary>
    [Column(2), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Text ids of the description; views show the first entry.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public List<int> Description { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(4)] public List<string> ImageDescription { get; init; } = [];

    /// <summary>Sprite name of the icon; the same name followed by "_Props" is the picture dragged in little games.</summary>
    [Column(5), NamesSprite] public string ItemIcon { get; init; } = "";

    /// <summary>The event that follows when it is made (0: none). Whoever has it has heard that, so such a thing is only ever made, and not given.</summary>
    [Column(6), RefersTo<EventExDefine>] public int ItemEvent { get; init; }

    /// <summary>The parts that prop synthesis combines into this item; their number is the number of parts needed.</summary>
    [Column(7), RefersTo<ItemDefine>] public List<int> CompositeList { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(8)] public List<int> CompositeCountList { get; init; } = [];

    /// <summary>
    /// The items that this item is a part of; the items placed together make the item common to all their lists.
    /// </summary>
    [Column(9), RefersTo<ItemDefine>] public List<int> CompositeCompleteList { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(10)] public List<int> CompositeCompleteCountList { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(11)] public List<int> DisassemBleList { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(12)] public List<int> DisassemBleCountList { get; init; } = [];

    /// <summary>The item cannot be used on level objects.</summary>
    [Column(13)] public bool IsNotUse { get; init; }

    /// <summary>Game event observed by the power network's battery object whose id equals the item's (0: none).</summary>
    [Column(14), RefersTo<EventExDefine>] public int InquiryTriggerEvt { get; init; }

    /// <summary>Using the item does not use it up.</summary>
    [Column(15)] public bool IsNotConsume { get; init; }

    /// <summary>The item counts among the temporary items that the inventory lists while it is held and not hidden.</summary>
    [Column(16)] public bool IsBroughtInto { get; init; }

    /// <summary>The item is not shown in the inventory and opens no item view when gained.</summary>
    [Column(17)] public bool IsHide { get; init; }
}
