namespace Engine2D;

/// <summary>What code asks of a template or scene by name, so that a missing part is found before somebody plays there.</summary>
/// <param name="File">As it lies in the content: "templates/ui/key.xml" or "scenes/main.xml".</param>
public sealed record TemplateContract(string File)
{
    /// <summary>Paths of objects or components that must be there.</summary>
    public IReadOnlyList<string> Children { get; init; } = [];

    /// <summary>For the path of an object ("" is the root), the states that its animator must have.</summary>
    public Dictionary<string, string[]> States { get; } = [];

    internal IEnumerable<string> Breaches(SceneObject? root)
    {
        if (root is null)
            return ["the code asks for this file"];
        return Children.Where(path => ObjectPaths.Find(root, path) is null).Select(path => $"the code asks for \"{path}\"")
            .Concat(
                from wanted in States
                from state in wanted.Value
                where root.Find(wanted.Key)?.Get<Animator>()?.Controller?.Has(state) != true
                select $"the code asks for the state \"{state}\" of the animator at \"{wanted.Key}\"");
    }
}
