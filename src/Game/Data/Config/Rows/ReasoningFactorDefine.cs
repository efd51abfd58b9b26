namespace Duskwharf.GameDef;

/// <summary>A clue, analysis, inference or conclusion of a deduction board.</summary>
public sealed class ReasoningFactorDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The board it belongs to (ReasoningGraph id).</summary>
    [Column(1), RefersTo<ReasoningGraphDefine>] public int BelongsID { get; init; }

    /// <summary>The kind of factor; values below NegativeInference are clues and analyses.</summary>
    [Column(2)] public FactorType Type { get; init; }

    /// <summary>Text id of the title, which is what a clue's card says.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int Title { get; init; }

    /// <summary>Detail picture in the deduction detail-image folder. A clue bears it on its card as well.</summary>
    [Column(4), NamesSprite(DeductionLayout.Pictures + "{0}")] public string Image { get; init; } = "";

    /// <summary>Text id of the description, which is what a result's card says.</summary>
    [Column(5), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>Text id shown instead while the factor is incomplete.</summary>
    [Column(6), RefersTo<LocalizationDefineDefine>] public int IncompleteDescription { get; init; }

    /// <summary>Sound of an audio clue (Audio id).</summary>
    [Column(7), RefersTo<AudioDefine>] public int AudioID { get; init; }

    /// <summary>The factors combined to obtain this one.</summary>
    [Column(8), RefersTo<ReasoningFactorDefine>] public List<int> FactorList { get; init; } = [];

    /// <summary>
    /// Animation names of the board's connecting lines, played when the factor is obtained and reversed when it is withdrawn.
    /// </summary>
    [Column(9)] public List<string> LineAnimName { get; init; } = [];

    /// <summary>Game event pushed once per board when the factor is shown on the board (0: none).</summary>
    [Column(10), RefersTo<EventExDefine>] public int EventID { get; init; }

    /// <summary>Dialogue shown once per board for the factor (0: none).</summary>
    [Column(11), RefersTo<DialogDefine>] public int DialogID { get; init; }

    /// <summary>The factor is placed by itself when its board opens.</summary>
    [Column(12)] public bool IsAutomatic { get; init; }
}
