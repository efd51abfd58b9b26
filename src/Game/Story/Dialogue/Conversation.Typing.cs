using System.Text.RegularExpressions;

namespace Duskwharf;

// Types out texts with tags, for hints and notices too.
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

    /// <summary>The first character shows at once. It keeps its speed whatever the frames do.</summary>
    public static IEnumerator Type(Text label, string whole, float charactersPerSecond)
    {
        var (start, typed) = (Clock.Now, 0);
        for (label.Content = ""; ;)
        {
            var due = 1 + (int)((Clock.Now - start) * charactersPerSecond);
            if (due > typed && (label.Content = PlusWords(whole, "", typed = due)) == whole)
                yield break;
            yield return null;
        }
    }

    [GeneratedRegex("<(?<closes>/)?(?<name>[^=>]*)[^>]*>")]
    private static partial Regex Tag();
}
