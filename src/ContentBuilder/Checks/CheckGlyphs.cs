using System.Text;

namespace Duskwharf.Building;

/// <summary>Every character that the content holds is in one of the fonts.</summary>
internal static class CheckGlyphs
{
    public static void Run(SourceFolder source)
    {
        foreach (var element in source.Markups().SelectMany(file => file.AndAllBelow()))
        {
            Check(element, "", element.Text);
            foreach (var field in element.Fields)
                Check(element, field.Name, field.Value);
        }
    }

    private static void Check(Markup element, string field, string text)
    {
        var lacking = text.EnumerateRunes().Where(letter => !letter.IsAscii && !Rune.IsWhiteSpace(letter) && Fonts.For(letter.Value, null) is null).Distinct().ToList();
        if (lacking is not [])
            element.Report(field, $"the fonts lack {string.Join(' ', lacking.Select(letter => $"{letter} (U+{letter.Value:X4})"))}; run tools/cut-fonts.py");
    }
}
