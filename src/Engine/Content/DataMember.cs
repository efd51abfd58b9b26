using System.Collections.Concurrent;
using System.Reflection;

namespace Engine2D;

/// <summary>Marks a public member as state of the running game: files cannot set it, and copies do not take it over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotDataAttribute : Attribute;

/// <summary>Marks data that files may set, but that the component takes over itself when it is copied.</summary>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class CopiedByHandAttribute : Attribute;

internal enum DataKind
{
    None,

    /// <summary>Written as a text and shared by copies: numbers, texts, vectors, resources.</summary>
    Value,

    /// <summary>An object or component, written as a path.</summary>
    Reference,
    List,
    Record,
    Signal,
}

/// <summary>A public field or settable property, as files and copies see it.</summary>
internal sealed class DataMember
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.DeclaredOnly;
    private static readonly ConcurrentDictionary<Type, DataMember[]> membersOf = new();
    private static readonly ConcurrentDictionary<Type, DataKind> kindOf = new();

    private readonly Func<object, object?> get;
    private readonly Action<object, object?>? set;

    private DataMember(MemberInfo info, Type type, Func<object, object?> get, Action<object, object?>? set)
    {
        (Info, Type, Kind) = (info, type, KindOf(type));
        (this.get, this.set) = (get, set);
        IsCopied = !info.IsDefined(typeof(CopiedByHandAttribute));
    }

    public MemberInfo Info { get; }
    public Type Type { get; }
    public DataKind Kind { get; }
    public bool IsCopied { get; }
    public string Name => Info.Name;

    /// <summary>
    /// Base classes first, and in each the fields before the properties, both in the order of declaration. Members are always written in
    /// this order, so a setter may rely on those before it.
    /// </summary>
    public static DataMember[] Of(Type type) => membersOf.GetOrAdd(type, static type =>
    [
        .. type.BaseType is null ? [] : Of(type.BaseType),
        .. type.GetMembers(Declared | BindingFlags.Public).OrderBy(member => member.MetadataToken).Select(From).OfType<DataMember>(),
    ]);

    /// <summary>The first letter of a name may stand in either case.</summary>
    public static DataMember? Find(Type type, string name) =>
        Array.FindLast(Of(type), member => member.Name == name) ?? Array.FindLast(Of(type), member => SameName(member.Name, name));

    public static bool SameName(string declared, string written) =>
        written != "" && char.ToUpperInvariant(declared[0]) == char.ToUpperInvariant(written[0]) && declared.AsSpan(1).SequenceEqual(written.AsSpan(1));

    public static DataKind KindOf(Type type) => kindOf.GetOrAdd(type, static type => type switch
    {
        _ when Values.CanRead(type) => DataKind.Value,
        _ when type.IsAssignableTo(typeof(SignalBase)) => DataKind.Signal,
        _ when ItemType(type) is { } item => KindOf(item) == DataKind.None ? DataKind.None : DataKind.List,
        _ when type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true => DataKind.None,
        _ when type.IsInterface || type.IsAssignableTo(typeof(IMortal)) => DataKind.Reference,
        _ when type.IsValueType || (!type.IsAbstract && type.GetConstructor([]) is not null) => DataKind.Record,
        _ => DataKind.None,
    });

    public static Type? ItemType(Type list) => list.IsSZArray ? list.GetElementType()
        : list.IsGenericType && list.GetGenericTypeDefinition() == typeof(List<>) ? list.GenericTypeArguments[0]
        : null;

    public static IList NewList(Type list, int count)
    {
        if (list.IsArray)
            return Array.CreateInstanceFromArrayType(list, count);
        var made = (IList)Activator.CreateInstance(list)!;
        var blank = Array.CreateInstance(ItemType(list)!, 1).GetValue(0);
        while (made.Count < count)
            made.Add(blank);
        return made;
    }

    public object? Get(object owner) => get(owner);

    /// <summary>A list that cannot be replaced is refilled.</summary>
    public void Set(object owner, object? value)
    {
        if (set is not null)
        {
            set(owner, value);
            return;
        }
        var own = (IList)get(owner)!;
        own.Clear();
        foreach (var item in (IList)value!)
            own.Add(item);
    }

    private static DataMember? From(MemberInfo info)
    {
        var member = info switch
        {
            _ when info.IsDefined(typeof(NotDataAttribute)) => null,
            FieldInfo field => new DataMember(field, field.FieldType, field.GetValue, field.IsInitOnly ? null : field.SetValue),
            PropertyInfo { GetMethod.IsPublic: true } property when property.GetIndexParameters() is [] => From(property),
            _ => null,
        };
        return member is { set: not null, Kind: not DataKind.None } or { Kind: DataKind.Signal } or { Kind: DataKind.List, Type.IsArray: false }
            ? member
            : null;
    }

    private static DataMember? From(PropertyInfo property)
    {
        // An override is reached through the property that it overrides.
        if (property.GetMethod!.GetBaseDefinition().DeclaringType != property.DeclaringType)
            return null;
        var writer = property.SetMethod is { IsPublic: true } setter ? MethodInvoker.Create(setter) : null;
        var holdsItsValue = property.SetMethod is null
            && property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", Declared | BindingFlags.NonPublic) is not null;
        if (writer is null && !holdsItsValue)
            return null;
        var reader = MethodInvoker.Create(property.GetMethod!);
        return new(property, property.PropertyType, reader.Invoke, writer is null ? null : (owner, value) => writer.Invoke(owner, value));
    }
}
