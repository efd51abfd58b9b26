/*
 * Turns the markup of an animation file into an AnimatorController in two passes. WithUsed
 * flattens the file and those it uses into one run of elements. Declare enters parameters and
 * states under their hashes at once, and for states and rules it returns an action that looks up
 * the names they refer to. Read runs these actions when the whole run has been declared, then
 * settles the default state. Mistakes are reported on their element, and reading goes on with the
 * rest.
 */
namespace Engine2D;

/// <summary>Reads a file of animations/.</summary>
internal sealed class AnimationReader(AnimatorController controller)
{
    public static AnimatorController Read(string path, Markup file)
    {
        var controller = new AnimatorController(path);
        var reader = new AnimationReader(controller);
        file.Expect("animator").AllowOnly("default");

        // Names first, since a state or rule may lead to one that stands further down.
        var links = WithUsed(file, []).Select(reader.Declare).ToList();
        // ToList has walked the whole run by now, which matters because Select alone would declare
        // nothing. A null link belongs to an element that has nothing to look up.
        links.ForEach(link => link?.Invoke());
        controller.Default = file["default"] is null ? controller.States.Values.FirstOrDefault() : reader.StateOf(file, "default");
        return controller;
    }

    // <use controller="…"/> stands for all that the other file holds.
    private static IEnumerable<Markup> WithUsed(Markup file, string[] usedBy) => file.Children.SelectMany(element =>
    {
        if (element.Name != "use")
            return [element];
        var other = $"animations/{element.AllowOnly("controller").Required("controller")}.xml";
        // usedBy holds only the chain of files leading here, not all that were read. If a uses b
        // and b uses a, b is read with [a] and its way back is reported. Two files may still use
        // the same third one.
        if (ContentFiles.Current.Has(other) && !usedBy.Contains(other))
            return WithUsed(ContentFiles.Current.ReadMarkup(other), [.. usedBy, file.File]);
        element.Report("controller", usedBy.Contains(other) ? "the files use each other" : $"there is no {other}");
        return [];
    });

    private Action? Declare(Markup element)
    {
        switch (element.Name)
        {
            case "bool" or "trigger" or "float":
                // The element's name is parsed as the kind, so the case labels above must match
                // the members of ParameterKind. A second declaration of a name replaces the kind
                // of the first.
                if (element.AllowOnly("name").Required("name") is { } name)
                    controller.Parameters[Animator.Hash(name)] = Enum.Parse<ParameterKind>(element.Name, ignoreCase: true);
                return null;
            case "state":
                return DeclareState(element.AllowOnly("name", "length", "loop", "next", "from"));
            case "go":
                return () => AddRule(element.AllowOnly("from", "to", "when"));
            default:
                element.Report("", "an animator holds <bool>, <trigger>, <float>, <state>, <go> and <use>");
                return null;
        }
    }

    private Action? DeclareState(Markup element)
    {
        if (element.Required("name") is not { } name)
            return null;
        // Driven by a parameter, a state is 1 long by default, so its key times match the
        // parameter's range of 0 to 1. Otherwise the default 0 is raised to LeastLength by
        // AnimState.
        var state = new AnimState(name, element.Value("length", element["from"] is null ? 0f : 1f), element.Value("loop", false));
        // The first state of a name stays. The second is still read, so that mistakes inside it
        // are reported, but no lookup leads to it.
        if (!controller.States.TryAdd(Animator.Hash(name), state))
            element.Report("name", $"there is a state \"{name}\" already");
        if (state.Loops && element["next"] is not null)
            element.Report("next", "a state that loops never ends");
        foreach (var child in element.Children)
        {
            if (child.Name == "event")
                AddEvent(state, child.AllowOnly("at", "until", "times", "call", "arg"));
            else if (child.Name != "track")
                child.Report("", "a state holds <track> and <event>");
            else if (Track.Read(child) is { } track)
                state.Tracks.Add(track);
        }
        return () =>
        {
            state.Next = element["next"] is null ? null : StateOf(element, "next");
            state.PoseFrom = element["from"] is { } parameter ? ParameterOf(element, "from", parameter, isFloat: true) : null;
        };
    }

    // With "times", it comes that often, evenly from "at" to "until".
    private static void AddEvent(AnimState state, Markup element)
    {
        var first = element.Value("at", 0f);
        var (last, times) = (element.Value("until", first), element.Value("times", 1));
        // Compared with the state's Length after AnimState has raised it. An event that fails is
        // dropped with all its repeats.
        if (first < 0 || last < first || last > state.Length)
        {
            element.Report("at", $"lies outside the state, which is {state.Length} s long");
            return;
        }
        for (var i = 0; i < times && element.Required("call") is { } call; i++)
        {
            // With "at" 1, "until" 2 and "times" 3, i / 2 gives 1, 1.5 and 2. The divisor is at
            // least 1, so a single event falls on "at". Min keeps rounding from passing the end.
            var at = Math.Min(last, float.Lerp(first, last, i / Math.Max(1f, times - 1)));
            // Goes behind the last event that is not later, or to the front if there is none.
            // FireEvents walks the list by index and needs it sorted; events of equal time keep
            // the file's order.
            state.Events.Insert(state.Events.FindLastIndex(other => other.At <= at) + 1, new(at, call, element["arg"] ?? "", element));
        }
    }

    private void AddRule(Markup element)
    {
        var fromAny = element["from"] is null or "*";
        var from = fromAny ? null : StateOf(element, "from");
        // A "from" that names no known state must drop the rule, since a null From would make it
        // hold for any state. "!open" looks up "open" and wants it to be 0.
        if (StateOf(element, "to") is { } to && element.Required("when") is { } when
            && ParameterOf(element, "when", when.TrimStart('!'), isFloat: false) is { } parameter && (fromAny || from is not null))
            controller.Rules.Add(new(from, to, parameter, !when.StartsWith('!')));
    }

    private AnimState? StateOf(Markup element, string field)
    {
        if (element.Required(field) is not { } name)
            return null;
        if (!controller.Has(name))
            element.Report(field, $"there is no state \"{name}\"");
        return controller.Find(name);
    }

    private int? ParameterOf(Markup element, string field, string name, bool isFloat)
    {
        var hash = Animator.Hash(name);
        // Reads as (kind is Float) == isFloat: a float is accepted only for "from", a bool or
        // trigger only for "when".
        if (controller.Parameters.TryGetValue(hash, out var kind) && kind == ParameterKind.Float == isFloat)
            return hash;
        element.Report(field, $"there is no {(isFloat ? "float" : "bool or trigger")} \"{name}\"");
        return null;
    }
}
