namespace Duskwharf;

public enum EventRunResult
{
    EVENT_RUN_NONE,
    EVENT_RUN_SUCC,
    EVENT_RUN_FAIL,
    EVENT_RUN_COMPLATE,
}

/// <summary>One handling of an event. Only the list of children that fits its result is ever filled.</summary>
public sealed class EventNode(int evtId)
{
    public int EvtId => evtId;
    public bool IsRun { get; set; }
    public EventRunResult RunRes { get; set; }
    public List<EventNode> SuccNode { get; } = [];
    public List<EventNode> FailNode { get; } = [];
    public List<EventNode> ComplateNode { get; } = [];

    /// <summary>For reading a run afterwards: "1 SUCC (2 FAIL, 3 SUCC)".</summary>
    public override string ToString()
    {
        var children = string.Join(", ", SuccNode.Concat(FailNode).Concat(ComplateNode));
        return $"{EvtId} {(IsRun ? $"{RunRes}"["EVENT_RUN_".Length..] : "waiting")}{(children == "" ? "" : $" ({children})")}";
    }
}

/// <summary>All that follows from one push. It grows as its nodes end, and is complete when none is running.</summary>
public sealed class EventTree(EventNode root)
{
    private readonly List<EventNode> RunNode = [];
    private readonly Dictionary<int, List<EventNode>> ReadyRunNode = [];
    private Action<int>? _OnRunComplateAction;
    private bool _IsComplate;

    public EventNode Root => root;
    public int EventNodeCount { get; set; } = 1;

    public bool IsComplate() => _IsComplate;

    public void Run(Action<int> callback)
    {
        _OnRunComplateAction = callback;
        Start(root);
    }

    public void AddReadyRunNode(int parentEvtId, EventNode node)
    {
        if (!ReadyRunNode.TryAdd(parentEvtId, [node]))
            ReadyRunNode[parentEvtId].Add(node);
    }

    public void OnNodeUnitRunComplate(EventNode parentNode)
    {
        if (ReadyRunNode.Remove(parentNode.EvtId, out var children))
            children.ForEach(Start);
        RunNode.Remove(parentNode);
        _IsComplate = RunNode is [];
        if (_IsComplate)
            _OnRunComplateAction?.Invoke(root.EvtId);
    }

    private void Start(EventNode node)
    {
        RunNode.Add(node);
        new NewEventHandle(this, node).RunNode();
    }
}

/// <summary>The running trees, by the number of their root.</summary>
public sealed class EventTreeManager : PlainSingleton<EventTreeManager>
{
    private readonly Dictionary<int, EventTree> _AllEventTree = [];
    private readonly List<IMortal> awaited = [];

    /// <summary>Also while somebody has yet to push what follows.</summary>
    public bool IsAnyRunning => _AllEventTree.Count > 0 || awaited.Exists(static one => one.Exists);

    /// <summary>No node is handled until the next reset.</summary>
    public bool IsHalted { get; private set; }

    /// <summary>
    /// No node is handled now. While the menu is open, time stands still, and so would whatever the story opened over it. A page that
    /// closes over the menu lets time run for the rest of its frame.
    /// </summary>
    public bool IsHeld => IsHalted || Clock.TimeScale == 0 || Clock.Step == 0;

    public void Init()
    {
        _AllEventTree.Clear();
        awaited.Clear();
        IsHalted = false;
    }

    /// <summary>After a failure she goes back to the last save. Until then nobody may speak over the way back, and nothing may take that save's place.</summary>
    public void Halt() => IsHalted = true;

    /// <summary>Whatever shows something now and pushes events when it ends says so here: a save in between would lose them.</summary>
    public void Await(IMortal one)
    {
        awaited.RemoveAll(static one => !one.Exists);
        awaited.Add(one);
    }

    /// <summary>Does something when it is time for that: now, or as soon as it is. Those who wait for the same take turns.</summary>
    public void When(Func<bool> isTime, Action act)
    {
        if (IsNow())
            act();
        else
            Await(GameRoutines.RunUntilReset(Steps()));

        bool IsNow() => !IsHeld && isTime();

        IEnumerator Steps()
        {
            yield return Wait.Until(IsNow);
            act();
        }
    }

    public bool IsFilterEvent(int evtId) => _AllEventTree.GetValueOrDefault(evtId)?.IsComplate() == false;

    public void AddEventTree(int evtId, EventTree tree) => _AllEventTree.Add(evtId, tree);

    public void RunTree(int evtId) => _AllEventTree[evtId].Run(OnRunTreeComplate);

    public bool CheckEventTreeIsComplate(int evtId) => _AllEventTree[evtId].IsComplate();

    // A tree that a reset has dropped must not take a newer one of its number with it.
    public void OnRunTreeComplate(int evtId)
    {
        if (_AllEventTree.GetValueOrDefault(evtId)?.IsComplate() == true && _AllEventTree.Remove(evtId, out var tree))
            EventTreeRecord.Instance.AddTreeRecord(evtId, tree);
        else
            Debugger.LogWarning($"节点结束时,事件表中已经没有对应事件了，ID：{evtId}");
    }
}

/// <summary>The last completed tree of each number, for whoever wants to see what happened.</summary>
public sealed class EventTreeRecord : PlainSingleton<EventTreeRecord>
{
    private readonly Dictionary<int, EventTree> _AllRecordTree = [];

    public void AddTreeRecord(int evtId, EventTree tree) => _AllRecordTree[evtId] = tree;

    public void RemoveTreeRecord(int evtId) => _AllRecordTree.Remove(evtId);

    public EventTree? GetTreeRecord(int evtId) => _AllRecordTree.GetValueOrDefault(evtId);

    public IReadOnlyDictionary<int, EventTree> GetAllTreeRecord() => _AllRecordTree;
}
