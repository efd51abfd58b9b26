/*
 * Keeps the wording of one text in a separate column per language, so that other rows, such as
 * dialogue lines and items, need to store only its ID.
 */
namespace Duskwharf.GameDef;

/// <summary>A text in all languages. These rows are written in content/texts.</summary>
public sealed class LocalizationDefineDefine
{
    [Column(0)] public int ID { get; init; }
    [Column(1)] public string backup { get; init; } = "";
    [Column(2)] public string ChineseSimplified { get; init; } = "";
    [Column(3)] public string ChineseTraditional { get; init; } = "";
    /// <summary>
    /// Stays an empty string, not null, when nothing sets it, like the other language columns.
    /// </summary>
    [Column(4)] public string English { get; init; } = "";
    [Column(5)] public string German { get; init; } = "";
    [Column(6)] public string French { get; init; } = "";
    [Column(7)] public string Japanese { get; init; } = "";
    [Column(8)] public string Spanish { get; init; } = "";
    [Column(9)] public string Korean { get; init; } = "";
}
