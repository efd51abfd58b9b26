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

    /// <summary>Gives false where it could not go from here in one move.</summary>
    public bool TryMoveTo(Vector2 place)
    {
        const float HalfOfAHole = 0.4f;
        ReadOnlySpan<Direction> ways = [Direction.Left, Direction.Right, Direction.Up, Direction.Down];
        foreach (var way in ways)
        {
            if (CurFittedPoint.GetTargetPointByDirection(way) is not { } target || Vector2.Distance(target.Object.Position.XY, place) > HalfOfAHole)
                continue;
            TryMove(way);
            return true;
        }
        return false;
    }

    private void TryMove(Direction direction)
    {
        if (CurFittedPoint.GetTargetPointByDirection(direction) is { } target)
            Run(Translate(target));
        else
            Object.Need<Animator>().PlayFromStart(direction is Direction.Left or Direction.Right ? "Wrong2" : "Wrong");
    }

    private IEnumerator Translate(RotateUnlockTransferPoint target)
    {
        GameController!.IsLoseControl = true;
        (OutterObject.Active, InnerObject.Active) = (false, true);
        var goal = target.Object.Position.XY;
        while (Vector2.Distance(Object.Position.XY, goal) is var left && left > MoveSpeed * Clock.Step)
        {
            Object.Position += new Vector3((goal - Object.Position.XY) / left * MoveSpeed * Clock.Step, 0);
            yield return null;
        }
        CurFittedPoint = target;
        Object.SetParent(target.Object, keepWorld: true);
        Object.LocalPosition = Vector3.Zero;
        Object.Angle = 0;
        (OutterObject.Active, InnerObject.Active) = (true, false);
        if (!target.IsTerminalPoint)
        {
            GameController.IsLoseControl = false;
            yield break;
        }
        GameController.OnUnlocked();
        Object.Active = false;
    }
}
