namespace Duskwharf;

/// <summary>A companion that floats after a node, or to a place that it is to repair.</summary>
public sealed class Robot : Component
{
    public SceneObject? _FollowTarget;

    private Vector2? repairAt;

    public void SetFollowPosition(SceneObject node) => (_FollowTarget, Object.Position) = (node, node.Position);

    public void SetOriginPosition(Vector2 point) => Object.Position = new(point, 0);

    public void Repair(Vector2 point) => repairAt = point;

    public void FinishRepair() => repairAt = null;

    protected override void OnPhysicsStep()
    {
        if ((repairAt ?? _FollowTarget?.Position.XY) is { } goal)
            SetOriginPosition(Mathx.Lerp(Object.Position.XY, goal, Clock.PhysicsStep));
    }
}
