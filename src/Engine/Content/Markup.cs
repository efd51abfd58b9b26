using System.Text;
using System.Xml;

namespace Engine2D;

/// <summary>An attribute, with its place for messages.</summary>
public readonly record struct MarkupField(string Name, string Value, int Line, int Column);

/// <summary>An element of a content file that remembers where it stands.</summary>
public sealed class Markup
{
    private static readonly XmlReaderSettings settings = new() { IgnoreComments = true, IgnoreProcessingInstructions = true };

    private Markup(string file, XmlReader reader)
    {
        var place = (IXmlLineInfo)reader;
        (File, Name, Line, Column) = (file, reader.Name, place.LineNumber, place.LinePosition);
        var isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            Fields.Add(new(reader.Name, reader.Value, place.LineNumber, place.LinePosition));
        while (!isEmpty && reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                Children.Add(new Markup(file, reader));
            else if (Children.Count == 0)
                Text += reader.Value;
        }
    }

    public string File { get; }
    public string Name { get; }
    public int Line { get; }
    public int Column { get; }
    public string Text { get; } = "";
    public List<MarkupField> Fields { get; } = [];
    public List<Markup> Children { get; } = [];

    public string? this[string field] => Field(field)?.Value;

    /// <summary>Reads a whole file. Touches no world, so a worker may call it.</summary>
    /// <exception cref="ContentException">The file is not well-formed.</exception>
    public static Markup Parse(string file, byte[] bytes)
    {
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(bytes), settings);
            reader.MoveToContent();
            var root = new Markup(file, reader);
            while (reader.Read())
            {
                // Whatever follows the root element is a mistake that only reading on brings to light.
            }
            return root;
        }
        catch (XmlException broken)
        {
            throw new ContentException(new(file, Math.Max(1, broken.LineNumber), broken.LinePosition, "", "", broken.Message));
        }
    }

    public static Markup Parse(string file, string text) => Parse(file, Encoding.UTF8.GetBytes(text));

    public IEnumerable<Markup> AndAllBelow() => Children.SelectMany(child => child.AndAllBelow()).Prepend(this);

    public MarkupField? Field(string name) => Fields.FindIndex(field => field.Name == name) is >= 0 and var at ? Fields[at] : null;

    public ContentProblem Problem(string field, string message) => Field(field) is { } given
        ? new(File, given.Line, given.Column, Name, field, message)
        : new(File, Line, Column, Name, field, message);

    public void Report(string field, string message) => ContentProblems.Report(Problem(field, message));

    /// <summary>The text of an attribute that must be there; a missing one is reported.</summary>
    public string? Required(string field)
    {
        if (this[field] is null)
            Report(field, "is missing");
        return this[field];
    }

    /// <summary>The value of an attribute; an unreadable one is reported and counts as absent.</summary>
    public T Value<T>(string field, T absent)
    {
        if (this[field] is { } text)
            RecordReader.Attempt(this, field, () => absent = Values.Read<T>(text));
        return absent;
    }

    /// <summary>Reports every other attribute.</summary>
    public Markup AllowOnly(params string[] known)
    {
        foreach (var stray in Fields.Where(field => !known.Contains(field.Name)))
            Report(stray.Name, $"is unknown here; expected {string.Join(", ", known)}");
        return this;
    }

    /// <exception cref="ContentException">This is another kind of file.</exception>
    public Markup Expect(string rootName) =>
        Name == rootName ? this : throw new ContentException(Problem("", $"expected <{rootName}>"));
}
