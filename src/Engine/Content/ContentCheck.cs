/*
 * Loads every resource of every kind, which reports the mistakes within single files, then checks
 * what depends on several of them. Run gathers the object trees of scenes and templates by file,
 * and walks them for animator bindings and for needs that components declare through attributes.
 * Needs that name a file are checked once per type, against that file's tree. Findings go to
 * ContentProblems, whose list Run returns.
 */
using System.Reflection;

namespace Engine2D;

/// <summary>Reading a file is most of its check. What only shows when files meet is looked at afterwards.</summary>
internal static class ContentCheck
{
    private static readonly PerWorld<bool> isRunning = new();

    /// <summary>True while readers ask the <see cref="ValueCheckAttribute"/>s too.</summary>
    public static bool IsRunning => isRunning.Value;

    public static IReadOnlyList<ContentProblem> Run()
    {
        isRunning.Value = true;
        var trees = new Dictionary<string, SceneObject>();
        foreach (var kind in ResourceKind.All)
        {
            foreach (var path in kind.Paths())
            {
                switch (Resources.Load(kind, path))
                {
                    // A part gets no tree, so its components are not checked here, and a need that
                    // names its file is reported as unmet.
                    case Template { IsPart: false } template: trees[kind.FileOf(path)] = template.Root; break;
                    case SceneFile scene: trees[kind.FileOf(path)] = scene.Holder; break;
                }
            }
        }

        foreach (var (file, root) in trees)
        {
            foreach (var animator in root.AllBelow<Animator>(inactiveToo: true))
                animator.CheckBindings();
            foreach (var component in root.AllBelow<Component>(inactiveToo: true))
                Check(component.GetType(), file, component.Object);
        }
        foreach (var type in ContentTypes.All)
        {
            foreach (var need in NeedsOf(type).Where(need => need.In is not null))
            {
                if (trees.GetValueOrDefault(need.In!) is { } root)
                    Report(need, need.In!, type, root);
                else
                    ContentProblems.Report(new(need.In!, $"{type.Name} asks for this file"));
            }
        }
        // A copy, which later reports leave unchanged; it also holds what was reported before this
        // run.
        return [.. ContentProblems.All];
    }

    public static void CheckValue(DataMember member, object? value, Markup at, string field)
    {
        foreach (var check in member.Info.GetCustomAttributes<ValueCheckAttribute>())
        {
            // A list is checked item by item, anything else as a list of one. Take counts before
            // nulls are skipped: with OnlyFirst, [null, x] checks nothing.
            foreach (var item in (value is IList list ? list : new[] { value }).Cast<object?>().Take(check.OnlyFirst ? 1 : int.MaxValue))
            {
                if (item is not null && check.WhatIsWrong(item) is { } wrong)
                    at.Report(field, wrong);
            }
        }
    }

    private static IEnumerable<NeedAttribute> NeedsOf(Type type) => type.GetCustomAttributes<NeedAttribute>(inherit: true);

    private static void Check(Type component, string file, SceneObject owner)
    {
        foreach (var need in NeedsOf(component).Where(need => need.In is null))
            Report(need, file, component, owner);
    }

    private static void Report(NeedAttribute need, string file, Type type, SceneObject from)
    {
        // Equal problems are kept once, so two owners of the same name in one file can share an
        // entry.
        foreach (var missing in need.WhatIsMissing(from))
            ContentProblems.Report(new(file, 1, 1, type.Name, "", $"{missing}, below {from.Name}"));
    }
}
