namespace Duskwharf;

/// <summary>Uses objects of a template again. One that is inactive counts as free.</summary>
public sealed class SceneObjectPool : PlainSingleton<SceneObjectPool>
{
    private readonly Dictionary<int, List<SceneObject>> SceneObjectPoolList = [];
    private int StaggerIndex;

    /// <summary>An object that is used again keeps its own depth.</summary>
    /// <param name="stagger">A new object lies one unit deeper than the one before it.</param>
    public SceneObject? GetObject(Template? template, Vector3 position, float angle = 0, bool stagger = false)
    {
        if (template is null)
            return null;
        DropDestroyed();
        if (!SceneObjectPoolList.TryGetValue(template.Id, out var made))
            SceneObjectPoolList[template.Id] = made = [];
        if (made.FindLast(static pooled => !pooled.Active) is { } free)
        {
            (free.Position, free.Angle, free.Active) = (free.Position.WithXY(position.XY), angle, true);
            return free;
        }
        made.Add(Templates.Make(template, stagger ? position with { Z = StaggerIndex++ } : position, angle));
        return made[^1];
    }

    public void ReleaseObject(SceneObject released) => released.Active = false;

    public void ReleaseAll()
    {
        DropDestroyed();
        foreach (var made in SceneObjectPoolList.Values)
            made.ForEach(ReleaseObject);
    }

    // Of every template, since one may never be asked for again, and would keep the scene that it was used in.
    private void DropDestroyed()
    {
        foreach (var made in SceneObjectPoolList.Values)
            made.RemoveAll(static pooled => !pooled.Exists);
    }
}
