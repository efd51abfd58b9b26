namespace Duskwharf;

public static class Utility
{
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? child, bool keepWorldPosition)
    {
        if (Is.Alive(parent) && Is.Alive(child))
            child.SetParent(parent, keepWorldPosition);
        return child;
    }

    /// <summary>Destroys the children, the last first.</summary>
    public static void ClearChild(SceneObject? parent)
    {
        foreach (var child in Enumerable.Reverse(parent?.Children ?? []))
            child.Destroy();
    }

    public static void Destroy(IMortal? thing)
    {
        (thing as SceneObject)?.Destroy();
        if (thing is Component component)
            component.Object.Remove(component);
    }

    /// <summary>Makes an object with one component that outlasts scene changes.</summary>
    public static T Kept<T>(string name)
        where T : Component, new()
    {
        var holder = new SceneObject(name);
        holder.KeepAcrossScenes();
        return holder.Add<T>();
    }

    /// <summary>Makes a template below a parent, under its own name. A missing one is logged and gives none.</summary>
    public static SceneObject? MakeView(string path, SceneObject parent)
    {
        if (Resources.Load<Template>(path) is not { } template)
        {
            Log.Error($"The template \"{path}\" is missing.");
            return null;
        }
        var view = Templates.Make(template, parent);
        view.Name = template.Name;
        return view;
    }

    public static bool CompareFlags(int status, int flag) => (status & flag) == flag;

    public static int AddFlags(int status, int flag) => status | flag;

    public static int DeleteFlags(int status, int flag) => status & ~flag;

    public static void AddButtonListener(SceneObject owner, Action action)
    {
        if (owner.Get<Button>() is { } button)
            button.Clicked.Add(action);
        else
            Debugger.LogError("not found btn!");
    }

    public static SceneObject? FindSceneObject(string path, bool hide)
    {
        var found = Scene.Find(path);
        if (found is null)
            Debugger.LogError("not found go!");
        else if (hide)
            found.Active = false;
        return found;
    }

    /// <summary>Counts a label from one number to another.</summary>
    public static IEnumerator RollingIntLabel(Text label, int start, int end, float duration)
    {
        label.Content = $"{start}";
        yield return null;
        for (var elapsed = 0f; elapsed < duration;)
        {
            elapsed += Clock.Step;
            label.Content = $"{(int)Mathx.Lerp(start, end, elapsed / duration)}";
            yield return null;
        }
        label.Content = $"{end}";
    }

    /// <summary>True while a finger or the left button is down on a UI element.</summary>
    public static bool IsPointerOverUI() => Mouse.Held(0) && Pointers.OverUi();

    /// <summary>An index, each as likely as its weight makes it.</summary>
    public static int RandomByProbability(IReadOnlyList<float> weights)
    {
        var (sum, drawn, reached) = (weights.Sum(), Rng.Float(0, 1) * 100, 0f);
        for (var i = 0; i < weights.Count; i++)
        {
            reached += 100 / sum * weights[i];
            if (i == 0 ? drawn < reached : drawn <= reached)
                return i;
        }
        Debugger.LogWarning("竟然真出现了第三种情况");
        return 0;
    }

    /// <summary>What the camera sees, without UI, at the size of the rectangle. The caller frees the texture.</summary>
    public static Texture CaptureCamera(Camera camera, Bounds rect)
    {
        var (before, target) = (camera.Target, new RenderTarget((int)rect.Width, (int)rect.Height));
        camera.Target = target;
        camera.Render();
        camera.Target = before;
        var picture = target.ToTexture();
        target.Free();
        return picture;
    }
}

public static class ObjectHelp
{
    /// <summary>"/A/B/C" from the top, or "C" from B.</summary>
    public static string GetSceneObjectPath(SceneObject target, SceneObject? from = null) =>
        from is null ? "/" + target.Path : target.IsBelow(from) ? target.Path[(from.Path.Length + 1)..] : target.Path;
}
