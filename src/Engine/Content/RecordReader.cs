/*
 * Fills objects from markup by matching the names of attributes and child elements to data
 * members. Read first converts what the element gives and collects it by member, then sets the
 * members in the order of DataMember.Of, so the order in the file has no effect. FromText and
 * FromElement call each other's helpers and themselves for nested lists, and a nested record goes
 * back through Read. Conversions and setters run inside Attempt, which turns a refusal into a
 * report and lets reading go on.
 */
using System.Runtime.CompilerServices;

namespace Engine2D;

/// <summary>
/// The one reader of content: an attribute is a field by its name, a nested element a list or a record. A mistake is
/// reported, its field keeps its default, and the rest is read.
/// </summary>
public sealed class RecordReader
{
    /// <summary>
    /// Marks a member whose value could not be read. Null cannot serve, because an empty reference
    /// is validly null; the comparison is by identity.
    /// </summary>
    private static readonly object mistake = new();

    /// <summary>
    /// Fill passes none, so a reference that is not empty is refused there by ObjectPaths.Resolve.
    /// </summary>
    private readonly SceneObject? home;

    /// <param name="home">The object from which paths start; none in a file without objects.</param>
    internal RecordReader(SceneObject? home) => this.home = home;

    /// <param name="except">Names of attributes and elements that the caller reads itself.</param>
    public static void Fill(object target, Markup element, params string[] except) => new RecordReader(null).Read(target, element, except);

    public static T Read<T>(Markup element, params string[] except)
        where T : class, new()
    {
        var record = new T();
        Fill(record, element, except);
        return record;
    }

    internal void Read(object target, Markup element, params string[] except)
    {
        var type = target.GetType();
        var given = new Dictionary<DataMember, (Markup At, string Name, object? Value)>();
        foreach (var field in element.Fields.Where(field => !except.Contains(field.Name)))
            Take(element, field.Name, member => FromText(member.Type, field.Value));
        foreach (var child in element.Children.Where(child => !except.Contains(child.Name)))
            Take(child, child.Name, member => FromElement(member.Type, child));

        foreach (var member in DataMember.Of(type))
        {
            if (given.TryGetValue(member, out var field))
            {
                // A failed value is not set, so the target keeps what it held. Its entry in the
                // dictionary also stops it from being reported as missing.
                if (field.Value != mistake)
                    Attempt(field.At, field.Name, () => member.Set(target, field.Value));
            }
            else if (element.Name != "set" && member.Info.IsDefined(typeof(RequiredMemberAttribute), false))
            {
                // An element named "set" may leave required members out.
                element.Report(member.Name, "is missing");
            }
        }

        void Take(Markup at, string name, Func<DataMember, object?> read)
        {
            // Two spellings can lead to one member: with a member Speed, "speed" and "Speed"
            // together count as given twice, as do an attribute and a child element. The mark goes
            // in before reading, so it stays if the conversion throws.
            if (DataMember.Find(type, name) is not { Kind: not DataKind.Signal } member)
                at.Report(name, $"{type.Name} has no such field{Suggestion(type, name)}");
            else if (!given.TryAdd(member, (at, name, mistake)))
                at.Report(name, "is given twice");
            else
                Attempt(at, name, () => given[member] = (at, name, Checked(member, read(member), at, name)));
        }
    }

    /// <summary>Runs one step of reading, and reports a refusal as a mistake in that field.</summary>
    internal static void Attempt(Markup at, string field, Action step)
    {
        try
        {
            // Exceptions of other types pass through to the caller.
            step();
        }
        catch (Exception refused) when (refused is FormatException or ArgumentException or InvalidOperationException)
        {
            at.Report(field, refused.Message);
        }
    }

    private static object? Checked(DataMember member, object? value, Markup at, string field)
    {
        // The field name is blank when the value came from an element's content and not from an
        // attribute.
        if (ContentCheck.IsRunning)
            ContentCheck.CheckValue(member, value, at, at.Field(field) is null ? "" : field);
        return value;
    }

    private static string Suggestion(Type type, string name) => DataMember.Of(type)
        .Select(member => member.Name)
        .FirstOrDefault(known => known.Contains(name, StringComparison.OrdinalIgnoreCase) || name.Contains(known, StringComparison.OrdinalIgnoreCase))
        is { } near ? $"; did you mean {near}?" : "";

    /// <summary>
    /// One bad word refuses a whole list written as text, unlike a list of elements, where FromItem
    /// catches the refusal item by item.
    /// </summary>
    private object? FromText(Type type, string text) => DataMember.KindOf(type) switch
    {
        DataKind.Value => Values.Read(type, text),
        DataKind.Reference => text == "" ? null : ObjectPaths.Resolve(home, text, type),
        DataKind.List when DataMember.ItemType(type) is { } item =>
            ListOf(type, [.. ItemsOf(text, item).Select(word => FromText(item, word))]),
        _ => throw new FormatException("write a record as an element"),
    };

    private object? FromElement(Type type, Markup element)
    {
        switch (DataMember.KindOf(type))
        {
            case DataKind.List when element.Children.Count > 0:
                return ListOf(type, [.. element.Children.Select(item => FromItem(DataMember.ItemType(type)!, item))]);
            // A list with text but no children falls through to the default case and is split
            // there.
            case DataKind.List when string.IsNullOrWhiteSpace(element.Text):
                return ListOf(type, []);
            case DataKind.Record:
                // Held as an object, a struct stays in one box, so the setters change the very
                // value that is returned.
                var record = Activator.CreateInstance(type)!;
                Read(record, element);
                return record;
            default:
                if (element.AllowOnly("ref").Children is [var inner, ..])
                    throw new FormatException($"expected a text, found <{inner.Name}>; write \"&lt;\" for \"<\"");
                return FromText(type, element["ref"] ?? element.Text);
        }
    }

    // A broken item stays in the list as a blank, since code counts on the places of the others.
    private object? FromItem(Type type, Markup item)
    {
        // What remains if the reading below is refused: 0 for an int, null for a class.
        var value = type.IsValueType ? Activator.CreateInstance(type) : null;
        if (item.Name != "item")
            item.Report("", "expected <item>");
        Attempt(item, item["ref"] is null ? "" : "ref", () => value = FromElement(type, item));
        return value;
    }

    // Commas part the items. Blanks do too, except in texts: points are "0 0, 1 0, 1 1", or "0 0  1 0  1 1".
    private static IEnumerable<string> ItemsOf(string text, Type item) => text.Contains(',') || item == typeof(string)
        ? text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        : Values.Words(text).Chunk(item == typeof(Vector2) ? 2 : item == typeof(Vector3) ? 3 : 1).Select(words => string.Join(' ', words));

    private static IList ListOf(Type type, object?[] items)
    {
        // The new list already holds that many blanks, so setting by index stays in range for a
        // List as well as an array.
        var list = DataMember.NewList(type, items.Length);
        for (var i = 0; i < items.Length; i++)
            list[i] = items[i];
        return list;
    }
}
