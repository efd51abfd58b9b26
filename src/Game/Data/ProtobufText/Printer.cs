/*
 * Writes objects as protobuf text by reflection, and pairs that with parsing in Serializer.
 * Iterate writes each property's values and hands nested objects to Block, which calls Iterate
 * again one level deeper. All levels share one builder and one indent, so a printer serves one
 * Print at a time.
 */
using System.Globalization;
using System.Text;

namespace Duskwharf.ProtobufText;

/// <summary>Writes an object's public properties so that <see cref="Parser"/> reads them back. What is absent is left out.</summary>
public sealed class Printer
{
    private readonly StringBuilder _builder = new();
    private string _indend = "";

    public bool SingleLineMode { get; set; } = true;

    private string LineStart => SingleLineMode ? "" : _indend;
    private string LineEnd => SingleLineMode ? "" : "\n";

    public string Print(object msg)
    {
        _builder.Clear();
        Iterate(msg);
        return _builder.ToString();
    }

    private static bool IsMessage(object value) => value is not (string or ValueType);

    /// <summary>
    /// Backslashes are doubled first, or those added by the other escapes would be doubled too. The
    /// float 1E+20 is quoted because a number token would stop at the E, while 1.5 stays plain.
    /// </summary>
    private static string TextOf(object value) => value switch
    {
        string text => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("'", "\\'").Replace("\r", "\\r").Replace("\n", "\\n")}\"",

        // A number token has no exponent, but any token can be a value.
        _ when Convert.ToString(value, CultureInfo.InvariantCulture) is { } plain => value is float or double && !plain.All(IsNumeral) ? $"\"{plain}\"" : plain,
        _ => "",
    };

    private static bool IsNumeral(char letter) => char.IsAsciiDigit(letter) || letter is '-' or '.';

    private void Iterate(object msg)
    {
        // GetProperties promises no order, so the sort keeps the output steady.
        foreach (var property in msg.GetType().GetProperties().OrderBy(property => property.MetadataToken))
        {
            var value = property.GetValue(msg);
            // A single value is treated as a list of one, and OfType drops nulls.
            foreach (var item in (value as IList ?? new[] { value }).OfType<object>())
            {
                _builder.Append(LineStart).Append(property.Name);
                if (!IsMessage(item))
                    _builder.Append(": ").Append(TextOf(item)).Append(' ');
                else if (value is IList)
                    Block(LineEnd, "{ ", item, "} ");
                else
                    Block("", "{", item, "}");
                _builder.Append(LineEnd);
            }
        }
    }

    /// <summary>
    /// On a single line, a property a whose object has b = 1 gives "a{b: 1 }".
    /// </summary>
    private void Block(string afterName, string open, object nested, string close)
    {
        _builder.Append(afterName).Append(LineStart).Append(open).Append(LineEnd);
        _indend += "\t";
        Iterate(nested);
        _indend = _indend[..^1];
        _builder.Append(LineStart).Append(close).Append(LineEnd);
    }
}

public static class Serializer
{
    public static string Serialize<T>(T instance)
        where T : notnull => new Printer().Print(instance);

    /// <summary>
    /// Properties that the text does not name keep what the constructor gave them.
    /// </summary>
    public static T Deserialize<T>(string text)
        where T : new()
    {
        var instance = new T();
        new Parser().Merge(text, new Message(instance));
        return instance;
    }
}
