namespace Engine2D;

/// <summary>Where a line may end.</summary>
public static class LineBreaks
{
    public const int NoBreakSpace = 0xA0;

    private const string NeverFirst = "!),.:;?]}%’”…‥、。〉》」』】〕〗！），．：；？］｝％ー々・ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ～";
    private const string NeverLast = "([{‘“〈《「『【〔〖（［｛";

    public static bool IsBlank(int letter) => letter is ' ' or '\t' or 0x3000;

    public static bool Between(int before, int after)
    {
        if (IsBlank(after) || before == NoBreakSpace || after == NoBreakSpace)
            return false;
        return IsBlank(before) || ((IsEastAsian(before) || IsEastAsian(after)) && !IsIn(NeverLast, before) && !IsIn(NeverFirst, after));
    }

    // Korean has blanks between its words, and breaks there.
    public static bool IsEastAsian(int letter) =>
        letter is (>= 0x2E80 and <= 0x9FFF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFF00 and <= 0xFFEF) or >= 0x20000;

    public static bool IsKana(int letter) => letter is >= 0x3041 and <= 0x30FF and not '・';

    /// <summary>
    /// Whether Japanese would rather not end a line here: it has no blanks, but a phrase goes on to the end of its hiragana.
    /// The prefixes お and ご belong to what follows.
    /// </summary>
    public static bool SplitsPhrase(int before, int after) =>
        IsOfWord(before) && IsOfWord(after) && (!IsHiragana(before) || IsHiragana(after) || before is 'お' or 'ご');

    private static bool IsHiragana(int letter) => letter is >= 0x3041 and <= 0x309F;

    private static bool IsOfWord(int letter) => IsKana(letter) || letter is '々' or (>= 0x3400 and <= 0x9FFF) || (letter <= char.MaxValue && char.IsLetterOrDigit((char)letter));

    private static bool IsIn(string set, int letter) => letter <= char.MaxValue && set.Contains((char)letter);
}
