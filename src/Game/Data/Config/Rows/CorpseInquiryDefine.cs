namespace Duskwharf.GameDef;

/// <summary>An investigation of a scene or a body.</summary>
public sealed class CorpseInquiryDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The investigation's object template in the investigation template folder.</summary>
    [Column(1)] public string TemplateName { get; init; } = "";

    /// <summary>Dialogue shown when the investigation opens (0: none).</summary>
    [Column(2), RefersTo<DialogDefine>] public int StartConversationId { get; init; }

    /// <summary>Dialogue shown when it is passed.</summary>
    [Column(3), RefersTo<DialogDefine>] public int PassConversationId { get; init; }

    /// <summary>Name of the picture of the first configurable icon, in the investigation picture folder.</summary>
    [Column(4), NamesSprite(InquiryGameManager.IconFolder + "{0}")] public string ConfigurableIcon1 { get; init; } = "";

    /// <summary>Likewise, second icon.</summary>
    [Column(5), NamesSprite(InquiryGameManager.IconFolder + "{0}")] public string ConfigurableIcon2 { get; init; } = "";

    /// <summary>Likewise, third icon.</summary>
    [Column(6), NamesSprite(InquiryGameManager.IconFolder + "{0}")] public string ConfigurableIcon3 { get; init; } = "";

    /// <summary>Likewise, fourth icon.</summary>
    [Column(7), NamesSprite(InquiryGameManager.IconFolder + "{0}")] public string ConfigurableIcon4 { get; init; } = "";

    /// <summary>Clues to be found for the investigation to pass.</summary>
    [Column(8)] public int ClewCount { get; init; }

    /// <summary>Game event pushed when the found fragments are combined.</summary>
    [Column(9), RefersTo<EventExDefine>] public int InquiryDoneEventId { get; init; }

    /// <summary>Game events pushed when the investigation is passed.</summary>
    [Column(10), RefersTo<EventExDefine>] public List<int> SuccEventIds { get; init; } = [];
}
