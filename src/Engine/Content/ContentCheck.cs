namespace Engine2D;

/// <summary>Reading a file is most of its check. What only shows when files meet is looked at afterwards.</summary>
internal static class ContentCheck
{
    private static readonly PerWorld<List<TemplateContract>> contracts = new(() => []);

    public static List<TemplateContract> Contracts => contracts.Value;

    public static IReadOnlyList<ContentProblem> Run()
    {
        var trees = new Dictionary<string, SceneObject>();
        foreach (var kind in ResourceKind.All)
        {
            foreach (var path in kind.Paths())
            {
                var resource = Resources.Load(kind, path);
                if (((resource as Template)?.Root ?? (resource as SceneFile)?.Holder) is { } root)
                    trees[kind.FileOf(path)] = root;
            }
        }

        foreach (var animator in trees.Values.SelectMany(root => root.AllBelow<Animator>(inactiveToo: true)))
            animator.CheckBindings();
        foreach (var contract in Contracts)
        {
            foreach (var breach in contract.Breaches(trees.GetValueOrDefault(contract.File)))
                ContentProblems.Report(new(contract.File, breach));
        }
        return [.. ContentProblems.All];
    }
}
