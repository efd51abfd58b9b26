namespace Duskwharf;

/// <summary>The spark. It runs on by itself until it comes to the next point.</summary>
public sealed class CircuitMyPointer : Component
{
    private const float StepSeconds = 0.05f, StepLength = 0.3f, Near = 0.1f;

    private WayInfo? CurWayInfo;
    private Direction? CurDir;
    private float CurDT;

    // It is at a point, and so can turn.
    private bool IsJoin;

    /// <summary>Called when it comes to an end.</summary>
    [NotData]
    public Action? JoinEndBoxCallback { get; set; }

    public bool IsMoving => CurDir is not null;

    public LineRenderer Trail => field ??= Object.Need<LineRenderer>();

    public void SetColor(Color color) => Trail.Material.SetColor(Shader.TintColor, color);

    /// <summary>Called in every frame in which the puzzle has control, with the way that is held.</summary>
    public void Steer(Vector2 held)
    {
        if (CurWayInfo is null || (CurDT += Clock.Step) <= StepSeconds)
            return;
        CurDT = 0;
        if (IsJoin && held != Vector2.Zero && Larger(held) is var way && CurWayInfo.Opens(way))
            CurDir = way;
        if (CurDir is not { } direction)
            return;
        var (x, y) = AccessBoxPosition.Step(direction);
        MoveTo(Object.Position.XY + new Vector2(x, -y) * StepLength);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        CurWayInfo = contact.OtherObject.Get<WayInfo>();
        (IsJoin, CurDir) = (true, null);
        if (CurWayInfo is null)
            return;
        MoveTo(CurWayInfo.Object.Position.XY);
        if (!CurWayInfo.IsEnd)
        {
            PuzzleSounds.Focus();
            return;
        }
        JoinEndBoxCallback?.Invoke();
        CurWayInfo = null;
    }

    protected override void OnAreaExit(Contact contact) => IsJoin = false;

    private static Direction Larger(Vector2 way) =>
        Math.Abs(way.X) > Math.Abs(way.Y) ? way.X > 0 ? Direction.Right : Direction.Left : way.Y > 0 ? Direction.Up : Direction.Down;

    // Where it has been before, the loop that it made since then is cut off.
    private void MoveTo(Vector2 place)
    {
        Object.Position = new(place, Object.Position.Z);
        var before = Trail.Points.FindLastIndex(point => Vector2.Distance(point, place) < Near);
        if (before >= 0)
            Trail.Points.RemoveRange(before, Trail.Points.Count - before);
        Trail.Points.Add(place);
    }
}
