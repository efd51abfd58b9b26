namespace Duskwharf;

/// <summary>
/// A board of pieces of pipe. An axle turns the four pieces around it clockwise, and the way is open once the pipe runs
/// from the start's side to the end's without a break.
/// </summary>
public sealed class AccessBox : PlainLittleGame
{
    public float RotateTime = 1;
    public AccessBoxPosition StartPos;

    /// <summary>The side by which the way comes in, and that by which it leaves.</summary>
    public Direction StartDir = Direction.Up, EndDir = Direction.Down;

    public AccessBoxPosition EndPos = new(3, 3);
    public LittleGameVirtualButton? ExitButton;

    /// <summary>Marks outside the board: "Loop" and "P1" show that the way is open.</summary>
    public required Animator StartPoint, EndPoint;

    /// <summary>Lies on the axle that was entered or pressed last. Its image is the pressed look, its first child the resting one.</summary>
    public required Image Focus;

    public required SceneObject BlockParent, AxleParent;

    private readonly Slot RotateTask = new();
    private TurningBoard<AccessBoxBlock>? board;

    private TurningAxle? FocusAxle
    {
        get;
        set
        {
            if (value != field)
                AudioManager.Instance?.PlaySound(AudioType.AccessBox2_Cursor);
            field = value;
            if (value is not null)
                Focus.Object.Position = value.Object.Position;
        }
    }

    public AccessBoxBlock? GetConnectionBlock(AccessBoxBlock block, Direction direction) =>
        board![block.ABPos + AccessBoxPosition.Step(direction)];

    /// <summary>The neighbours to which its two ends lead.</summary>
    public (AccessBoxBlock?, AccessBoxBlock?) GetConnectionBlocksByBlock(AccessBoxBlock block) =>
        (GetConnectionBlock(block, block.CurrentDirection1), GetConnectionBlock(block, block.CurrentDirection2));

    /// <summary>Whether the pipe leads from the start to the end.</summary>
    public bool Check()
    {
        var current = board![StartPos]!;
        if (!current.LeadsTo(StartDir))
            return false;
        var visited = new List<AccessBoxBlock> { current };
        var (first, second) = GetConnectionBlocksByBlock(current);
        for (var next = first ?? second; next is not null; next = first == visited[^2] ? second : first)
        {
            if (visited.Contains(next))
                return false;
            (current, var before) = (next, current);
            visited.Add(current);
            (first, second) = GetConnectionBlocksByBlock(current);
            if (first != before && second != before)
                return false;
        }
        return visited.Count > 1 && current.ABPos == EndPos && current.LeadsTo(EndDir);
    }

    protected override void OnStart()
    {
        board = new(BlockParent);
        foreach (var axle in AxleParent.AllBelow<TurningAxle>())
        {
            axle.OnEnter += OnAxleEnter;
            axle.OnFocus += OnAxleFocus;
            axle.OnClick += OnAxleClick;
            if (axle.ABPos == default)
                FocusAxle = axle;
        }
        ExitButton?.onClick += OnExitButtonDown;
        ShowPress(false);
    }

    protected override void OnFrame()
    {
        if (Mouse.Up(0))
            ShowPress(false);
    }

    // Whoever steers by keys presses nothing before the turn, and wants to see what would turn.
    private void OnAxleEnter(TurningAxle axle)
    {
        if (TakesInput)
            FocusAxle = axle;
    }

    private void OnAxleFocus(TurningAxle axle)
    {
        if (!TakesInput)
            return;
        FocusAxle = axle;
        ShowPress(true);
    }

    private void OnAxleClick(TurningAxle axle)
    {
        if (!TakesInput)
            return;
        SetLock(true);
        RotateTask.Routine = RunNow(RotateBlocks(axle));
    }

    private void ShowPress(bool isPressed) => (Focus.Enabled, Focus.Object.Child(0).Active) = (isPressed, !isPressed);

    private IEnumerator RotateBlocks(TurningAxle axle)
    {
        AudioManager.Instance?.PlaySound(AudioType.AccessBox2_Rotation);
        yield return board!.Turn(axle, RotateTime);
        if (Check())
        {
            StartPoint.Play("Loop");
            Solve(AnimatorUtil.WaitForAnimPlayOver(EndPoint, "P1"));
            yield break;
        }
        SetLock(false);
    }
}
