namespace Duskwharf.LevelEdit;

/// <summary>A place to walk to, and to rest at.</summary>
public class WalkingPoint
{
    /// <summary>In the world.</summary>
    public Vector2 Position;

    /// <summary>The rest is drawn from this range of seconds.</summary>
    public float MinStopTime, MaxStopTime;

    /// <summary>On the way there, in units a physics step.</summary>
    public float Speed;
}

/// <summary>A figure that walks between points, and is nobody to talk to. Its animator has the states "Move" and "Idle".</summary>
public abstract class PointWalker : Component
{
    public Animator? _AnimPlayer;

    private readonly Timer StopTimer = new();

    private Courtesy Courtesy => field ??= new(Object.GetBelow<OperationTip>(inactiveToo: true));

    protected void StandAt(WalkingPoint point) => Object.Position = new(point.Position, 0);

    /// <summary>Takes a step, unless it is there already.</summary>
    protected bool HasReached(WalkingPoint point)
    {
        if (Object.Position.XY == point.Position)
            return true;
        Object.Position = new(Mathx.MoveTowards(Object.Position.XY, point.Position, point.Speed), 0);
        _AnimPlayer?.Play("Move");
        return false;
    }

    /// <summary>True once, when the rest is over.</summary>
    protected bool HasRested(WalkingPoint point)
    {
        if (StopTimer.TimeOver())
            return true;
        if (StopTimer.IsEnable())
            _AnimPlayer?.Play("Idle");
        else
            StopTimer.Startup(Rng.Float(point.MinStopTime, point.MaxStopTime));
        return false;
    }

    protected bool StopsForHer()
    {
        if (!Courtesy.IsDue || RoleManager.Instance?.GetRole() is not { } role)
            return false;
        _AnimPlayer?.Play("Idle");
        TurnTo(role.GetPosition().X);
        return true;
    }

    // The figure only: what is written over it stays readable.
    protected void TurnTo(float x)
    {
        var figure = _AnimPlayer?.Object ?? Object;
        figure.LocalScale = figure.LocalScale with { X = Math.Abs(figure.LocalScale.X) * (Object.Position.X > x ? -1 : 1) };
    }
}

/// <summary>Walks once along its points, and stays at the last.</summary>
public sealed class NPCAutoMove : PointWalker
{
    public List<AutoMoveInfo> AutoMoveList = [];

    private int reached;

    protected override void OnStartup()
    {
        if (AutoMoveList is [var first, ..])
            StandAt(first);
    }

    protected override void OnPhysicsStep()
    {
        if (AutoMoveList.ElementAtOrDefault(reached) is not { } point || !HasReached(point) || !HasRested(point))
            return;
        if (AutoMoveList.ElementAtOrDefault(++reached) is { } next)
            TurnTo(next.Position.X);
        else
            _AnimPlayer?.Play("Idle");
    }

    public sealed class AutoMoveInfo : WalkingPoint;
}

/// <summary>Walks for ever from one chosen point to another.</summary>
public sealed class NPCHangout : PointWalker
{
    public List<HangoutInfo> HangoutList = [];

    /// <summary>The point where it is or to which it walks, and those that follow up to its destination.</summary>
    private readonly Queue<int> NextIndex = [];

    protected override void OnStartup()
    {
        if (HangoutList is [])
            return;
        NextIndex.Enqueue(ChoicePoint());
        StandAt(HangoutList[NextIndex.Peek()]);
    }

    protected override void OnPhysicsStep()
    {
        if (!NextIndex.TryPeek(out var index) || StopsForHer() || !HasReached(HangoutList[index]))
            return;
        if (NextIndex.Count > 1)
        {
            NextIndex.Dequeue();
        }
        else if (HasRested(HangoutList[index]))
        {
            AddNewPoint();
            TurnTo(HangoutList[NextIndex.Peek()].Position.X);
        }
    }

    /// <summary>Any point; from one that can be no destination it looks on, forwards or backwards.</summary>
    private int ChoicePoint()
    {
        var (count, drawn) = (HangoutList.Count, Rng.Int(0, HangoutList.Count));
        if (!HangoutList[drawn].CantBeDestination)
            return drawn;
        var step = Rng.Float(0, 1) > 0.5f ? 1 : count - 1;
        return Enumerable.Range(0, count).Select(i => (drawn + i * step) % count).FirstOrDefault(i => !HangoutList[i].CantBeDestination, drawn);
    }

    // Chosen again, the place where it stands stays first, and it rests there once more.
    private void AddNewPoint()
    {
        var (from, to) = (NextIndex.Peek(), ChoicePoint());
        if (from == to)
            return;
        var step = Math.Sign(to - from);
        for (var i = from + step; i != to; i += step)
        {
            if (HangoutList[i].IsKey)
                NextIndex.Enqueue(i);
        }
        NextIndex.Enqueue(to);
        NextIndex.Dequeue();
    }

    public sealed class HangoutInfo : WalkingPoint
    {
        /// <summary>It is walked through on the way between points before and behind it in the list.</summary>
        public bool IsKey;

        public bool CantBeDestination;
    }
}
