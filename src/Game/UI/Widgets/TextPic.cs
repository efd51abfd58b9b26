namespace Duskwharf;

/// <summary>A text with links, written as <c>&lt;url=abc&gt;words&lt;/url&gt;</c>. A name has exactly three letters.</summary>
public sealed class TextPic : Text, IPointerClick
{
    private const string Opening = "<url=", Closing = "</url>";
    private const int NameLength = 3, VerticesOfLetter = 4;

    private readonly List<HrefInfo> m_HrefInfos = [];

    public TextPic() => PointerTarget = true;

    /// <summary>Called with any link. Which one it was stands in <see cref="Clicked"/>.</summary>
    [NotData]
    public Action? _CallBack { get; set; }

    /// <summary>The name of the link that was clicked last.</summary>
    public string Clicked { get; private set; } = "";

    public IReadOnlyList<HrefInfo> Links => m_HrefInfos;

    public void ChangeText(string newText)
    {
        m_HrefInfos.Clear();
        var text = newText == "" ? Content : newText;
        for (var from = 0; ;)
        {
            var start = text.IndexOf(Opening, from, StringComparison.Ordinal);
            var words = start + Opening.Length + NameLength + 1;
            var end = start < 0 || words > text.Length ? -1 : text.IndexOf(Closing, words, StringComparison.Ordinal);
            if (end < 0)
                break;
            var name = text.Substring(start + Opening.Length, NameLength);
            text = text[..start] + text[words..end] + text[(end + Closing.Length)..];
            from = end - (words - start);
            m_HrefInfos.Add(new(start * VerticesOfLetter, from * VerticesOfLetter, name));
        }
        Content = text;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        var point = Object.ToLocal(pointer.World);
        if (m_HrefInfos.Find(link => BoxesOf(link).Any(box => box.Contains(point))) is not { } link)
            return;
        Debugger.Log("onclick : " + link.name);
        Clicked = link.name;
        _CallBack?.Invoke();
    }

    protected override void OnCreate() => ChangeText("");

    /// <summary>One box for each letter, where the text stands now.</summary>
    private IEnumerable<Bounds> BoxesOf(HrefInfo link)
    {
        var end = ShownBefore(link.endIndex / VerticesOfLetter);
        for (var letter = ShownBefore(link.startIndex / VerticesOfLetter); letter < end; letter++)
            yield return CharBox(letter);
    }

    /// <summary>A link's part of the text. Both numbers count the corners of letters, of which each has four.</summary>
    public sealed record HrefInfo(int startIndex, int endIndex, string name);
}
