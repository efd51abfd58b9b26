/*
 * Numbers the puzzle symbols, the kinds of reasoning factor and the fields of a case record. The
 * first two enums count from 0, but the case enums hold text ids, so changing a value there shows
 * another text.
 */
namespace Duskwharf.GameDef;

public enum PwdCharType
{
    Char_Up_Caret = 0,
    Char_Rhombus = 1,
    Char_Upper_I = 2,
    Char_Circle = 3,
    Char_Arrow = 4,
    Char_Up_Triangle = 5,
    Char_Down_Caret = 6,
    Char_Down_Triangle = 7,
    Char_Upper_E = 8,
    Char_Upper_Z = 9,
}

public enum FactorType
{
    Analyze = 0,
    TextClew = 1,
    ImageTextClew = 2,
    AudioClew = 3,
    NegativeInference = 4,
    PositiveInference = 5,
    Conlustion = 6,
}

/// <summary>The values are text ids.</summary>
public enum CaseSex
{
    None = 0,
    Male = 110038,
    FeMale = 110039,
    /// <summary>
    /// CaseRace and CaseVersion use the same text, 110043, for All.
    /// </summary>
    All = 110043,
}

/// <summary>The values are text ids.</summary>
public enum CaseRace
{
    None = 0,
    Human = 110040,
    Bot = 110041,
    All = 110043,
}

/// <summary>The values are text ids.</summary>
public enum CaseVersion
{
    None = 0,
    AABB = 110042,
    All = 110043,
    ART_05 = 125040105,
    RX_20 = 125040133,
    GRX_168 = 125040137,
}
