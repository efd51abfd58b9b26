using SkiaSharp;

namespace Engine2D;

/// <summary>A font file of the content. Nothing is taken from the machine, so a text measures the same everywhere.</summary>
public sealed class Font : Resource
{
    // Measured once, large enough to be exact, and scaled to any size.
    private const float MeasuredSize = 256;

    private readonly SKFont face;
    private readonly Dictionary<int, (ushort Glyph, float Advance)> known = [];

    internal Font(string path, byte[] bytes)
        : base(path)
    {
        using var data = SKData.CreateCopy(bytes);
        var typeface = SKTypeface.FromData(data) ?? throw new InvalidDataException("this is no font");
        face = new SKFont(typeface) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true, Edging = SKFontEdging.Antialias };
    }

    public bool Has(int codePoint) => Measure(codePoint).Glyph != 0;

    /// <summary>The advance is in parts of the font size. Glyph 0 is the font's box for what it lacks.</summary>
    internal (ushort Glyph, float Advance) Measure(int codePoint)
    {
        if (known.TryGetValue(codePoint, out var measured))
            return measured;
        var glyph = face.GetGlyph(codePoint);
        return known[codePoint] = (glyph, Face(new TextStyle(this, MeasuredSize)).MeasureText([glyph]) / MeasuredSize);
    }

    /// <summary>The one face of this font, set to a style until the next call.</summary>
    internal SKFont Face(TextStyle style)
    {
        face.Size = style.Size;
        face.Embolden = style.Bold;
        face.SkewX = style.Italic ? -0.2f : 0;
        return face;
    }
}

/// <summary>The file data/Fonts.</summary>
public sealed class Fonts
{
    private static readonly PerWorld<Fonts> current = new(() => Resources.Load<Fonts>("Fonts") ?? new());
    private static readonly PerWorld<Font?> standard = new(() => current.Value.Fallbacks is [var first, ..] ? Resources.Load<Font>(first) : null);
    private static readonly PerWorld<Dictionary<int, Font?>> fallbackFor = new(() => []);

    /// <summary>For texts that name no font: the first of the fallbacks.</summary>
    public static Font? Default => standard.Value;

    /// <summary>Paths of the fonts that are asked, in this order, for a character that a text's own font lacks.</summary>
    public List<string> Fallbacks { get; } = [];

    /// <summary>The font that shows a character; the wanted one when none has it.</summary>
    public static Font? For(int codePoint, Font? wanted) => wanted?.Has(codePoint) == true ? wanted : Fallback(codePoint) ?? wanted;

    private static Font? Fallback(int codePoint) =>
        fallbackFor.Value.TryGetValue(codePoint, out var known) ? known : fallbackFor.Value[codePoint] = Search(codePoint);

    // One after the other, so that a font is loaded only when a character needs it.
    private static Font? Search(int codePoint) =>
        current.Value.Fallbacks.Select(Resources.Load<Font>).FirstOrDefault(font => font?.Has(codePoint) == true);
}
