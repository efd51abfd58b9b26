/*
 * Moves the pin along the tracks, by one step in a direction or along a path to a clicked place.
 * Both ways ask the points which neighbours lie straight ahead at this moment, so the answer
 * changes as the rings turn, and both end in Translate. That coroutine takes control from the
 * player, carries the pin from point to point, and either gives control back or reports the way
 * out to GameController, which must be set before the first move.
 */
namespace Duskwharf;

/// <summary>The pin. It moves from one point of the tracks to the next that lies straight ahead.</summary>
[NeedsStates("", "Wrong", "Wrong2")]
public sealed class LockCylinder : Component
{
    /// <summary>Units a second.</summary>
    public float MoveSpeed = 2.5f;

    /// <summary>Where it rests.</summary>
    public required RotateUnlockTransferPoint CurFittedPoint;

    /// <summary>Its looks at rest and while it moves.</summary>
    public required SceneObject OutterObject, InnerObject;

    [NotData]
    public RotateUnlockGame? GameController { get; set; }

    public void TryLeftMove() => TryMove(Direction.Left);

    public void TryRightMove() => TryMove(Direction.Right);

    public void TryUpMove() => TryMove(Direction.Up);

    public void TryDownMove() => TryMove(Direction.Down);

    /// <summary>Hole by hole. Gives false where it cannot go from here.</summary>
    public bool TryMoveTo(Vector2 place)
    {
        // Breadth first from the resting point, so the path found has the fewest steps. The
        // resting point itself never counts as a goal, so a click on it gives false.
        const float HalfOfAHole = 0.4f;
        ReadOnlySpan<Direction> ways = [Direction.Left, Direction.Right, Direction.Up, Direction.Down];
        var (before, next) = (new Dictionary<RotateUnlockTransferPoint, RotateUnlockTransferPoint>(), new Queue<RotateUnlockTransferPoint>([CurFittedPoint]));
        while (next.TryDequeue(out var point))
        {
            if (point != CurFittedPoint && Vector2.Distance(point.Object.Position.XY, place) < HalfOfAHole)
            {
                var path = new Stack<RotateUnlockTransferPoint>([point]);
                // Walks back from the goal to the first step. A stack is read from its top, so the
                // path comes out in the order of travel.
                while (before[path.Peek()] is var from && from != CurFittedPoint)
                    path.Push(from);
                RunNow(Translate([.. path]));
                return true;
            }
            foreach (var way in ways)
            {
                // TryAdd fails for a point already reached, which keeps loops in the tracks from
                // running for ever.
                if (point.GetTargetPointByDirection(way) is { } target && target != CurFittedPoint && before.TryAdd(target, point))
                    next.Enqueue(target);
            }
        }
        return false;
    }

    private void TryMove(Direction direction)
    {
        if (CurFittedPoint.GetTargetPointByDirection(direction) is { } target)
            RunNow(Translate(target));
        else
            Object.Need<Animator>().PlayFromStart(direction is Direction.Left or Direction.Right ? "Wrong2" : "Wrong");
    }

    private IEnumerator Translate(params RotateUnlockTransferPoint[] path)
    {
        GameController!.IsLoseControl = true;
        (OutterObject.Active, InnerObject.Active) = (false, true);
        foreach (var target in path)
        {
            var goal = target.Object.Position.XY;
            // Ends once a single frame's step would reach the goal: at 2.5 units a second and
            // frames of 0.02 seconds, within 0.05 units.
            while (Vector2.Distance(Object.Position.XY, goal) is var left && left > MoveSpeed * Clock.Step)
            {
                Object.Position += new Vector3((goal - Object.Position.XY) / left * MoveSpeed * Clock.Step, 0);
                yield return null;
            }
            CurFittedPoint = target;
        }
        // As a child of the point, the pin is carried along when that ring turns. Zeroing the
        // local position closes the gap the loop left.
        Object.SetParent(CurFittedPoint.Object, keepWorld: true);
        Object.LocalPosition = Vector3.Zero;
        Object.Angle = 0;
        (OutterObject.Active, InnerObject.Active) = (true, false);
        if (!CurFittedPoint.IsTerminalPoint)
        {
            GameController.IsLoseControl = false;
            yield break;
        }
        // Control stays taken here, since the puzzle is over.
        GameController.OnUnlocked();
        Object.Active = false;
    }
}
