/*
 * Whenever the text differs from what was written here last, searches by halves for the longest
 * cut that fits.
 */
using System.Text.RegularExpressions;

namespace Duskwharf;

/// <summary>Cuts off a text that does not fit into its rectangle, and ends it with dots.</summary>
public sealed partial class TextExtension : Component
{
    private const string Dots = "...";

    private Text m_Text = null!;
    private string m_strText = "";

    protected override void OnCreate() => m_Text = Object.Need<Text>();

    protected override void OnFrame()
    {
        if (m_Text.Content == "" || m_Text.Content == m_strText)
            return;
        var whole = m_Text.Content;
        var (fits, tooLong) = (0, whole.Length + 1);
        // A cut at fits is taken to fit, one at tooLong not, until the two are neighbours. With 10
        // letters, 10 is tried first, then 5, then 7 or 2.
        for (var tried = whole.Length; fits + 1 < tooLong; tried = (fits + tooLong) / 2)
        {
            // CutAt reads the letter at the cut, so the whole length would be out of its range.
            m_Text.Content = tried == whole.Length ? whole : CutAt(whole, tried);
            (fits, tooLong) = Fits() ? (tried, tooLong) : (fits, tried);
        }
        // Remembering the result keeps the next frame from cutting the cut text again.
        m_strText = m_Text.Content = fits == whole.Length ? whole : CutAt(whole, fits);
    }

    // Between two words. A sentence that is whole needs no dots.
    private static string CutAt(string text, int length)
    {
        while (length > 0 && text[length] is not (' ' or '\n') && !LineBreaks.Between(text[length - 1], text[length]))
            length--;
        var shown = text[..length].TrimEnd();
        return SentenceEnd.IsMatch(shown) ? shown : shown.TrimEnd(',', ';', ':', '、', '，') + Dots;
    }

    [GeneratedRegex(@"[.!?。！？]\s?['”’»“」』]?$")]
    private static partial Regex SentenceEnd { get; }

    private bool Fits() => m_Text.PreferredHeight <= Object.Rect.Height && (m_Text.Wrap || m_Text.PreferredWidth <= Object.Rect.Width);
}
