namespace Engine2D;

/// <summary>The classes that content may name: the engine's own and those of the assemblies in the options.</summary>
internal static class ContentTypes
{
    private static readonly PerWorld<ILookup<string, Type>> byName = new(() => All.ToLookup(type => type.Name));

    public static IEnumerable<Type> All => World.Current.Options.Assemblies
        .Append(typeof(Component).Assembly).Distinct()
        .SelectMany(assembly => assembly.GetExportedTypes())
        .Where(type => type.IsClass && !type.IsGenericType);

    /// <summary>Finds "Door", or "LevelEdit.Door" where two classes share the name.</summary>
    public static Type? Find(string name, Type family, out string whyNot)
    {
        var fitting = byName.Value[name[(name.LastIndexOf('.') + 1)..]]
            .Where(type => type.IsAssignableTo(family) && IsCalled(type, name) && type.GetConstructor([]) is not null && !type.IsAbstract)
            .ToList();
        whyNot = fitting.Count > 1
            ? $"write {string.Join(" or ", fitting.Select(LongName))}"
            : $"there is no {(family == typeof(Component) ? "component" : "class")} \"{name}\"";
        return fitting is [var only] ? only : null;
    }

    /// <summary>True when the component is of the named class or of one derived from it.</summary>
    public static bool IsA(Component component, string name)
    {
        for (var type = component.GetType(); type is not null; type = type.BaseType)
        {
            if (IsCalled(type, name))
                return true;
        }
        return false;
    }

    private static bool IsCalled(Type type, string name) => type.Name == name || LongName(type) == name;

    private static string LongName(Type type) => $"{type.DeclaringType?.Name ?? type.Namespace?.Split('.')[^1]}.{type.Name}";
}
