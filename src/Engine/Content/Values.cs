/*
 * Picks a way of reading by type: Read tries nullable types, resources and enums, then the readers
 * table, and last a struct made of numbers, whose parts go back through Read one by one. The
 * helpers answer unreadable text with null or an empty array, and Read turns that into a
 * FormatException that names what was expected. CanRead lists the same cases and must be kept in
 * step with Read.
 */
using System.Globalization;
using System.Reflection;

namespace Engine2D;

/// <summary>Turns the text of an attribute into a value.</summary>
public static class Values
{
    /// <summary>
    /// A reader returns null for text it cannot read. For Vector3, "1 2" becomes 1, 2, 0, while "1
    /// 2 3" makes four values, of which the constructor takes the first three.
    /// </summary>
    private static readonly Dictionary<Type, (string Expected, Func<string, object?> Read)> readers = new()
    {
        [typeof(string)] = ("a text", text => text),
        [typeof(bool)] = ("true or false", text => bool.TryParse(text, out var flag) ? flag : null),
        [typeof(byte)] = ("a whole number from 0 to 255", Number<byte>),
        [typeof(int)] = ("a whole number", Number<int>),
        [typeof(uint)] = ("a whole number from 0", Number<uint>),
        [typeof(long)] = ("a whole number", Number<long>),
        [typeof(float)] = ("a number", Number<float>),
        [typeof(double)] = ("a number", Number<double>),
        [typeof(Vector2)] = ("\"x y\"", text => Floats(text) is [var x, var y] ? new Vector2(x, y) : null),
        [typeof(Vector3)] = ("\"x y\" or \"x y z\"", text => Floats(text) is { Length: 2 or 3 } v ? new Vector3([.. v, 0]) : null),
        [typeof(Vector4)] = ("four numbers", text => Floats(text) is { Length: 4 } v ? new Vector4(v) : null),
        [typeof(Bounds)] = ("\"x y width height\"", text => Floats(text) is [var x, var y, var w, var h] ? new Bounds(x, y, w, h) : null),
        [typeof(Anchors)] = ("\"x y\" or \"left bottom right top\"", text => Anchors.From(Floats(text))),
        [typeof(Edges)] = ("one number or \"left bottom right top\"", text => Edges.From(Floats(text))),
        [typeof(Silhouette)] = ("eight numbers", text => Silhouette.From(Floats(text))),
        [typeof(Color)] = ("a colour, \"#RRGGBB\" or \"#RRGGBBAA\"", text => Color.TryParse(text, out var color) ? color : null),
        [typeof(LayerMask)] = ("names of layers", text => LayerMask.Parse(text)),
        [typeof(SortingLayer)] = ("the name of a sorting layer", text => SortingLayer.Find(text)),
    };

    /// <exception cref="FormatException">Says what was expected.</exception>
    public static T Read<T>(string text) => (T)Read(typeof(T), text)!;

    /// <inheritdoc cref="Read{T}"/>
    public static object? Read(Type type, string text)
    {
        if (Nullable.GetUnderlyingType(type) is { } plain)
            return text is "" or "none" ? null : Read(plain, text);
        if (type.IsAssignableTo(typeof(Resource)))
            return text == "" ? null : Resources.Load(type, text) ?? throw new FormatException($"there is no {type.Name} \"{text}\"");
        if (type.IsEnum)
            return EnumValue(type, text) ?? throw Unreadable($"one of {string.Join(", ", Enum.GetNames(type))}", text);
        if (readers.TryGetValue(type, out var reader))
            return reader.Read(text) ?? throw Unreadable(reader.Expected, text);

        // MadeOfNumbers gives null for a type that CanRead refuses, so such a type must not get
        // here. A struct with the constructor (int x, int y) takes "3 4" as 3 and 4; "3" fails on
        // the count.
        var made = MadeOfNumbers(type)!;
        var parts = made.GetParameters();
        return Words(text) is { } words && words.Length == parts.Length
            ? made.Invoke([.. parts.Zip(words, (part, word) => Read(part.ParameterType, word))])
            : throw Unreadable($"\"{string.Join(' ', parts.Select(part => part.Name))}\"", text);
    }

    /// <summary>
    /// Splits at white space; a run of it counts once, and a blank text has no words.
    /// </summary>
    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    internal static bool CanRead(Type type) =>
        readers.ContainsKey(type) || type.IsEnum || type.IsAssignableTo(typeof(Resource))
        || (Nullable.GetUnderlyingType(type) is { } plain && CanRead(plain)) || MadeOfNumbers(type) is not null;

    // A game's own small values, such as a place on a board, are written as their numbers.
    private static ConstructorInfo? MadeOfNumbers(Type type) =>
        type is { IsValueType: true, IsPrimitive: false, IsGenericType: false } && type.GetConstructors() is [var only]
        && Array.TrueForAll(only.GetParameters(), part => part.ParameterType == typeof(int) || part.ParameterType == typeof(float)) ? only : null;

    private static FormatException Unreadable(string expected, string text) => new($"expected {expected}, found \"{text}\"");

    /// <summary>
    /// Spaces become commas, so "Left Right" parses as both values combined. A plain enum must end
    /// at a defined value, which also rejects stray numbers; a flags enum accepts combinations that
    /// have no name.
    /// </summary>
    private static object? EnumValue(Type type, string text) =>
        Enum.TryParse(type, text.Replace(' ', ','), out var value) && (Enum.IsDefined(type, value) || type.IsDefined(typeof(FlagsAttribute), false))
            ? value
            : null;

    /// <summary>
    /// Text that overflows T gives null, as "256" does for a byte, and IsFinite stops NaN and
    /// infinity. The invariant culture keeps the dot as decimal sign on every machine.
    /// </summary>
    private static object? Number<T>(string text)
        where T : INumber<T> =>
        T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && T.IsFinite(number) ? number : null;

    private static float[] Floats(string text)
    {
        // One bad word empties the whole result, so that "1 x" fails the length checks in the
        // readers instead of passing as one number.
        var numbers = Array.ConvertAll(Words(text), Number<float>);
        return numbers.Contains(null) ? [] : Array.ConvertAll(numbers, number => (float)number!);
    }
}
