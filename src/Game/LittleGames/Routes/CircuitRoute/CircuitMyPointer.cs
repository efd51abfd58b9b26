namespace Duskwharf;

/// <summary>The spark. It runs on by itself until it comes to the next point.</summary>
public sealed class CircuitMyPointer : Component
{
    private const float StepSeconds = 0.05f, StepLength = 0.3f, Near = 0.1f;

    private WayInfo? CurWayInfo;
    private Direction? CurDir, asked;
    private float CurDT;

    // It is at a point, and so can turn.
    private bool IsJoin;

    /// <summary>Called when it comes to an end.</summary>
    [NotData]
    public Action? JoinEndBoxCallback { get; set; }

    public bool IsMoving => CurDir is not null;

    public LineRenderer Trail => field ??= Object.Need<LineRenderer>();

    public void SetColor(Color color) => Trail.Material.SetColor(Shader.TintColor, color);

    /// <summary>Called in every frame in which the puzzle has control, with the way on which it is to go from its point.</summary>
    public void Steer(Direction? step)
    {
        if (CurWayInfo is null)
            return;
        if (IsJoin && !IsMoving)
            Turn(step);
        if ((CurDT += Clock.Step) <= StepSeconds || CurDir is not { } direction)
            return;
        CurDT = 0;
        MoveTo(Object.Position.XY + direction.ToVector() * StepLength);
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

    // Whoever holds on against a wall hears of it once.
    private void Turn(Direction? step)
    {
        if (step is { } way && CurWayInfo!.Opens(way))
            CurDir = way;
        else if (step is not null && step != asked)
            PuzzleSounds.Wrong();
        asked = step;
    }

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
