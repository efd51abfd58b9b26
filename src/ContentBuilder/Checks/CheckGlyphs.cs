using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text;

namespace Duskwharf.Building;

/// <summary>
/// Every character that the content holds, or that the game's own code can write, is in one of the fonts. A text's is in that of its language,
/// as another language's would show it in the shape that other readers know.
/// </summary>
internal static class CheckGlyphs
{
    public static void Run(SourceFolder source)
    {
        foreach (var element in source.Markups().SelectMany(file => file.AndAllBelow()))
        {
            var language = DataConfigContainer.Tables.MultiLanguageSetting.Find(row => row.Language == element.Name);
            Check(element.Text, language is null ? null : Resources.Load<Font>(language.Font), message => element.Report("", message));
            foreach (var field in element.Fields)
                Check(field.Value, null, message => element.Report(field.Name, message));
        }

        // Content without fonts of its own is no game, but a sample of a few files.
        if (!source.Files("fonts").Any())
            return;
        foreach (var text in TextsOf(typeof(Main).Assembly.Location))
            Check(text, null, message => ContentProblems.Report(new("src/Game", $"\"{text}\": {message}")));
    }

    private static void Check(string text, Font? own, Action<string> report)
    {
        var lacking = text.EnumerateRunes().Where(letter => !letter.IsAscii && !Rune.IsWhiteSpace(letter) && (own ?? Fonts.For(letter.Value, null))?.Has(letter.Value) != true).Distinct().ToList();
        if (lacking is not [])
            report($"the fonts lack {string.Join(' ', lacking.Select(letter => $"{letter} (U+{letter.Value:X4})"))}; run tools/cut-fonts.py");
    }

    private static List<string> TextsOf(string program)
    {
        using var file = new PEReader(File.OpenRead(program));
        var (reader, texts) = (file.GetMetadataReader(), new List<string>());
        for (var next = reader.GetNextHandle(MetadataTokens.UserStringHandle(0)); !next.IsNil; next = reader.GetNextHandle(next))
            texts.Add(reader.GetUserString(next));

        // The compiler keeps the tables of patterns among them.
        return texts.FindAll(static text => !text.Contains('\0'));
    }
}
