/*
 * Copies a tree in two passes that share copyOf, the map from each original to its twin. CopyShell
 * first makes all objects and empty components, so that the map knows the whole tree. CopyData
 * then fills the components member by member, and Counterpart leads each reference to the twin, or
 * leaves it alone if the map has none. The caller links and enters the result.
 */
using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>
/// Deep copies of object trees. References that lead into the tree lead into the copy, others stay; lists and
/// records are copied, resources shared.
/// </summary>
internal sealed class TreeCopier
{
    private readonly Dictionary<object, object> copyOf = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component Original, Component Copy)> components = [];

    /// <summary>The copy lies outside every scene; no hook has run.</summary>
    public static SceneObject Copy(SceneObject original)
    {
        var copier = new TreeCopier();
        var copy = copier.CopyShell(original, null);
        // OnCopied follows the component's own data, but components further down the list are
        // still unfilled at that time.
        foreach (var (from, to) in CollectionsMarshal.AsSpan(copier.components))
        {
            copier.CopyData(from, to);
            to.OnCopied(from);
        }
        return copy;
    }

    private SceneObject CopyShell(SceneObject original, SceneObject? parent)
    {
        var copy = new SceneObject(original.Name, original.World)
        {
            Tag = original.Tag,
            Layer = original.Layer,
            Active = original.Active,
            LocalPosition = original.LocalPosition,
            LocalAngle = original.LocalAngle,
            LocalScale = original.LocalScale,
        };
        copyOf[original] = copy;
        copy.Link(parent);
        foreach (var component in original.Components)
        {
            // Leaves out a component that was removed by itself. If the object no longer exists
            // either, its components are copied all the same.
            if (!component.Exists && original.Exists)
                continue;
            var twin = copy.Add((Component)Activator.CreateInstance(component.GetType())!);
            copyOf[component] = twin;
            components.Add((component, twin));
        }
        foreach (var child in original.ChildSpan)
            CopyShell(child, copy);
        return copy;
    }

    private void CopyData(object from, object to)
    {
        foreach (var member in DataMember.Of(from.GetType()))
        {
            if (!member.IsCopied)
                continue;
            var value = member.Get(from);
            // The copy keeps its own signal object and gets just the bound calls, aimed at the
            // twins.
            if (member.Kind != DataKind.Signal)
                member.Set(to, CopyOf(value, member.Kind));
            else if (value is SignalBase { Bound: [_, ..] bound })
                ((SignalBase)member.Get(to)!).Bound = [.. bound.Select(call => call with { Target = (Component)Counterpart(call.Target) })];
        }
    }

    private object Counterpart(object original) => copyOf.GetValueOrDefault(original, original);

    private object? CopyOf(object? value, DataKind kind)
    {
        if (value is null || kind == DataKind.Value)
            return value;
        // A record met twice becomes one shared copy. It enters the map before its data is copied,
        // so a cycle of records ends here.
        if (kind == DataKind.Reference || copyOf.ContainsKey(value))
            return Counterpart(value);
        if (value is IList list)
            return CopyOfList(list);
        var record = copyOf[value] = Activator.CreateInstance(value.GetType())!;
        CopyData(value, record);
        return record;
    }

    private IList CopyOfList(IList list)
    {
        // NewList must give a list that already has Count items, since they are set by index.
        var copy = DataMember.NewList(list.GetType(), list.Count);
        var kind = DataMember.KindOf(DataMember.ItemType(list.GetType())!);
        for (var i = 0; i < list.Count; i++)
            copy[i] = CopyOf(list[i], kind);
        return copy;
    }
}
