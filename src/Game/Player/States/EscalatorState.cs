/*
 * Carries her along a slope from one end to the other. EscalatorInfo must be set before entry;
 * Begin prepares her body, Lead moves her one physics step at a time, and End restores the body
 * and drops the order, however the ride ended.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Up or down a slope, which only a ray finds: off the ride she walks past it.</summary>
public sealed class EscalatorState : LedState
{
    private const float Probe = 0.1f;

    public static EscalatorState Instance => Shared<EscalatorState>();

    public Stairs.StairInfo EscalatorInfo { get; set; } = null!;

    protected override void Begin()
    {
        var stairs = EscalatorInfo;
        Owner.ReverseBodyShape();
        Owner.BodyInst.Velocity = Vector2.Zero;
        TurnCorner(Role.CornerType.Escalator, new(stairs.Begin.Position.X, Owner.GetPosition().Y));
        if (stairs.Begin.Position.Y < stairs.End.Position.Y && stairs.StairsNode is { } node)
            Owner.Root.Position = Owner.GetPosition() with { Z = node.Position.Z };
    }

    protected override IEnumerator Lead()
    {
        var (begin, end) = (EscalatorInfo.Begin.Position.X, EscalatorInfo.End.Position.X);
        yield return Owner.WalkTo(begin);
        Push(EscalatorInfo.BeginEvent);
        // The sign makes one test serve both ways: from 2 to 5 way is 1 and she goes on while 5 -
        // x > 0; from 5 to 2 it is -1 and she goes on while x > 2.
        for (var way = Math.Sign(end - begin); (end - Owner.GetPosition().X) * way > 0;)
        {
            yield return Wait.PhysicsStep;
            // Starts 0.1 above her position and reaches 0.2 down, so it finds a slope up to 0.1
            // above or below her.
            if (Physics.Ray(Owner.GetPosition().XY + new Vector2(0, Probe), -Vector2.UnitY, 2 * Probe, Def.Mask.Escalator) is { } slope)
            {
                Owner.Root.Position = new(slope.Point, 0);
                // The normal turned a quarter clockwise points right along the slope: (-0.6, 0.8)
                // gives (0.8, 0.6), uphill to the right. For a ride to the left, way reverses it.
                Owner.ForceMove(new Vector3(slope.Normal.Y, -slope.Normal.X, 0) * way);
            }
            else
            {
                Owner.Move(way * Vector3.UnitX, null, stopAtObstacles: true);
            }
        }
    }

    protected override void End()
    {
        // Not her own place: she has yet to settle on that floor.
        TurnCorner(Role.CornerType.Escalator, EscalatorInfo.End.Position.XY);
        Owner.ReverseBodyShape();
        Push(EscalatorInfo.EndEvent);
        EscalatorInfo = null!;
    }
}
