/*
 * Builds the event debugging panel from recorded trees: one list entry per tree, and nested boxes
 * for the chosen one. Activating it calls Reset, which refreshes AllRecordTree and the list; a
 * list entry, or an id typed into the field, leads to LoadNodes, which draws the root. Expand then
 * adds one level of children, and each child gets a click handler that adds the next. IsUnCoil
 * holds the event ids opened by a click and is cleared together with the boxes. OnCreate has to
 * run before the first Reset, since it finds the containers that Reset empties.
 */
namespace Duskwharf;

/// <summary>Shows how the story's events have run: a list of what was pushed, and the tree of what followed from one of them.</summary>
[Needs("Show/Viewport/Content", "List/Viewport/Content", "Selected", "SureBtn", "Close", "Origin")]
public sealed class EventLogicDebugView : SceneSingleton<EventLogicDebugView>
{
    /// <summary>A tree of that many nodes opens with its root alone.</summary>
    private const int ManyNodes = 50;

    private static readonly Vector3 origin = new(800, -11, 0);

    /// <summary>Has an <see cref="EventNodeItemView"/>.</summary>
    public required Template EventNodeItem;

    /// <summary>A button with a "Text" below it.</summary>
    public required Template EventListItem;

    // An event may stand in a tree twice; the first box that is clicked opens.
    private readonly HashSet<int> IsUnCoil = [];
    private IReadOnlyDictionary<int, EventTree> AllRecordTree = new Dictionary<int, EventTree>();
    private SceneObject NodeContent = null!, ListContent = null!;
    private InputField SelectEvtId = null!;
    private ControlRequest? control;

    /// <summary>Lists what has been recorded so far.</summary>
    public void Reset()
    {
        ClearNodes();
        Utility.ClearChild(ListContent);
        AllRecordTree = EventTreeRecord.Instance.GetAllTreeRecord();
        foreach (var (id, tree) in AllRecordTree)
            AddListNode(id, tree.EventNodeCount);
    }

    /// <summary>
    /// The id must be a key of AllRecordTree, or the lookup throws after the old boxes are gone. A
    /// tree of 49 nodes opens with its root and the root's direct children; one of 50 shows the
    /// root alone until it is clicked.
    /// </summary>
    public void LoadNodes(int rootEvtId)
    {
        ClearNodes();
        ToOrigin();
        var tree = AllRecordTree[rootEvtId];
        var root = AddBox(tree.Root, NodeContent);
        if (tree.EventNodeCount < ManyNodes)
            Expand(root, tree.Root);
        else
            ExpandOnClick(root, tree.Root);
    }

    public void OnClickShowNode(int evtId) => LoadNodes(evtId);

    public void OnSelectClickShowNode()
    {
        // Text that is not a whole number is ignored without a message; a number without a
        // recorded tree is answered in the log, and the boxes on show stay.
        if (!int.TryParse(SelectEvtId.Text, out var id))
            return;
        if (AllRecordTree.ContainsKey(id))
            LoadNodes(id);
        else
            Debugger.Log("没有找到这个事件执行记录");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (NodeContent, ListContent, SelectEvtId) = (Object.Need("Show/Viewport/Content"), Object.Need("List/Viewport/Content"), Object.Need<InputField>("Selected"));
        Object.Need<Button>("SureBtn").Clicked.Add(OnSelectClickShowNode);
        Object.Need<Button>("Close").Clicked.Add(() => Object.Active = false);
        Object.Need<Button>("Origin").Clicked.Add(ToOrigin);
        Object.Active = false;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Reset();
        control = InputControl.TakeControl(this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        control?.Release();
    }

    private static string NameOf(int evtId) => EventModel.GetNormalEventEx(evtId)?.Name ?? "";

    // Asking for the state of an event without a row would put it into the save.
    private static EventState StateOf(int evtId) => EventModel.GetNormalEventEx(evtId) is null ? EventState.Unknown : EventModel.Instance.GetEventState(evtId);

    private void ToOrigin() => NodeContent.LocalPosition = origin;

    private void ClearNodes()
    {
        Utility.ClearChild(NodeContent);
        // Otherwise an event opened in the last tree would not open in the next one.
        IsUnCoil.Clear();
    }

    private void AddListNode(int evtId, int nodeCount)
    {
        var entry = Templates.Make(EventListItem, ListContent);
        entry.Need<Text>("Text").Content = $"{NameOf(evtId)}[{evtId}][{nodeCount}节点]";
        entry.Need<Button>().Clicked.Add(() => LoadNodes(evtId));
    }

    private EventNodeItemView AddBox(EventNode node, SceneObject parent)
    {
        var box = Templates.Make(EventNodeItem, parent).Need<EventNodeItemView>();
        var id = node.EvtId;
        box.SetNodeInfo(NameOf(id), $"{id}", $"{StateOf(id)}", $"{node.RunRes}", $"{EventModel.Instance.GetEventTriggerCount(id)}", node.IsRun);
        return box;
    }

    private void ExpandOnClick(EventNodeItemView box, EventNode node) => box.Clicked.Add(() =>
    {
        // Add returns false for an id that is already in the set, so a second click adds no second
        // set of children.
        if (IsUnCoil.Add(node.EvtId))
            Expand(box, node);
    });

    private void Expand(EventNodeItemView box, EventNode node)
    {
        Add(node.SuccNode, box.AddSuccNode);
        Add(node.FailNode, box.AddFailNode);
        Add(node.ComplateNode, box.AddComplateNode);

        void Add(List<EventNode> children, Action<EventNodeItemView> place)
        {
            foreach (var child in children)
            {
                // The box is made under NodeContent, and place then moves it into a branch list of
                // its parent box, which also makes that branch visible.
                var made = AddBox(child, NodeContent);
                ExpandOnClick(made, child);
                place(made);
            }
        }
    }
}
