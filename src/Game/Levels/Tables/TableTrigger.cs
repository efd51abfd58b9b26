namespace Duskwharf.LevelEdit;

/// <summary>The place on a table where one thing belongs. It pushes its events when that is put down there, and nothing else lies on it.</summary>
public class TableTrigger : LevelEventTrigger
{
    public required TableObject TargetObject;

    /// <summary>How near is near enough.</summary>
    public float EffectiveDistance;

    private readonly List<TableObject> CoverObjects = [];

    private TableRoot ParentTableRoot => field ??= Object.GetAbove<TableRoot>() ?? throw new InvalidOperationException($"{Object.Path} lies on no table.");

    public virtual void PutDown(TableObject thing)
    {
        if (!TriggerActive || thing != TargetObject || CoverObjects.Exists(other => other != thing)
            || Vector2.Distance(thing.Object.Position.XY, Object.Position.XY) >= EffectiveDistance)
            return;
        thing.Object.Position = Object.Position;
        PushEvent();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ParentTableRoot.AddTrigger(this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        ParentTableRoot.RemoveTrigger(this);
        CoverObjects.Clear();
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (TableObject.Of(contact) is { } thing && !CoverObjects.Contains(thing))
            CoverObjects.Add(thing);
    }

    protected override void OnAreaExit(Contact contact) => CoverObjects.Remove(TableObject.Of(contact)!);
}
