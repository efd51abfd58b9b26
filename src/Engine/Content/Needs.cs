namespace Engine2D;

/// <summary>
/// What a class looks for by name in the content. A component's needs hold wherever it is placed, and its paths start
/// from its own object. With <see cref="In"/>, the paths start from the root of that one file instead.
/// </summary>
public abstract class NeedAttribute : Attribute
{
    /// <summary>As it lies in the content: "templates/ui/key.xml" or "scenes/main.xml".</summary>
    public string? In { get; init; }

    public abstract IEnumerable<string> WhatIsMissing(SceneObject from);
}

/// <summary>Objects or components that must be there. With none, only the file must.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params string[] paths) : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from) =>
        paths.Where(path => ObjectPaths.Find(from, path) is null).Select(path => $"the code asks for \"{path}\"");
}

/// <summary>States that the animator at a path must have; "" is the object itself.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsStatesAttribute(string path, params string[] states) : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from)
    {
        var controller = (path == "" ? from : from.Find(path))?.Get<Animator>()?.Controller;
        return states.Where(state => controller?.Has(state) != true).Select(state => $"the code asks for the state \"{state}\" of the animator at \"{path}\"");
    }
}

/// <summary>States that the animators in a field must have: one, a list of them, or all on an object and below it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsStatesInAttribute(string field, params string[] states) : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from) =>
        from.All<Component>().SelectMany(component => AnimatorsIn(DataMember.Find(component.GetType(), field)?.Get(component)))
            .SelectMany(animator => states.Where(state => animator.Controller?.Has(state) != true)
                .Select(state => $"{field} needs the state \"{state}\" of the animator at {animator.Object.Name}"));

    private static IEnumerable<Animator> AnimatorsIn(object? value) => value switch
    {
        Animator one => [one],
        IEnumerable<Animator> list => list,
        SceneObject holder => holder.AllBelow<Animator>(inactiveToo: true),
        _ => [],
    };
}

/// <summary>Says what a field's value must lead to. Only the content check asks; a list is asked item by item.</summary>
public abstract class ValueCheckAttribute : Attribute
{
    /// <summary>Of a list, only the first item leads anywhere.</summary>
    public bool OnlyFirst { get; init; }

    /// <summary>Gives none when all is well.</summary>
    public abstract string? WhatIsWrong(object value);
}

/// <summary>The text in this field names a file: <c>[NamesFile("audio/{0}.ogg")]</c>. An empty one names none.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesFileAttribute(string pattern) : ValueCheckAttribute
{
    public override string? WhatIsWrong(object value) =>
        value is "" || ContentFiles.Current.Has(string.Format(pattern, value)) ? null : $"there is no {string.Format(pattern, value)}";
}
