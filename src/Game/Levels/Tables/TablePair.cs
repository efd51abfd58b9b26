namespace Duskwharf.LevelEdit;

/// <summary>Two things that belong together, wherever on the table one is put down beside the other.</summary>
public sealed class TablePair : TableTrigger
{
    public required TableObject OtherObject;

    /// <summary>What they are from then on. It lies where they have met.</summary>
    public required SceneObject Together;

    public override void PutDown(TableObject thing)
    {
        var (one, other) = (TargetObject.Object.Position, OtherObject.Object.Position);
        if (!TriggerActive || (thing != TargetObject && thing != OtherObject) || Vector2.Distance(one.XY, other.XY) >= EffectiveDistance)
            return;
        Together.Position = (one + other) / 2;
        PushEvent();
    }
}
