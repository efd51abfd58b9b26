/*
 * Traces a ray through a board of turnable blocks and draws it as lines that grow piece by piece.
 * Begin builds the board, hooks up the axles and draws the first ray. A click on an axle locks
 * input, clears the old ray, turns the blocks and calls Check. There a RayTrace works out the
 * whole way at once, so the result is known before LineTask and LineTask2 have drawn it. A failed
 * turn unlocks input; a good one is solved with Arrive, which waits for both drawings.
 */
namespace Duskwharf;

/// <summary>
/// A ray comes in at one side of a board. Turned by fours, its blocks have to lead it out at two places. One block may have to
/// be found and put in first.
/// </summary>
[Needs("Root/BlockParent/Line01End", "Root/BlockParent/Line02End", "Root/AxleParent", "Root/Lines/Line", "Root/Focus")]
public sealed class RayRotateGame : ItemGateGame
{
    public LittleGameVirtualButton? ExitButton;

    /// <summary>Units a second with which the ray grows.</summary>
    public float LineSpeed = 200;

    public float RotateTime = 1;

    public AccessBoxPosition StartPos, EndPos1 = new(3, 3), EndPos2 = new(3, 3);
    public Direction StartDir = Direction.Right, EndDir1 = Direction.Down, EndDir2 = Direction.Down;

    /// <summary>
    /// RayTrace takes half an offset as the distance from a block's middle: 50 * 36.25 / 100 =
    /// 18.125 units. RoadOffset1 serves where the ray turns or splits, PointOffset where a Point
    /// stops it, RoadOffset2 where another block does.
    /// </summary>
    public float BlockSize = 100, PointOffset = 36.25f, RoadOffset1 = 36.25f, RoadOffset2 = 30.25f;

    private readonly List<SceneObject> LineList = [];
    private readonly Slot RotateTask = new(), LineTask = new(), LineTask2 = new();
    private TurningBoard<RayRotateBlock>? board;

    private TurningAxle? FocusAxle
    {
        get;
        set
        {
            // Entering and focusing an axle both lead here, so the sound must not play twice for
            // one axle.
            if (value == field)
                return;
            field = value;
            AudioManager.Instance?.PlaySound(AudioType.AccessBox2_Cursor);
            if (value is not null)
                Object.Need("Root/Focus").Position = value.Object.Position;
        }
    }

    /// <summary>
    /// Null means that the ray leaves the board on that side; RayTrace then compares the place with
    /// the two ends.
    /// </summary>
    public RayRotateBlock? GetConnectionBlock(RayRotateBlock block, Direction direction) => board![block.ABPos + AccessBoxPosition.Step(direction)];

    /// <summary>From a block's middle to that of its side.</summary>
    public Vector2 GetOffsetByDirection(Direction direction) => direction.ToVector() * BlockSize / 2;

    /// <summary>Draws the ray anew, and tells whether it reaches both ends.</summary>
    public bool Check()
    {
        var ray = new RayTrace(this, board![StartPos]!);
        LineTask.Routine = RunNow(DrawMain(ray));
        return ray is { IsAtEnd1: true, IsAtEnd2: true };
    }

    protected override void Begin()
    {
        ExitButton?.onClick += OnExitButtonDown;
        board = new(Object.Need("Root/BlockParent"));
        foreach (var axle in Object.Need("Root/AxleParent").AllBelow<TurningAxle>())
        {
            axle.OnEnter += OnAxleFocus;
            axle.OnFocus += OnAxleFocus;
            axle.OnClick += OnAxleClick;
            if (axle.ABPos == default)
                FocusAxle = axle;
        }
        Check();
    }

    private static IEnumerator Grow(SceneObject line, float length, float speed)
    {
        var width = 0f;
        while (width <= length)
        {
            width += speed * Clock.Step;
            line.Rect.Size = line.Rect.Size with { X = Math.Min(width, length) };
            yield return null;
        }
    }

    private void OnAxleFocus(TurningAxle axle)
    {
        // Rotate hides the frame after a turn, and the setter of FocusAxle does nothing for the
        // same axle, so it is shown here.
        Object.Need("Root/Focus").Active = true;
        FocusAxle = axle;
    }

    private void OnAxleClick(TurningAxle axle)
    {
        if (!TakesInput)
            return;
        SetLock(true);
        RotateTask.Routine = RunNow(Rotate(axle));
    }

    private IEnumerator Rotate(TurningAxle axle)
    {
        ClearLines();
        AudioManager.Instance?.PlaySound(AudioType.AccessBox2_Rotation);
        yield return board!.Turn(axle, RotateTime);
        if (!Check())
        {
            SetLock(false);
            Object.Need("Root/Focus").Active = false;
            yield break;
        }
        Solve(Arrive());
    }

    private IEnumerator Arrive()
    {
        // DrawMain starts the branch while it still runs itself, so there is no moment between the
        // two at which both slots are idle too early.
        while (LineTask.Running || LineTask2.Running)
            yield return null;
        Object.Need("Root/Focus").Active = false;
    }

    private void ClearLines()
    {
        // Both drawings stop before their lines are destroyed, or Grow would go on resizing a line
        // that is gone.
        LineTask.Stop();
        LineTask2.Stop();
        LineList.ForEach(line => line.Destroy());
        LineList.Clear();
        foreach (var end in (ReadOnlySpan<string>)["Line01End", "Line02End"])
        {
            if (End(end).IsIn("Line_Open") || End(end).IsIn("Line_OpenDef"))
                End(end).Play("LineClose");
        }
    }

    private Animator End(string name) => Object.Need<Animator>("Root/BlockParent/" + name);

    private IEnumerator DrawMain(RayTrace ray)
    {
        yield return Draw(ray.MainPoints, index =>
        {
            // Pieces count from 0. If the ray splits in the first block, the branch starts once
            // piece 0 is drawn.
            if (index == ray.StartSecondLineIndex)
                LineTask2.Routine = RunNow(DrawBranch(ray));
        });
        if (ray.IsAtEnd1)
            End("Line01End").Play("Line_Open");
    }

    private IEnumerator DrawBranch(RayTrace ray)
    {
        yield return Draw(ray.BranchPoints, null);
        if (ray.IsAtEnd2)
            End("Line02End").Play("Line_Open");
    }

    private IEnumerator Draw(List<Vector2> points, Action<int>? whenDrawn)
    {
        // Points go in pairs, from and to; a last one without a partner draws nothing.
        for (var i = 0; i + 1 < points.Count; i += 2)
        {
            var (from, way) = (points[i], points[i + 1] - points[i]);
            var line = Templates.Clone(Object.Need("Root/Lines/Line"), Object.Need("Root/Lines"));
            LineList.Add(line);
            (line.Active, line.LocalPosition, line.LocalAngle) = (true, new(from, 0), float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
            yield return Grow(line, way.Length(), LineSpeed);
            whenDrawn?.Invoke(i / 2);
        }
    }
}
