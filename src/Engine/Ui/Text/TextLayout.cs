using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// Turns a text into placed glyphs and draws them. Its origin is the upper left corner of the block of lines, and y runs
/// down. It keeps its lists, so that setting a new text makes no garbage.
/// </summary>
internal sealed class TextLayout
{
    // Below the middle of a line, in parts of the size: this centres capitals and East Asian squares alike.
    private const float BaselineDrop = 0.38f;
    private const float AdvanceWithoutFont = 0.5f;
    private const float BoldExtra = 0.02f;
    private const int BlanksInTab = 4;

    // A line may end this early to keep a Japanese phrase whole.
    private const float ShortestLine = 0.5f;

    private readonly List<Letter> letters = [];
    private readonly List<TextStyle> styles = [];
    private readonly List<(SKTextBlob Glyphs, Color? Color)> runs = [];
    private readonly TextTags tagReader = new();
    private (float, float, float)? arrangedFor;
    private bool isJapanese;
    private int drawn;

    /// <summary>The characters that are shown: tags do not count.</summary>
    public int Count => letters.Count;

    /// <summary>The widest line if no line were wrapped.</summary>
    public float UnwrappedWidth { get; private set; }

    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether a line ends within a word, since that is longer than the line.</summary>
    public bool CutsWord { get; private set; }

    private Span<Letter> Letters => CollectionsMarshal.AsSpan(letters);

    public void Set(ReadOnlySpan<char> text, TextStyle plain, bool tags, float letterSpacing)
    {
        letters.Clear();
        styles.Clear();
        tagReader.Reset(plain);
        (arrangedFor, UnwrappedWidth, isJapanese) = (null, 0, false);
        var lineWidth = 0f;
        while (!text.IsEmpty)
        {
            var length = tags ? tagReader.Take(text) : 0;
            if (length == 0)
            {
                Rune.DecodeFromUtf16(text, out var rune, out length);
                letters.Add(Measure(rune.Value, tagReader.Style, letterSpacing));
                isJapanese |= LineBreaks.IsKana(rune.Value);
                lineWidth = rune.Value == '\n' ? 0 : lineWidth + letters[^1].Advance;
                UnwrappedWidth = Math.Max(UnwrappedWidth, lineWidth);
            }
            text = text[length..];
        }
    }

    /// <param name="alignment">Of each line within the block: 0 left, 0.5 centred, 1 right.</param>
    public void Arrange(float width, float lineStep, float alignment)
    {
        if (arrangedFor == (width, lineStep, alignment))
            return;
        arrangedFor = (width, lineStep, alignment);
        DropRuns();
        (Width, Height, CutsWord) = (0, 0, false);
        for (var start = 0; start < Count;)
        {
            var line = Letters[start..LineEnd(start, width)];
            PlaceLine(line, lineStep, alignment);
            start += line.Length;
        }
        foreach (ref var letter in Letters)
            letter.X += Width * alignment;
    }

    public Bounds BoxOf(int index)
    {
        var letter = letters[index];
        var size = styles[letter.Style].Size;
        return new(letter.X, letter.Baseline - size * (0.5f + BaselineDrop), letter.Advance, size);
    }

    /// <param name="toWorld">Places the origin; y runs up there, as everywhere else.</param>
    /// <param name="count">How many characters are drawn.</param>
    public void Draw(Painter painter, Matrix3x2 toWorld, Color color, Blend blend, Color? tagColor = null, int count = int.MaxValue)
    {
        if (runs is [] || count != drawn)
            BuildRuns(drawn = count);
        var canvas = painter.Canvas(Matrix3x2.CreateScale(1, -1) * toWorld);
        foreach (var (glyphs, own) in runs)
            canvas.DrawText(glyphs, 0, 0, painter.Paint(own is { } tagged ? (tagColor ?? tagged) with { A = tagged.A * color.A } : color, blend.ToSkia()));
    }

    public void DropRuns()
    {
        foreach (var run in runs)
            run.Glyphs.Dispose();
        runs.Clear();
    }

    private Letter Measure(int codePoint, TextStyle style, float letterSpacing)
    {
        var isBlank = codePoint is < ' ' or ' ' or LineBreaks.NoBreakSpace;
        var shown = isBlank ? ' ' : codePoint;
        style = style with { Font = Fonts.For(shown, style.Font) };
        if (styles is not [.., var last] || last != style)
            styles.Add(style);
        var (glyph, advance) = style.Font?.Measure(shown) ?? (0, AdvanceWithoutFont);
        advance = (advance + (style.Bold ? BoldExtra : 0)) * style.Size + letterSpacing;
        return new Letter(codePoint, glyph, advance * (codePoint == '\t' ? BlanksInTab : codePoint < ' ' ? 0 : 1), styles.Count - 1);
    }

    private int LineEnd(int start, float width)
    {
        const float Slack = 0.01f;
        var all = Letters;
        var (x, lastPhrase, lastBreak, lastCut) = (0f, 0, 0, 0);
        for (var i = start; i < all.Length; i++)
        {
            var letter = all[i].CodePoint;
            if (letter == '\n')
                return i + 1;
            if (i > start && LineBreaks.Between(all[i - 1].CodePoint, letter))
            {
                lastBreak = i;
                if (isJapanese && x >= width * ShortestLine && !LineBreaks.SplitsPhrase(all[i - 1].CodePoint, letter))
                    lastPhrase = i;
            }
            if (i > start && letter != LineBreaks.NoBreakSpace && all[i - 1].CodePoint != LineBreaks.NoBreakSpace)
                lastCut = i;
            x += all[i].Advance;
            // Blanks hang over the edge. A word that is longer than the line is cut where it stops fitting.
            if (x > width + Slack && !LineBreaks.IsBlank(letter) && lastCut > 0)
            {
                CutsWord |= lastPhrase == 0 && lastBreak == 0;
                return lastPhrase > 0 ? lastPhrase : lastBreak > 0 ? WithoutWidow(start, lastBreak) : lastCut;
            }
        }
        return all.Length;
    }

    /// <summary>No single character, with or without its full stop, stands alone on the last line of Chinese.</summary>
    private int WithoutWidow(int start, int end)
    {
        const int Widow = 2;
        var all = Letters;
        var rest = all[end..Math.Min(end + Widow + 1, all.Length)];
        if (!LineBreaks.IsEastAsian(all[end].CodePoint) || (rest.Length > Widow && rest[1].CodePoint != '\n' && rest[2].CodePoint != '\n'))
            return end;
        var earlier = end - 1;
        while (earlier > start && !(LineBreaks.IsEastAsian(all[earlier].CodePoint) && LineBreaks.Between(all[earlier - 1].CodePoint, all[earlier].CodePoint)))
            earlier--;
        return earlier > start ? earlier : end;
    }

    private void PlaceLine(Span<Letter> line, float lineStep, float alignment)
    {
        var (x, width, size) = (0f, 0f, 0f);
        foreach (ref var letter in line)
        {
            letter.X = x;
            x += letter.Advance;
            width = LineBreaks.IsBlank(letter.CodePoint) || letter.CodePoint == '\n' ? width : x;
            size = Math.Max(size, styles[letter.Style].Size);
        }
        foreach (ref var letter in line)
        {
            letter.X -= width * alignment;
            letter.Baseline = Height + size * (lineStep / 2 + BaselineDrop);
        }
        Width = Math.Max(Width, width);
        Height += size * lineStep;
    }

    private void BuildRuns(int count)
    {
        DropRuns();
        for (var rest = Letters[..Math.Min(count, Count)]; rest is [var first, ..];)
        {
            var length = 1;
            while (length < rest.Length && rest[length].Style == first.Style)
                length++;
            if (styles[first.Style] is { Font: { } font } style)
                runs.Add((BuildRun(rest[..length], font.Face(style)), style.Color));
            rest = rest[length..];
        }
    }

    private static SKTextBlob BuildRun(ReadOnlySpan<Letter> run, SKFont face)
    {
        using var builder = new SKTextBlobBuilder();
        var buffer = builder.AllocateRawPositionedRun(face, run.Length);
        for (var i = 0; i < run.Length; i++)
        {
            buffer.Glyphs[i] = run[i].Glyph;
            buffer.Positions[i] = new SKPoint(run[i].X, run[i].Baseline);
        }
        return builder.Build()!;
    }

    private record struct Letter(int CodePoint, ushort Glyph, float Advance, int Style)
    {
        public float X;
        public float Baseline;
    }
}
