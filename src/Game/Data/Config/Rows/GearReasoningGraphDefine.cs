namespace Duskwharf.GameDef;

/// <summary>A case reconstruction.</summary>
public sealed class GearReasoningGraphDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The reconstruction's object template in the case-reconstruction template folder.</summary>
    [Column(1)] public string TemplateName { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(2)] public int StartConversationId { get; init; }

    /// <summary>Unused.</summary>
    [Column(3)] public int PassConversationId { get; init; }

    /// <summary>The gears of the reconstruction (GearInfo ids); the view shows a tip while fewer of them are held.</summary>
    [Column(4), RefersTo<GearInfoDefine>] public List<int> GearList { get; init; } = [];

    /// <summary>Game events pushed when the reconstruction is completed.</summary>
    [Column(5), RefersTo<EventExDefine>] public List<int> SuccEventIds { get; init; } = [];
}
