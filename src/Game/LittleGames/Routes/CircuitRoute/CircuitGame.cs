/*
 * Shows the board whose number matches the template and passes the arrow keys to its spark in each
 * frame that takes input. The spark moves itself and calls OnJoinEndCallback when it reaches an
 * end point. There the trail is judged: with too few points the same board restarts after a pause,
 * with enough the next board follows, and the last board solves the game. Board reads
 * CurTempIndex, so that has to be set before anything touches the spark.
 */
using System.Globalization;

namespace Duskwharf;

/// <summary>
/// A spark runs through corridors from point to point and draws its trail. At the end, the trail has to hold enough of them.
/// </summary>
[Needs("TemplateGroups")]
public sealed class CircuitGame : RebuiltGame
{
    public Color NormalColor = Color.White, ComplateColor = Color.White, ErrorColor = Color.White;

    public required ArrowKeys Arrows;

    private const float ResultSeconds = 1.4f;

    private readonly List<CircuitTemplate> AllCircuitTemplate = [];
    private int CurTempIndex;

    public override bool IsMoving => Board.Pointer.IsMoving || base.IsMoving;

    private CircuitTemplate Board => AllCircuitTemplate[CurTempIndex];

    private Animator CommandView => Object.Need<Animator>("CommandView");

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        AllCircuitTemplate.AddRange(Object.Need("TemplateGroups").Children.Select(board => new CircuitTemplate(board)));
        foreach (var board in AllCircuitTemplate)
        {
            board.Trans.Active = board.Id == templateId;
            board.CircuitLine_Bottom.Active = false;
        }
        // Gives -1 if no board has that number, and then the first use of Board below throws.
        CurTempIndex = AllCircuitTemplate.FindIndex(board => board.Id == templateId);
        Board.Pointer.JoinEndBoxCallback = OnJoinEndCallback;
        Board.Pointer.SetColor(NormalColor);
        Arrows.Board?.Led = Board.Pointer.Object;
        ResetButton?.onClick += StartOver;
        base.StartLittleGame(def, templateId);
    }

    protected override void OnFrame()
    {
        if (!TakesInput)
            return;
        // Steer also carries the spark onward, so in frames that return above it stands still.
        Board.Pointer.Steer(Arrows.ReadStep());
        if (InputControl.GetResetKeyUpInUI())
            StartOver();
    }

    private void StartOver()
    {
        if (TakesInput)
            Restart(Board.Id);
    }

    private void OnJoinEndCallback()
    {
        // Last by order among the children, not by number.
        var isLast = CurTempIndex + 1 == AllCircuitTemplate.Count;
        if (!Board.IsComplete)
        {
            PuzzleSounds.Wrong();
            Board.Pointer.SetColor(ErrorColor);
            Show(isLose: true);
            RestartLater(ResultSeconds, Board.Id);
            return;
        }

        Board.Pointer.SetColor(ComplateColor);
        Board.CircuitLine_Bottom.Active = true;
        Show(isWin: !isLast, isSucc: isLast);
        if (isLast)
            Solve();
        else
            RestartLater(ResultSeconds, AllCircuitTemplate[CurTempIndex + 1].Id);
    }

    /// <summary>
    /// All three flags are written each time, so that one from an earlier result does not stay set.
    /// </summary>
    private void Show(bool isWin = false, bool isLose = false, bool isSucc = false)
    {
        CommandView.SetBool("IsWin", isWin);
        CommandView.SetBool("IsLose", isLose);
        CommandView.SetBool("IsSucc", isSucc);
    }

    /// <summary>One board. Its object is named by its number.</summary>
    private sealed class CircuitTemplate(SceneObject board)
    {
        private const float Tolerance = 0.01f;

        public int Id { get; } = int.Parse(board.Name, CultureInfo.InvariantCulture);
        public SceneObject Trans => board;
        public CircuitMyPointer Pointer { get; } = board.Need<CircuitMyPointer>("MyPointer");
        public SceneObject CircuitLine_Bottom { get; } = board.Need("CircuitLine_Bottom");

        /// <summary>
        /// The trail also holds the steps between points, 0.3 apart, which should not count. The
        /// spark is put exactly on each point that it enters, so a small tolerance is enough to
        /// find those. Points on a loop that was cut off the trail no longer count.
        /// </summary>
        public bool IsComplete =>
            Pointer.Trail.Points.Count(place => AllWayInfo.Exists(way => Vector2.Distance(way.Object.Position.XY, place) < Tolerance)) >= ComplateNeedLinkCount;

        private int ComplateNeedLinkCount { get; } = board.Need<WayGroupConfig>("WayGroup").CompalteNeedLinkCount;
        private List<WayInfo> AllWayInfo { get; } = board.Need("WayGroup").AllBelow<WayInfo>();
    }
}

public sealed class WayGroupConfig : Component
{
    /// <summary>How many points the trail has to hold, the last one too.</summary>
    public int CompalteNeedLinkCount;
}

/// <summary>A point, and the sides on which corridors leave it.</summary>
public sealed class WayInfo : Component
{
    public bool Left, Top, Right, Bottom;

    /// <summary>For whoever reads the template: the spark lies there.</summary>
    public bool IsStart;

    /// <summary>
    /// Entering such a point brings the verdict at once, and the spark cannot be steered on from
    /// it.
    /// </summary>
    public bool IsEnd;

    public bool Opens(Direction way) => way switch
    {
        Direction.Up => Top,
        Direction.Right => Right,
        Direction.Down => Bottom,
        _ => Left,
    };
}
