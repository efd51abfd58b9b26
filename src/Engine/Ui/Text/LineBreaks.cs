namespace Engine2D;

/// <summary>Where a line may end.</summary>
internal static class LineBreaks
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

    private static bool IsIn(string set, int letter) => letter <= char.MaxValue && set.Contains((char)letter);

    private static bool IsEastAsian(int letter) =>
        letter is (>= 0x2E80 and <= 0x9FFF) or (>= 0xAC00 and <= 0xD7AF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFF00 and <= 0xFFEF) or >= 0x20000;
}
