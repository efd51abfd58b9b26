/*
 * Lets the player draw a path over a grid with keys, on-screen buttons or the mouse, and take it
 * back step by step. OnStart indexes nodes and links by position, Open runs the optional
 * introduction, and BeginInput then starts the loop that reads keys each frame. Accepted
 * directions end in StartMove, which locks input while Move decides between stepping back,
 * entering and refusing. Enter and Undo are a pair: they keep LineList, NodeList, MainNodeList and
 * the marks of the nodes in step, with NodeList one longer than LineList.
 */
namespace Duskwharf;

/// <summary>
/// A board of nodes and links. One path grows from node 1 through the numbered nodes in their order, and has to hold every
/// node when it enters the last of them.
/// </summary>
[Needs("Root/NodeParent", "Root/LineParent")]
[NeedsStates("Ani", "Open")]
[NeedsStates("Tips", "TipNewOpen")]
public sealed class OrderedNode : PlainLittleGame
{
    public LittleGameVirtualButton? ExitButton, ResetButton, UpButton, DownButton, LeftButton, RightButton;

    /// <summary>Takes the last step back while it is held, as confirm does.</summary>
    public LittleGameVirtualButton? UndoButton;

    /// <summary>While this event is inactive, the board introduces itself. 0 without an introduction.</summary>
    [RefersTo<EventExDefine>] public int StateEventID;

    /// <summary>Said before the introduction.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    private const int LastMainNode = 5;
    private const float UndoSeconds = 1, RecoverySeconds = 0.1f, RefusalSeconds = 1;

    private readonly Dictionary<AccessBoxPosition, OrderedNodeNode> NodeDic = [];
    /// <summary>
    /// Two tables, because one position can own both a link to the right and a link down.
    /// </summary>
    private readonly Dictionary<AccessBoxPosition, OrderedNodeLine> RowLineDic = [], ColLineDic = [];
    private readonly List<OrderedNodeLine> LineList = [];
    /// <summary>
    /// NodeList holds the path in order and may name a plain node more than once; MainNodeList
    /// holds only the numbered nodes reached, from node 1 on.
    /// </summary>
    private readonly List<OrderedNodeNode> NodeList = [], MainNodeList = [];
    private readonly Slot InputTask = new();
    private OrderedNodeNode? StartNode;

    /// <summary>
    /// How long undo has been held, in seconds. 0 means not held, which Press and HoldToUndo rely
    /// on.
    /// </summary>
    private float heldSeconds;

    private OrderedNodeNode? FocusNode
    {
        get;
        set
        {
            field?.IsSelected = false;
            field = value;
            if (value is null)
                return;
            (value.IsSelected, value.IsConnected) = (true, true);
            value.UpdateState();
        }
    }

    public OrderedNodeNode? GetNode(AccessBoxPosition pos) => NodeDic.GetValueOrDefault(pos);

    public OrderedNodeLine? GetLine(AccessBoxPosition pos, bool isRow) => (isRow ? RowLineDic : ColLineDic).GetValueOrDefault(pos);

    protected override void OnStart()
    {
        ExitButton?.onClick += OnExitButtonDown;
        ResetButton?.onClick += OnResetButtonDown;
        UpButton?.onClick += OnUpButtonDown;
        DownButton?.onClick += OnDownButtonDown;
        LeftButton?.onClick += OnLeftButtonDown;
        RightButton?.onClick += OnRightButtonDown;

        foreach (var node in Object.Need("Root/NodeParent").AllBelow<OrderedNodeNode>())
        {
            NodeDic.Add(node.ABPos, node);
            node.onReach = Reach;
            // One node must carry number 1, because Init starts the path from it.
            if (node.MainNodeIndex == 1)
                StartNode = node;
        }
        // Unused links are inactive objects, so a search of active ones alone would miss them.
        foreach (var line in Object.Need("Root/LineParent").AllBelow<OrderedNodeLine>(inactiveToo: true))
            (line.IsRow ? RowLineDic : ColLineDic).Add(line.ABPos, line);
        Init();
    }

    protected override void OnDeactivate() => InputTask.Stop();

    protected override void Open()
    {
        if (StateEventID == 0 || EventModel.Instance.GetEventState(StateEventID) != EventState.InActivity)
        {
            Object.Need("Ani").Active = false;
            BeginInput();
            return;
        }

        // The lock lasts through the dialog and the animation, until StartAnimation lifts it.
        SetLock(true);
        if (DialogID < 1)
        {
            RunNow(StartAnimation());
            return;
        }
        ShowLine(DialogID, () =>
        {
            EventModel.Instance.SetEventState(StateEventID, EventState.Activity);
            RunNow(StartAnimation());
        });
    }

    private IEnumerator StartAnimation()
    {
        var animator = Object.Need<Animator>("Ani");
        animator.Object.Active = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(animator, "Open");
        animator.Object.Active = false;
        SetLock(false);
        BeginInput();
    }

    private void BeginInput() => ShowFirstLine(() => InputTask.Routine = RunNow(ReadInput()));

    private void Init()
    {
        foreach (var line in RowLineDic.Values.Concat(ColLineDic.Values))
            line.IsConnect = false;
        foreach (var node in NodeDic.Values)
        {
            node.IsConnected = false;
            node.UpdateState();
        }
        LineList.Clear();
        NodeList.Clear();
        MainNodeList.Clear();
        NodeList.Add(StartNode!);
        MainNodeList.Add(StartNode!);
        // Comes last: the loop above cleared every mark, and the setter marks the start node as
        // connected again.
        FocusNode = StartNode;
    }

    private void OnUpButtonDown() => Press(Direction.Up);

    private void OnDownButtonDown() => Press(Direction.Down);

    private void OnLeftButtonDown() => Press(Direction.Left);

    private void OnRightButtonDown() => Press(Direction.Right);

    private void OnResetButtonDown()
    {
        if (!TakesInput)
            return;
        PuzzleSounds.Press();
        Init();
    }

    // While the last link fades to be taken back, none is added to it.
    private void Press(Direction direction)
    {
        if (TakesInput && heldSeconds == 0)
            StartMove(direction);
    }

    // The mouse draws the path from node to node.
    private void Reach(OrderedNodeNode node)
    {
        foreach (var way in Enum.GetValues<Direction>())
        {
            // Only a direct neighbour of the focus counts as a step; whether a link leads there is
            // left to Move.
            if (FocusNode!.ABPos + AccessBoxPosition.Step(way) != node.ABPos)
                continue;
            Press(way);
            return;
        }

        // A path that is drawn may pass others as well.
        if (TakesInput && Mouse.Down(0) && node != FocusNode)
            PuzzleSounds.Wrong();
    }

    private IEnumerator ReadInput()
    {
        while (true)
        {
            if (TakesInput)
                ReadKeys();
            yield return null;
        }
    }

    private void ReadKeys()
    {
        if (InputControl.GetAKeyMoveInUI() || UndoButton is { IsPressed: true })
        {
            HoldToUndo();
            return;
        }
        LetGoOfUndo();
        // The frame in which confirm goes down gives neither a reset nor a step.
        if (InputControl.GetAKeyDownInUI())
            return;
        // A key towards a side without a link is ignored silently, while a button or the mouse
        // gets the wrong sound from Move.
        if (InputControl.GetLittleGameTab())
            OnResetButtonDown();
        else if (InputControl.GetAxisDownInUI().ToDirection() is { } direction && LineTo(direction) is not null)
            StartMove(direction);
    }

    // One step for each hold, however long it lasts. Its line fades meanwhile.
    private void HoldToUndo()
    {
        var before = heldSeconds;
        heldSeconds += Clock.Step;
        if (before == 0 && LineList is [.., var last])
            last.FadeTo(0, UndoSeconds);
        else if (before == 0)
            PuzzleSounds.Wrong();
        // True only in the frame that crosses the limit: from 0.99 to 1.01 it undoes, from 1.01 to
        // 1.03 it does not.
        if (before <= UndoSeconds && heldSeconds > UndoSeconds)
            Undo();
    }

    private void LetGoOfUndo()
    {
        // Brings back a link that had begun to fade. After a finished undo this is the link before
        // it, which is opaque already.
        if (heldSeconds > 0 && LineList is [.., var last])
            last.FadeTo(1, RecoverySeconds);
        heldSeconds = 0;
    }

    private void Undo()
    {
        if (LineList is [.., var line])
        {
            line.IsConnect = false;
            LineList.RemoveAt(LineList.Count - 1);
        }
        if (NodeList is not [.., var before, var last])
            return;
        PuzzleSounds.Focus();
        FocusNode = before;
        NodeList.RemoveAt(NodeList.Count - 1);
        // A plain node crossed twice keeps its mark while an earlier visit is still in the path.
        if (NodeList.LastIndexOf(last) < 1)
        {
            last.IsConnected = false;
            last.UpdateState();
        }
        if (last.MainNodeIndex > 0 && MainNodeList.Count > 1)
            MainNodeList.RemoveAt(MainNodeList.Count - 1);
    }

    private OrderedNodeLine? LineTo(Direction direction)
    {
        var at = FocusNode!.ABPos;
        // A link belongs to the node at its left or upper end. Going right or down uses the link
        // at the focus, going left or up the one at the neighbour.
        return GetLine(direction is Direction.Up or Direction.Left ? at + AccessBoxPosition.Step(direction) : at, direction is Direction.Left or Direction.Right);
    }

    private void StartMove(Direction direction)
    {
        SetLock(true);
        RunNow(Move(direction));
    }

    private IEnumerator Move(Direction direction)
    {
        // With nodes 1 and 2 reached, 3 may be entered, 4 is refused with a shake, and 1 gets the
        // wrong sound. A plain node is open as long as the link to it is unused.
        var (next, line) = (GetNode(FocusNode!.ABPos + AccessBoxPosition.Step(direction)), LineTo(direction));
        // Going back over the newest link undoes it. A connected link is in LineList, so the list
        // isn't empty when its last entry is read.
        if (line is { IsConnect: true } && line == LineList[^1])
            Undo();
        else if (next is null || line is not { IsConnect: false } || MainNodeList.Contains(next))
            PuzzleSounds.Wrong();
        else if (next.MainNodeIndex <= 0 || next.MainNodeIndex == MainNodeList[^1].MainNodeIndex + 1)
            Enter(next, line);
        else
            yield return Refuse(direction is Direction.Left or Direction.Right ? "LeftRight" : "UpDown");
        // After Solve the lock has to stay on.
        if (!IsSolved)
            SetLock(false);
    }

    private void Enter(OrderedNodeNode node, OrderedNodeLine line)
    {
        PuzzleSounds.Press();
        // Setting the focus also marks the node as connected, which CheckSuccess needs in order to
        // count it.
        FocusNode = node;
        line.IsConnect = true;
        LineList.Add(line);
        NodeList.Add(node);
        if (node.MainNodeIndex <= 0)
            return;
        MainNodeList.Add(node);
        // Checked only on entering node 5. If a node was missed by then, the path has to be taken
        // back past node 5, as a number already reached can't be entered again.
        if (node.MainNodeIndex == LastMainNode && CheckSuccess())
            Solve();
    }

    private IEnumerator Refuse(string shake)
    {
        if (FocusNode!.FocusTip is { ActiveAndEnabled: true } mark)
            mark.PlayFromStart(shake);
        ShowTip();
        yield return Wait.Seconds(RefusalSeconds);
    }

    private bool CheckSuccess() =>
        MainNodeList.Count == LastMainNode
        && MainNodeList.Zip(MainNodeList.Skip(1)).All(pair => pair.First.MainNodeIndex < pair.Second.MainNodeIndex)
        && NodeDic.Values.All(node => node.IsConnected);
}

[Needs("Choose")]
public sealed class OrderedNodeNode : Component, IPointerDown, IPointerEnter
{
    public AccessBoxPosition ABPos;

    /// <summary>1 to 5 for a numbered node, 0 for a plain one.</summary>
    public int MainNodeIndex;

    public Sprite? HighlightSprite, DownSprite;

    public Animator? FocusTip => field ??= Object.Find("Choose")?.Get<Animator>();

    /// <summary>The mouse presses it, or is drawn over it while it is held.</summary>
    [NotData]
    public Action<OrderedNodeNode>? onReach { get; set; }

    [NotData]
    public bool IsConnected { get; set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            FocusTip?.Object.Active = value;
            UpdateState();
        }
    }

    public void OnPointerDown(PointerInfo pointer) => OnPointerEnter(pointer);

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (Mouse.Held(0))
            onReach?.Invoke(this);
    }

    /// <summary>
    /// Selected wins over connected. Null lifts the override, and the image shows its own sprite.
    /// </summary>
    public void UpdateState() => Object.Need<Image>().OverrideSprite = IsSelected ? HighlightSprite : IsConnected ? DownSprite : null;
}

/// <summary>Leads to the right (in a row) or down from the node of its place.</summary>
public sealed class OrderedNodeLine : Component
{
    public AccessBoxPosition ABPos;
    public bool IsRow;

    [NotData]
    public bool IsConnect
    {
        get;
        set
        {
            Object.Active = field = value;
            // Undo by holding leaves the link faded to 0, so its opacity is restored here;
            // otherwise it would be invisible when used next.
            FadeTo(1, 0);
        }
    }

    public void FadeTo(float alpha, float seconds) => Object.Need<Image>().FadeAlpha(alpha, seconds);
}
