namespace Duskwharf.GameDef;

/// <summary>A deduction board.</summary>
public sealed class ReasoningGraphDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The board's object template in the deduction-board template folder.</summary>
    [Column(1)] public string TemplateName { get; init; } = "";

    /// <summary>Clues of the board (ReasoningFactor ids); those marked IsAutomatic are placed when the board opens.</summary>
    [Column(2), RefersTo<ReasoningFactorDefine>] public List<int> ClewList { get; init; } = [];

    /// <summary>The board's inference slots, by position (ReasoningFactor ids).</summary>
    [Column(3), RefersTo<ReasoningFactorDefine>] public List<int> InferenceList { get; init; } = [];

    /// <summary>The board's conclusion slots, by position (ReasoningFactor ids).</summary>
    [Column(4), RefersTo<ReasoningFactorDefine>] public List<int> ConlusionList { get; init; } = [];

    /// <summary>Game events pushed when the board is solved.</summary>
    [Column(5), RefersTo<EventExDefine>] public List<int> SuccEventIds { get; init; } = [];
}
