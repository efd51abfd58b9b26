using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>Who is called in which pass of the frame, always in the order of the components' creation.</summary>
internal sealed class HookLists
{
    private const int ListedHooks = (int)Hook.Quit + 1;
    private static readonly ConcurrentDictionary<(Type, string), bool> overridden = new();
    private static readonly ConcurrentDictionary<Type, Hook[]> listedHooksOf = new();

    private readonly List<Component>[] lists = [.. Enumerable.Range(0, ListedHooks).Select(_ => new List<Component>())];
    private readonly List<Component> unstarted = [];
    private bool holdsGoneComponents;

    /// <summary>Counts the passes, so that one can tell who became active after it began.</summary>
    public long Pass { get; private set; }

    public static bool Overrides(Type type, string hookName) => overridden.GetOrAdd((type, hookName), static key =>
        key.Item1.GetMember(key.Item2, MemberTypes.Method, BindingFlags.Instance | BindingFlags.NonPublic).Any(member =>
            member.DeclaringType != typeof(Component) && ((MethodInfo)member).GetBaseDefinition().DeclaringType == typeof(Component)));

    public void Add(Component component)
    {
        var hooks = listedHooksOf.GetOrAdd(component.GetType(), static type =>
            [.. Enum.GetValues<Hook>().Take(ListedHooks).Where(hook => Overrides(type, $"On{hook}"))]);
        foreach (var hook in hooks)
            lists[(int)hook].Add(component);
    }

    public void NoteTeardown() => holdsGoneComponents = true;

    public void AwaitStartUp(Component component) => unstarted.Add(component);

    /// <summary>Starts everybody who waits for it, and then those that they have made.</summary>
    public void StartUp()
    {
        while (unstarted.Count > 0)
        {
            var count = unstarted.Count;
            unstarted.Sort(static (a, b) => a.Serial.CompareTo(b.Serial));
            for (var i = 0; i < count; i++)
                unstarted[i].StartIfDue();
            unstarted.RemoveRange(0, count);
        }
    }

    public void Run(Hook hook)
    {
        var pass = ++Pass;
        // The span is the list as the pass found it; whoever is added meanwhile lies beyond its end.
        foreach (var component in Listed(hook))
        {
            if (component.TakesPartIn(pass, hook))
                component.Call(hook);
        }
    }

    // A copy: one of them may let the game go on for a while.
    public void Quit()
    {
        foreach (var component in Listed(Hook.Quit).ToArray())
        {
            if (component.WasCreated && component.Exists)
                component.Call(Hook.Quit);
        }
    }

    private Span<Component> Listed(Hook hook)
    {
        if (holdsGoneComponents)
        {
            holdsGoneComponents = false;
            foreach (var list in lists)
                list.RemoveAll(static component => component.WasTornDown);
        }
        return CollectionsMarshal.AsSpan(lists[(int)hook]);
    }
}
