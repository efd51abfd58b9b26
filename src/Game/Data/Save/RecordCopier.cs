using System.Linq.Expressions;
using System.Reflection;

namespace Duskwharf;

/// <summary>
/// Copies a save record field by field. The code is put together from the record's properties, so that a new field
/// cannot be forgotten, and compiled, because a save copies the whole game state three times between two frames.
/// </summary>
internal static class RecordCopier<T>
    where T : SaveRecord, new()
{
    private static readonly Action<T, T, bool> copyFields = Compile();

    /// <param name="forWriting">
    /// A picture for the writing thread: unknown fields stay, and game states and quick saves are shared instead of copied.
    /// That is safe because they are only ever replaced, never changed.
    /// </param>
    public static T? Copy(T? original, bool forWriting)
    {
        if (original is null || (forWriting && original is ArchiveData or FastArchiveData))
            return original;
        var copy = new T();
        copyFields(original, copy, forWriting);
        if (forWriting)
            copy.ShareUnknownFields(original);
        return copy;
    }

    public static void CopyAll(List<T> originals, List<T> copies, bool forWriting)
    {
        copies.Capacity = originals.Count;
        foreach (var original in originals)
            copies.Add(Copy(original, forWriting)!);
    }

    private static Action<T, T, bool> Compile()
    {
        var (from, to, forWriting) = (Expression.Parameter(typeof(T)), Expression.Parameter(typeof(T)), Expression.Parameter(typeof(bool)));
        return Expression.Lambda<Action<T, T, bool>>(Expression.Block(typeof(T).GetProperties().Select(CopyOf)), from, to, forWriting).Compile();

        Expression CopyOf(PropertyInfo field)
        {
            var (source, target) = (Expression.Property(from, field), Expression.Property(to, field));
            if (field.PropertyType.GenericTypeArguments is not [var item])
                return Expression.Assign(target, CopierOf(field.PropertyType) is { } one ? Expression.Call(one, nameof(Copy), null, source, forWriting) : source);
            return CopierOf(item) is { } many
                ? Expression.Call(many, nameof(CopyAll), null, source, target, forWriting)
                : Expression.Call(target, nameof(List<>.AddRange), null, source);
        }
    }

    // Compiles the nested copiers along with this one, so that one early call prepares them all.
    private static Type? CopierOf(Type type)
    {
        if (!type.IsAssignableTo(typeof(SaveRecord)))
            return null;
        var copier = typeof(RecordCopier<>).MakeGenericType(type);
        System.Runtime.CompilerServices.RuntimeHelpers.RunClassConstructor(copier.TypeHandle);
        return copier;
    }
}
