/*
 * Builds a tree in two passes that share one queue, fieldsToRead. ReadTemplate and ReadScene make
 * a fresh reader; Build then walks the elements recursively, makes or copies objects, sets their
 * own fields at once and applies set and remove as it meets them. Component fields and binds are
 * only queued. ReadFields runs them, and so has to come after the last Build and before the result
 * is handed out.
 */
namespace Engine2D;

/// <summary>
/// Builds the tree of a template or scene. Objects and components come first and their fields afterwards, so that a
/// path may lead to something that stands later in the file.
/// </summary>
internal sealed class TemplateReader
{
    private static readonly string[] rectFields = ["anchors", "pivot", "size"];

    /// <summary>
    /// Runs in file order, so a set is read after the component it alters. A queued action must not
    /// add to this list, because ForEach throws if the list changes under it.
    /// </summary>
    private readonly List<Action> fieldsToRead = [];

    public static Template ReadTemplate(string path, Markup file)
    {
        if (file.Expect("template").Children is not [{ Name: "object" or "use" } top])
            throw new ContentException(file.Problem("", "a template holds exactly one <object> or <use>"));
        var reader = new TemplateReader();
        // Build gives null for a use without a template; an empty object then serves as the root.
        var root = reader.Build(top, null) ?? new SceneObject(path, World.Current);
        reader.ReadFields();
        return new Template(path, root, file.AllowOnly("part").Value("part", false));
    }

    public static SceneFile ReadScene(string path, Markup file)
    {
        var reader = new TemplateReader();
        var holder = new SceneObject(path, World.Current);
        var keepOne = new HashSet<string>();
        foreach (var element in file.Expect("scene").Children)
        {
            // keepOne is excepted in Build because SetOwnField would throw on it. The name is
            // taken after Build, when a name attribute has been applied.
            if (element.Name is not ("object" or "use"))
                element.Report("", "a scene holds only <object> and <use>");
            else if (reader.Build(element, holder, "keepOne") is { } top && element.Value("keepOne", false))
                keepOne.Add(top.Name);
        }
        reader.ReadFields();
        return new SceneFile(path, holder, keepOne);
    }

    private void ReadFields() => fieldsToRead.ForEach(read => read());

    private SceneObject? Build(Markup element, SceneObject? parent, string? except = null)
    {
        var made = element.Name == "use" ? CopyOfUsed(element) : new SceneObject("Object", World.Current);
        if (made is null)
            return null;
        // Taken before the link, as the place the object brings along. Below a parent with a
        // rectangle the object gets one too, since reading Rect makes it, and this place becomes
        // its anchored position. A pos on the element is applied later and wins.
        var place = made.LocalPosition;
        made.Link(parent);
        if (parent?.RectIfAny is not null && made.RectIfAny is null)
            made.Rect.AnchoredPosition = place.XY;
        Describe(made, element, except, element.Name == "use" ? "template" : null);
        return made;
    }

    /// <summary>
    /// What the element changes afterwards goes to the copy, so the used template stays as its own
    /// file describes it. On null, Build skips the element with its content.
    /// </summary>
    private static SceneObject? CopyOfUsed(Markup use)
    {
        use.Required("template");
        return use.Value<Template?>("template", null) is { } used ? TreeCopier.Copy(used.Root) : null;
    }

    private void Describe(SceneObject target, Markup element, params string?[] except)
    {
        // The rectangle must exist before the loop, because pos fills AnchoredPosition only if
        // there is one. With pos "10 20" followed by size "5 5", it would otherwise appear too
        // late for pos.
        if (rectFields.Any(name => element[name] is not null))
            _ = target.Rect;
        foreach (var field in element.Fields.Where(field => !except.Contains(field.Name)))
            RecordReader.Attempt(element, field.Name, () => SetOwnField(target, field.Name, field.Value));
        // Children act in file order: a set or remove finds what a used template brought or what
        // stands above it, not an object further down.
        foreach (var child in element.Children)
        {
            if (child.Name is "object" or "use")
                Build(child, target);
            else if (child.Name is "set" or "remove")
                Change(target, child);
            else
                AddComponent(target, child);
        }
    }

    private static void SetOwnField(SceneObject target, string name, string text)
    {
        switch (name)
        {
            case "name": target.Name = text; break;
            case "tag": target.Tag = text; break;
            case "layer": target.Layer = Layers.Need(text); break;
            case "active": target.Active = Values.Read<bool>(text); break;
            case "angle": target.LocalAngle = Values.Read<float>(text); break;
            case "scale": target.LocalScale = Values.Words(text) is [_] ? new(Values.Read<float>(text)) : Values.Read<Vector2>(text); break;
            case "anchors": target.Rect.Anchors = Values.Read<Anchors>(text); break;
            case "pivot": target.Rect.Pivot = Values.Read<Vector2>(text); break;
            case "size": target.Rect.SizeDelta = Values.Read<Vector2>(text); break;
            case "pos":
                var place = target.LocalPosition = Values.Read<Vector3>(text);
                target.RectIfAny?.AnchoredPosition = place.XY;
                break;
            default:
                throw new FormatException("an object has name, tag, layer, active, pos, angle, scale, anchors, pivot and size");
        }
    }

    private void AddComponent(SceneObject owner, Markup element)
    {
        if (ContentTypes.Find(element.Name, typeof(Component), out var whyNot) is not { } type)
        {
            element.Report("", whyNot);
            return;
        }
        // An object may already have its rectangle, so that one is taken instead of adding a
        // second.
        var component = type == typeof(Rect) ? owner.Rect : owner.Add((Component)Activator.CreateInstance(type)!);
        // Its children must find the rectangle when they are placed.
        if (component is IUiElement)
            _ = owner.Rect;
        Describe(component, element);
    }

    private void Describe(Component component, Markup element) => fieldsToRead.Add(() =>
    {
        // The names listed here are not fields of the component. Binds follow its fields, at a
        // time when the components of the whole tree exist and can be targets.
        new RecordReader(component.Object).Read(component, element, element.Name == "set" ? ["bind", "path"] : ["bind"]);
        foreach (var bind in element.Children.Where(child => child.Name == "bind"))
            Bind(component, bind);
    });

    private void Change(SceneObject below, Markup change)
    {
        if (change.Required("path") is not { } path)
            return;
        switch (ObjectPaths.Find(below, path), change.Name)
        {
            case (SceneObject target, "set"):
                Describe(target, change, "path");
                break;
            case (Component target, "set"):
                Describe(target, change);
                break;
            // An object cannot be removed by an element of its own; such a path falls to the
            // default and is reported.
            case (SceneObject target, _) when target != below:
                target.DestroyNow();
                break;
            case (Component target, _):
                target.MarkRemoved();
                target.Object.FinishRemoval(target);
                break;
            default:
                change.Report("path", $"there is nothing at \"{path}\" below {below.Name}");
                break;
        }
    }

    /// <summary>
    /// Appends to the calls the signal already has, such as those copied from a used template. A
    /// mistake is reported and leaves the signal as it was.
    /// </summary>
    private static void Bind(Component source, Markup bind)
    {
        bind.AllowOnly("event", "call", "arg");
        if (bind.Required("event") is not { } name || bind.Required("call") is not { } call)
            return;
        if (DataMember.Find(source.GetType(), name)?.Get(source) is not SignalBase signal)
        {
            bind.Report("event", $"{source.GetType().Name} has no signal \"{name}\"");
            return;
        }
        // The last dot parts the method from the component: "Panel/Window.Close" gives
        // "Panel/Window" and "Close". Without a dot the index is -1, and the check below stops
        // before call[..dot] would throw.
        var dot = call.LastIndexOf('.');
        var (method, argument) = (call[(dot + 1)..], bind["arg"] ?? "");
        if (dot < 0 || ObjectPaths.FindComponent(source.Object, call[..dot]) is not { } target)
            bind.Report("call", $"expected \"path/Component.Method\"; there is no component at \"{call}\"");
        else if (BoundCall.Find(target, method, argument) is not { } bound)
            bind.Report("call", $"{target.GetType().Name} has no public method {method}({argument})");
        else
            signal.Bound = [.. signal.Bound, bound];
    }
}
