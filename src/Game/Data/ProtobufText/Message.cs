using System.Globalization;

namespace Duskwharf.ProtobufText;

/// <summary>Sets an object's public properties by name. A list is added to, anything else is replaced.</summary>
public sealed class Message(object ins)
{
    /// <summary>A field that the object does not have is skipped.</summary>
    public void SetValue(string field, string? value) =>
        Put(field, type => type.IsEnum ? Enum.Parse(type, value ?? "") : Convert.ChangeType(value, type, CultureInfo.InvariantCulture));

    /// <summary>Gives none for a field that the object does not have.</summary>
    public Message? AddMessage(string field) => Put(field, Activator.CreateInstance) is { } nested ? new(nested) : null;

    private object? Put(string field, Func<Type, object?> make)
    {
        if (ins.GetType().GetProperty(field) is not { } property)
            return null;
        var isList = property.PropertyType.IsGenericType;
        var value = make(isList ? property.PropertyType.GenericTypeArguments[0] : property.PropertyType);
        if (isList)
            (property.GetValue(ins) as IList)?.Add(value);
        else
            property.SetValue(ins, value);
        return value;
    }
}
