/*
 * Runs a sliding puzzle in which each node records the piece that stands on it, and the node
 * without one is the gap. OnStart links nodes, pieces and ground, then starts the loop that reads
 * the keys. Pointer and keys both end in OnClickModule, which slides the focused piece if its node
 * borders the gap. Lock turns input away during a slide. Slide brings the node records up to date,
 * and then either unlocks the board or solves the game.
 */
namespace Duskwharf;

/// <summary>Pieces of track on a board with one gap. They slide into it until each of three lines is made of its own pieces.</summary>
[Needs("Root/Audio_Move", "ObstaclePanel")]
public sealed class TrackModuleMoveGame : PlainLittleGame
{
    public LittleGameTip? TipView;

    /// <summary>Units a second.</summary>
    public float MoveSpeed = 100;

    /// <summary>The nodes that have to hold pieces of each kind.</summary>
    public List<TrackNode> SuccessIconA = [], SuccessIconB = [], SuccessIconC = [];

    private readonly Slot InputTask = new();
    private List<TrackModule> ModuleList = [];
    private List<TrackNode> NodeList = [];

    public override bool IsMoving => Lock || base.IsMoving;

    private bool Lock
    {
        get;
        // One assignment sets both the flag and the panel, so the two cannot differ.
        set => Object.Need("ObstaclePanel").Active = field = value;
    }

    private TrackModule? FocusModule
    {
        get;
        set => Highlight.Move(ref field, value, static (module, isLit) => module.IsSelected = isLit);
    }

    /// <summary>
    /// Reads the node records and not the positions, so it is only right once Slide has exchanged
    /// them. An empty list counts as fulfilled.
    /// </summary>
    public bool Check() =>
        Holds(SuccessIconA, TrackModuleType.IconA) && Holds(SuccessIconB, TrackModuleType.IconB) && Holds(SuccessIconC, TrackModuleType.IconC);

    /// <summary>
    /// A positive dot product means that the pull is less than 90 degrees off the direction to the
    /// gap. With the gap at (100, 0) from the piece, a pull of (3, 4) gives 300 and passes, while
    /// (-1, 5) gives -100 and fails. Whether the piece borders the gap is left to OnClickModule.
    /// </summary>
    public bool IsTowardsTheGap(TrackModule module, Vector2 way) =>
        GetEmptyNode() is { } gap && Vector2.Dot(gap.Object.Position.XY - module.Object.Position.XY, way) > 0;

    protected override void OnStart()
    {
        NodeList = Object.AllBelow<TrackNode>();
        ModuleList = Object.AllBelow<TrackModule>();
        // The hierarchy is read only here. From then on Slide has to keep these records in step
        // with it.
        NodeList.ForEach(node => node.Module = node.Object.GetBelow<TrackModule>());
        foreach (var module in ModuleList)
        {
            module.onSelect = OnSelectModule;
            // A click chooses the piece and tries to move it at once. Under Lock both calls do
            // nothing.
            module.onClick = clicked =>
            {
                OnSelectModule(clicked);
                OnClickModule();
            };
        }
        Object.GetBelow<TrackGround>()!.onClick = OnClickModule;
        // Needs at least one piece, as the index throws on an empty list.
        FocusModule = ModuleList[0];
        InputTask.Routine = RunNow(ReadInput());
    }

    protected override void OnDeactivate() => InputTask.Stop();

    /// <summary>
    /// An empty node gives null, which equals no type, so the gap must lie outside the listed nodes
    /// for the puzzle to be solved.
    /// </summary>
    private static bool Holds(List<TrackNode> nodes, TrackModuleType type) => nodes.TrueForAll(node => node.Module?.ModuleType == type);

    private TrackNode? GetEmptyNode()
    {
        if (NodeList.Find(node => node.Module is null) is { } gap)
            return gap;
        Debugger.LogError("所有Node下都有module!");
        return null;
    }

    private TrackNode? GetNodeByModule(TrackModule? module)
    {
        if (NodeList.Find(node => node.Module == module) is { } place)
            return place;
        Debugger.LogError("没找到module所在的node！！");
        return null;
    }

    private void OnSelectModule(TrackModule module)
    {
        if (!Lock)
            FocusModule = module;
    }

    private void OnClickModule()
    {
        // Lock is tested first, so no node is looked up, and no error logged, during a slide.
        if (Lock || GetEmptyNode() is not { } gap || GetNodeByModule(FocusModule) is not { } from)
            return;
        // Only the gap's own list counts. A link entered just at the other node does not let a
        // piece in.
        if (!gap.AdjacentNodeList.Contains(from))
        {
            PuzzleSounds.Wrong();
            return;
        }
        Lock = true;
        RunNow(Slide(from, gap));
    }

    private IEnumerator Slide(TrackNode from, TrackNode gap)
    {
        var module = from.Module!;
        module.Object.SetParent(gap.Object);
        Object.Need<AudioSource>("Root/Audio_Move").Play();
        // Read after the change of parent, so the slide starts from wherever that left the piece.
        var (start, end) = (module.Object.Position, gap.Object.Position);
        var length = Vector3.Distance(start, end);
        // Draws only the points short of the end. With 2 units a step and a length of 5, it draws
        // at 2 and 4, and the line after the loop sets the end exactly. A length of 0 skips the
        // loop, and so the division by it.
        for (var slid = MoveSpeed * Clock.Step; slid < length; slid += MoveSpeed * Clock.Step)
        {
            module.Object.Position = Vector3.Lerp(start, end, slid / length);
            yield return null;
        }
        module.Object.Position = end;
        (from.Module, gap.Module) = (null, module);
        // Must follow the exchange of records above, or the moved piece would be judged at its old
        // node. When the puzzle is solved Lock stays on, so no further piece can be moved.
        if (!Check())
        {
            Lock = false;
            yield break;
        }
        Solve();
    }

    private IEnumerator ReadInput()
    {
        while (true)
        {
            // Waiting comes first, so that each "continue" below still lets a frame pass.
            yield return null;
            var way = InputControl.ReadStepInUI();
            if (Lock || _LoseControl)
                continue;
            if (TipView is not null && InputControl.GetResetKeyDownInUI())
            {
                // Keeps pointer clicks from moving pieces while the help is shown.
                Lock = true;
                yield return HoldForHelp(TipView);
                Lock = false;
            }
            else if (InputControl.GetAKeyDownInUI())
            {
                OnClickModule();
            }
            else if (way.Length() > Menus.Push && ModuleList.Towards(FocusModule!, way) is { } next)
            {
                FocusModule = next;
            }
        }
    }
}

public enum TrackModuleType
{
    IconA,
    IconB,
    IconC,
}

[Needs("ArrowTip")]
public sealed class TrackModule : BoardPiece<TrackModule>, IPointerPull
{
    public TrackModuleType ModuleType;
    public Sprite? NonSelectedSprite, SelectedSprite;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Object.Need<Image>().Sprite = value ? SelectedSprite : NonSelectedSprite;
            Object.Need<Image>().SetNativeSize();
            Object.Need("ArrowTip").Active = value;
        }
    }

    /// <summary>
    /// Answers for a pull by the direction of the gap, which only the game above the piece knows.
    /// </summary>
    public bool GoesWith(Vector2 pull) => Object.GetAbove<TrackModuleMoveGame>()!.IsTowardsTheGap(this, pull);
}

/// <summary>Lies under all pieces, so that it is only seen in the gap. A click there is one on the chosen piece.</summary>
public sealed class TrackGround : Component, IPointerClick
{
    [NotData]
    public Action? onClick { get; set; }

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();
}

/// <summary>A place on the board.</summary>
public sealed class TrackNode : Component
{
    /// <summary>From where a piece can slide here.</summary>
    public List<TrackNode> AdjacentNodeList = [];

    [NotData]
    public TrackModule? Module { get; set; }
}
