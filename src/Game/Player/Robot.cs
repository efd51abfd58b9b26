namespace Duskwharf;

/// <summary>
/// A companion that comes after a node, or goes to a place that it is to repair. With none to follow it joins the player.
/// Its animator has the states "Move" and "Idle".
/// </summary>
public sealed class Robot : Component
{
    private const float SlowestGait = 0.2f;

    public SceneObject? _FollowTarget;

    private Animator? _RobotAnimPlayer;
    private Vector2? repairAt;

    public void SetFollowPosition(SceneObject node) => (_FollowTarget, Object.Position) = (node, node.Position);

    public void SetOriginPosition(Vector2 point) => Object.Position = new(point, 0);

    public void Repair(Vector2 point) => repairAt = point;

    public void FinishRepair() => repairAt = null;

    protected override void OnCreate() => _RobotAnimPlayer = Object.Get<Animator>();

    // A frame later, when the player has been placed.
    protected override void OnStartup()
    {
        if (_FollowTarget is null)
            Later(0, () => RoleManager.Instance?.GetRole()?.TakeAlong(this));
    }

    protected override void OnPhysicsStep()
    {
        if ((repairAt ?? (Is.Alive(_FollowTarget) ? _FollowTarget.Position.XY : null)) is not { } goal)
            return;

        // It covers the whole way in about a second, so this is also its speed.
        var way = goal.X - Object.Position.X;
        SetOriginPosition(Mathx.Lerp(Object.Position.XY, goal, Clock.PhysicsStep));
        var moves = Math.Abs(way) > SlowestGait;
        _RobotAnimPlayer?.Play(moves ? "Move" : "Idle");
        if (moves)
            Object.LocalScale = new(Math.Sign(way), 1);
    }
}
