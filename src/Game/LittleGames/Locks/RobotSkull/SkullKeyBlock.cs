namespace Duskwharf;

/// <summary>The key on the rails. It runs a whole way without a stop, along one axis after the other.</summary>
public sealed class SkullKeyBlock : Component
{
    /// <summary>Units a second.</summary>
    public float MoveSpeed = 3;

    /// <summary>Where it stands.</summary>
    public required SkullLinePoint CurLocationPoint;

    public AudioSource? AudioMove;

    private const float TunnelSeconds = 0.5f;

    private readonly Slot moving = new();

    [NotData]
    public RobotSkullLineStage? BelongStage { get; set; }

    /// <summary>It stays where no way leads.</summary>
    /// <param name="goal">Where it is to run on to. Without one it runs to the next stop.</param>
    public void TryMove(NavigationDirection direction, SkullLinePoint? goal = null)
    {
        if (moving.Running)
            return;
        if (CurLocationPoint.WayTo(direction) is { NavTerminalPoint: not null })
            moving.Routine = Routines.Run(RunOn(direction, goal), this);
        else
            PuzzleSounds.Wrong();
    }

    /// <summary>To a place on its way, if one direction leads there.</summary>
    public void TryMoveTo(SceneObject place)
    {
        var way = StraightRun.Find(way => CurLocationPoint.StopBehind(place, way) is not null);
        TryMove(way, CurLocationPoint.StopBehind(place, way));
    }

    private IEnumerator RunOn(NavigationDirection direction, SkullLinePoint? goal)
    {
        do
        {
            var way = CurLocationPoint.WayTo(direction)!;
            yield return InvokeNavigation(way.MovePaths, way.NavTerminalPoint!);
        }
        while (goal is not null && CurLocationPoint != goal);
    }

    private IEnumerator InvokeNavigation(List<SkullLinePoint.NavPointInfo> way, SkullLinePoint end)
    {
        BelongStage!.GameManager.IsLoseControl = true;
        AudioMove?.Play();
        var isInTunnel = false;
        foreach (var point in way)
        {
            if (isInTunnel)
            {
                Object.Position = point.PointTransform.Position;
                Object.Active = true;
                isInTunnel = point.IsHideWhenTouch;
                continue;
            }
            yield return Travel(point);
            if (!point.IsHideWhenTouch)
                continue;
            Object.Active = false;
            isInTunnel = true;
            yield return Wait.Seconds(TunnelSeconds);
        }
        CurLocationPoint = end;
        if (end.IsTerminalPoint)
            BelongStage.OnTerminalReached();
        else
            BelongStage.GameManager.IsLoseControl = false;
    }

    private IEnumerator Travel(SkullLinePoint.NavPointInfo point)
    {
        var (start, goal) = (Object.Position, point.PointTransform.Position);
        var target = point.MoveDirection == SkullLinePoint.Direction.Horizontal ? start with { X = goal.X } : start with { Y = goal.Y };
        while (Object.Position != target)
        {
            Object.Position = Mathx.MoveTowards(Object.Position, target, MoveSpeed * Clock.Step);
            yield return null;
        }
    }
}
