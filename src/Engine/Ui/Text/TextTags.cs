using System.Globalization;

namespace Engine2D;

/// <param name="Color">None is the text's own colour.</param>
internal readonly record struct TextStyle(Font? Font, float Size, bool Bold = false, bool Italic = false, Color? Color = null);

/// <summary>Follows the tags of a text: b, i, color and size. One that is never closed holds to the end.</summary>
internal sealed class TextTags
{
    private static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> colors = """
        aqua #0FF black #000 blue #00F brown #A52A2A cyan #0FF darkblue #0000A0 fuchsia #F0F gray #808080 green #008000
        grey #808080 lightblue #ADD8E6 lime #0F0 magenta #F0F maroon #800000 navy #000080 olive #808000 orange #FFA500
        purple #800080 red #F00 silver #C0C0C0 teal #008080 white #FFF yellow #FF0
        """.Split(' ', '\n').Chunk(2)
        .ToDictionary(pair => pair[0], pair => Values.Read<Color>(pair[1].Trim()), StringComparer.OrdinalIgnoreCase)
        .GetAlternateLookup<ReadOnlySpan<char>>();

    // Tags of different kinds need not close in order, so each kind remembers its own way back.
    private readonly Stack<bool> bold = [], italic = [];
    private readonly Stack<Color?> color = [];
    private readonly Stack<float> size = [];

    public TextStyle Style { get; private set; }

    public void Reset(TextStyle plain)
    {
        Style = plain;
        bold.Clear();
        italic.Clear();
        color.Clear();
        size.Clear();
    }

    /// <summary>Applies the tag at the start of the text and gives its length; 0 when there is none that is known.</summary>
    public int Take(ReadOnlySpan<char> text)
    {
        var end = text is ['<', ..] ? text.IndexOf('>') : -1;
        if (end < 0 || Apply(text[1..end]) is not { } changed)
            return 0;
        Style = changed;
        return end + 1;
    }

    private TextStyle? Apply(ReadOnlySpan<char> tag) => tag switch
    {
        "b" => Open(bold, Style.Bold, Style with { Bold = true }),
        "i" => Open(italic, Style.Italic, Style with { Italic = true }),
        "/b" => bold.TryPop(out var was) ? Style with { Bold = was } : Style,
        "/i" => italic.TryPop(out var was) ? Style with { Italic = was } : Style,
        "/color" => color.TryPop(out var was) ? Style with { Color = was } : Style,
        "/size" => size.TryPop(out var was) ? Style with { Size = was } : Style,
        _ when ValueOf(tag, "color=") is var name && (Color.TryParse(name, out var named) || colors.TryGetValue(name, out named)) =>
            Open(color, Style.Color, Style with { Color = named }),
        _ when float.TryParse(ValueOf(tag, "size="), CultureInfo.InvariantCulture, out var points) && points > 0 && float.IsFinite(points) =>
            Open(size, Style.Size, Style with { Size = points }),
        _ => null,
    };

    private static ReadOnlySpan<char> ValueOf(ReadOnlySpan<char> tag, string start) => tag.StartsWith(start) ? tag[start.Length..].Trim('"') : [];

    private static TextStyle Open<T>(Stack<T> wayBack, T before, TextStyle changed)
    {
        wayBack.Push(before);
        return changed;
    }
}
