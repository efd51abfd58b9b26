using System.Text.RegularExpressions;

namespace Duskwharf;

// For whoever types out a text with tags letter by letter into something other than a Text, which does it by itself.
public sealed partial class Conversation
{
    /// <summary>The characters outside tags.</summary>
    public static int GetStringLength(string text) => Tag().Replace(text, "").Length;

    /// <summary>What is shown now and some characters more, with every tag closed that is open at the cut.</summary>
    public static string PlusWords(string strAll, string strNow, int count)
    {
        var (end, left, open) = (0, GetStringLength(strNow) + count, new Stack<string>());
        while (left > 0 && end < strAll.Length)
        {
            if (strAll[end] != '<' || Tag().Match(strAll, end) is not { Success: true } tag)
            {
                (end, left) = (end + 1, left - 1);
                continue;
            }
            end += tag.Length;
            if (tag.Groups["closes"].Success)
                open.TryPop(out _);
            else if (tag.Groups["name"].Value != "br")
                open.Push($"</{tag.Groups["name"]}>");
        }
        return end == strAll.Length ? strAll : strAll[..end] + string.Concat(open);
    }

    [GeneratedRegex("<(?<closes>/)?(?<name>[^=>]*)[^>]*>")]
    private static partial Regex Tag();
}
