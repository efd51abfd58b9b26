namespace Duskwharf;

/// <summary>Cuts off a text that does not fit into its rectangle, and ends it with dots.</summary>
public sealed class TextExtension : Component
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
        for (var tried = whole.Length; fits + 1 < tooLong; tried = (fits + tooLong) / 2)
        {
            m_Text.Content = tried == whole.Length ? whole : CutAt(whole, tried);
            (fits, tooLong) = Fits() ? (tried, tooLong) : (fits, tried);
        }
        m_strText = m_Text.Content = fits == whole.Length ? whole : CutAt(whole, fits);
    }

    // After a full stop there would be four.
    private static string CutAt(string text, int length) =>
        text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)].TrimEnd('.', ',', ' ', '。', '，', '、') + Dots;

    private bool Fits() => m_Text.PreferredHeight <= Object.Rect.Height && (m_Text.Wrap || m_Text.PreferredWidth <= Object.Rect.Width);
}
