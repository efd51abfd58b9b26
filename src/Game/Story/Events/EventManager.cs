namespace Duskwharf;

/// <summary>Brings the numbered events up with the game scene, and again at every reset.</summary>
public sealed class EventManager : ASingleTonClass<EventManager>
{
    public void Init()
    {
        EventModel.Instance.LoadEvent();
        NewEventListener.Instance.Init();
        EventTreeManager.Instance.Init();
    }

    public override ASingleTonClass ResetInstance()
    {
        Init();
        SingleTonManager.AddSingleTon(this);
        return this;
    }
}

/// <summary>Turns each number that is pushed on the bus into a running tree.</summary>
public sealed class NewEventListener : PlainSingleton<NewEventListener>
{
    // Their trees are being made.
    private readonly HashSet<int> _GenEvents = [];

    private Action? stopListening;
    private int _DelayTimeRunEventCount;
    private bool isAnsweringHer;

    public static void Push(int evtId) => EventDispatcher.TriggerEvent(GameEvent.TriggerEventSystem.OnPushEvent, evtId);

    public static void PushAll(List<int> evtIds)
    {
        foreach (var id in evtIds)
        {
            Push(id);
            Debugger.Log("Push Event ID:" + id);
        }
    }

    /// <summary>For fields in which 0 means no event.</summary>
    public static void PushIfAny(int evtId)
    {
        if (evtId != 0)
            Push(evtId);
    }

    /// <summary>For what may be pushed again while it still runs.</summary>
    public static void PushUnlessRunning(int evtId)
    {
        if (!Instance._GenEvents.Contains(evtId) && !EventTreeManager.Instance.IsFilterEvent(evtId))
            PushIfAny(evtId);
    }

    /// <summary>Does what she has asked for at a prompt. She may ask again before it is over: that is refused too, but nobody's mistake.</summary>
    public void AnswerHer(Action act)
    {
        var wasAnswering = isAnsweringHer;
        isAnsweringHer = true;
        try
        {
            act();
        }
        finally
        {
            isAnsweringHer = wasAnswering;
        }
    }

    public void Init()
    {
        _GenEvents.Clear();
        stopListening?.Invoke();
        stopListening = EventDispatcher.Lend(GameEvent.TriggerEventSystem.OnPushEvent, AcceptGameEvent)
            + EventDispatcher.Lend(GameEvent.TriggerEventSystem.OnPushObtainEvent, ObtainGameEventHandle.HandleObtainGameEvent)
            + EventDispatcher.Lend(GameEvent.GameSystem.OnGameFailure, EventTreeManager.Instance.Halt);
    }

    /// <summary>A number without a row, or whose tree is still running, is refused and not remembered.</summary>
    public void AcceptGameEvent(int evtId)
    {
        if (IsFilterEvent(evtId))
        {
            if (!isAnsweringHer || EventModel.GetNormalEventEx(evtId) is null)
                Debugger.LogError("事件过滤 : " + evtId);
            return;
        }
        _GenEvents.Add(evtId);
        _DelayTimeRunEventCount++;
        GenEventTree.GenTree(evtId);
    }

    public bool IsFilterEvent(int evtId) =>
        _GenEvents.Contains(evtId) || EventModel.GetNormalEventEx(evtId) is null || EventTreeManager.Instance.IsFilterEvent(evtId);

    /// <summary>How many pushes have been accepted since the count was last cleared.</summary>
    public int GetDealyTimeRunEventCount() => _DelayTimeRunEventCount;

    public void ClearDelayTimeRunEventCount() => _DelayTimeRunEventCount = 0;

    /// <summary>How many trees are being made.</summary>
    public int GetGameEventsCount() => _GenEvents.Count;

    public void OnGenEventTreeComplate(EventTree newEventTree)
    {
        _GenEvents.Remove(newEventTree.Root.EvtId);
        EventTreeManager.Instance.AddEventTree(newEventTree.Root.EvtId, newEventTree);
        EventTreeManager.Instance.RunTree(newEventTree.Root.EvtId);
    }
}

public static class GenEventTree
{
    private const int MostNodes = 5000;

    public static void GenTree(int rootEvtId) => NewEventListener.Instance.OnGenEventTreeComplate(new(GenNode(rootEvtId)));

    public static EventNode GenNode(int nodeEvtId) => new(nodeEvtId);

    /// <summary>As if it had never run.</summary>
    public static void InitNode(EventNode node)
    {
        (node.IsRun, node.RunRes) = (false, EventRunResult.EVENT_RUN_NONE);
        foreach (var children in (ReadOnlySpan<List<EventNode>>)[node.SuccNode, node.FailNode, node.ComplateNode])
            children.Clear();
    }

    /// <summary>Adds all that could ever follow a node. A run needs none of this: its tree grows as it goes.</summary>
    public static void AddNextNode(EventTree root, EventNode curNode)
    {
        // Not by calls into itself: events may lead round in a circle.
        var open = new Stack<EventNode>([curNode]);
        while (open.TryPop(out var node))
        {
            if (root.EventNodeCount >= MostNodes)
            {
                Debugger.LogError("生成事件树失败 : 事件节点数量超过5000");
                return;
            }
            root.EventNodeCount++;
            InitNode(node);
            if (EventModel.GetNormalEventEx(node.EvtId) is not { } row)
            {
                Debugger.LogError($"生成事件树失败 : 事件 {node.EvtId} 不存在");
                continue;
            }
            AddChildren(node, row.TriggerEventList, node.SuccNode);
            AddChildren(node, row.FailTriggerEventList, node.FailNode);
            AddChildren(node, row.CompleteEventList, node.ComplateNode);
            foreach (var child in node.SuccNode.Concat(node.FailNode).Concat(node.ComplateNode).Reverse())
                open.Push(child);
        }
    }

    /// <summary>Lets somebody prepare a tree, and then runs it.</summary>
    public static IEnumerator PackRun(Action<EventTree, EventNode> action, EventNode root, EventTree tree)
    {
        action(tree, root);
        NewEventListener.Instance.OnGenEventTreeComplate(tree);
        yield break;
    }

    private static void AddChildren(EventNode node, List<int> numbers, List<EventNode> children)
    {
        foreach (var id in numbers)
        {
            if (id == node.EvtId)
                Debugger.LogError($"出现递归事件 : {id}");
            else
                children.Add(GenNode(id));
        }
    }
}
