using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>From a jump point, by physics alone. An order that comes during the jump is the next one.</summary>
public sealed class Jump : LedState
{
    private const float ReadySeconds = 0.2f, LandingSeconds = 0.3f;

    private readonly WeakReference<List<SceneObject>?> walls = new(null);
    private bool JumpInfoRefreshed;

    public static Jump Instance => Shared<Jump>();

    public JumpPoint.JumpPointInfo JumpPointInfo { get; set; } = null!;

    /// <summary>What keeps her on the box that she has climbed last. The list is that box's own, and goes with it.</summary>
    public List<SceneObject> ClimbShowTip
    {
        get => walls.TryGetTarget(out var them) ? them : [];
        set => walls.SetTarget(value);
    }

    private float Rise => Owner.BodyInst.Velocity.Y;

    public void RespondOrder(OperationInfo? order)
    {
        if (order is JumpPoint.JumpPointInfo next)
            (JumpPointInfo, JumpInfoRefreshed) = (next, true);
    }

    public void LowerWalls() => ClimbShowTip.FindAll(Is.Alive).ForEach(static wall => wall.Active = false);

    protected override void Begin()
    {
        LowerWalls();
        Listen(GameEvent.Player.RespondOrder, RespondOrder);
    }

    protected override IEnumerator Lead()
    {
        do
        {
            JumpInfoRefreshed = false;
            var force = new Vector3(JumpPointInfo.JumpForce, 0);
            yield return Owner.WalkTo(JumpPointInfo.StartPoint.Position.X, stopAtObstacles: false);
            Owner.FowardByDir(force);
            Owner.PlayAnimation(Def.Animation.Player.Jump);
            yield return Wait.Seconds(ReadySeconds);

            Owner.LeaveBox();
            Owner.SetRigidbodyVolocity(force);
            Owner.PlayAnimation(Def.Animation.Player.Jump_Up);

            // Not "below 0": a ledge that catches her at the top of the arc would leave her in the air for ever.
            yield return Wait.Until(() => Rise <= 0);
            Owner.PlayAnimation(Def.Animation.Player.Jump_Down);
            yield return Wait.PhysicsStep;
            yield return Wait.Until(() => Rise >= 0);

            Owner.BodyInst.Velocity = Vector2.Zero;
            Owner.PlayAnimation(Def.Animation.Player.JumpLand);
            yield return Wait.Seconds(LandingSeconds);
        }
        while (JumpInfoRefreshed);
    }

    protected override void End() => JumpPointInfo = null!;

    protected override void ChangeScene()
    {
        Owner.BodyInst.Sleep();
        base.ChangeScene();
    }
}
