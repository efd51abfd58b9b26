namespace Engine2D;

/// <summary>Makes objects. All <c>OnCreate</c> hooks of a tree run, then all <c>OnActivate</c>, before a call returns.</summary>
public static class Templates
{
    /// <summary>Keeps the template's local placement.</summary>
    public static SceneObject Make(Template template, SceneObject? parent = null) => Clone(template.Root, parent);

    /// <summary>Places the copy in the world.</summary>
    public static SceneObject Make(Template template, Vector3 position, float angle, SceneObject? parent = null)
    {
        var copy = CopyBelow(template.Root, parent);
        (copy.Position, copy.Angle) = (position, angle);
        copy.Enter(parent);
        return copy;
    }

    /// <summary>Copies a live object with its data. Private state and handlers added by code are not copied.</summary>
    public static SceneObject Clone(SceneObject original, SceneObject? parent = null)
    {
        var copy = CopyBelow(original, parent);
        copy.Enter(parent);
        return copy;
    }

    /// <summary>Opens every file of the content and gives all mistakes.</summary>
    public static IReadOnlyList<ContentProblem> CheckAll() => ContentCheck.Run();

    private static SceneObject CopyBelow(SceneObject original, SceneObject? parent)
    {
        var copy = TreeCopier.Copy(original);
        copy.Name += "(Clone)";
        copy.Link(parent);
        return copy;
    }
}
