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

    /// <summary>From the moment in which it is handled, what follows it. Empty where somebody else pushes that, or nothing follows.</summary>
    public List<int>? Following { get; set; }

    /// <summary>Seconds until it may be handled, from its start on.</summary>
    public float Wait { get; set; }

    /// <summary>The time at which they are over.</summary>
    public double Due { get; set; }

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

    /// <summary>What it has yet to do, and when.</summary>
    public IEnumerable<(int Event, double Due)> ToCome =>
        RunNode.SelectMany(static node => node.Following?.Select(static id => (id, Clock.Now + WaitOf(id))) ?? [(node.EvtId, node.Due)]);

    /// <summary>Runs events as if all of them followed the root. They wait anew, but none for less time than those that come before it.</summary>
    public void RunAll(IEnumerable<int> events, Action<int> callback)
    {
        _OnRunComplateAction = callback;
        var longest = 0f;
        foreach (var id in events)
            Start(new(id), longest = Math.Max(longest, WaitOf(id)));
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

    private static float WaitOf(int evtId) => EventModel.GetNormalEventEx(evtId)?.TriggerWaitTime ?? 0;

    private void Start(EventNode node) => Start(node, WaitOf(node.EvtId));

    private void Start(EventNode node, float wait)
    {
        (node.Wait, node.Due) = (wait, Clock.Now + wait);
        RunNode.Add(node);
        new NewEventHandle(this, node).RunNode();
    }
}

/// <summary>What the story has yet to do. It is in every save until it is paid or dropped, and is paid once.</summary>
public sealed class Debt(List<int> events) : IMortal
{
    public bool Exists { get; private set; } = true;

    public void Pay()
    {
        if (!Exists)
            return;
        Drop();
        events.ForEach(NewEventListener.PushIfAny);
    }

    public void Drop() => Exists = false;
}

/// <summary>The running trees, by the number of their root.</summary>
public sealed class EventTreeManager : PlainSingleton<EventTreeManager>
{
    /// <summary>The root of what a save has kept. No event has this number.</summary>
    private const int FromASave = 0;

    // In the order in which they have begun.
    private readonly OrderedDictionary<int, EventTree> _AllEventTree = [];
    private readonly List<(IMortal One, Action<StoryToCome>? Note)> awaited = [];

    /// <summary>Also while somebody has yet to push what follows.</summary>
    public bool IsAnyRunning => _AllEventTree.Count > 0 || awaited.Exists(static wait => wait.One.Exists);

    /// <summary>Something is handled in the next frame, if nothing holds it up.</summary>
    public bool IsAnyDue => _AllEventTree.Values.Any(static tree => tree.ToCome.Any(static next => next.Due <= Clock.Now));

    /// <summary>For a save in this moment: what would be lost if it kept nothing but states.</summary>
    public StoryToCome? ToCome
    {
        get
        {
            var story = new StoryToCome { IsInOrder = true };
            story.EventList.AddRange(_AllEventTree.Values.SelectMany(static tree => tree.ToCome).OrderBy(static next => next.Due).Select(static next => next.Event));
            foreach (var (one, note) in awaited)
            {
                if (one.Exists)
                    note?.Invoke(story);
            }
            story.EventList.RemoveAll(static id => id == 0 || NewEventHandle.LeadsToFailure(id));

            // Without anything that could end it, it has to be told anew.
            story.IsInMovie &= story is not { EventList: [], DialogList: [] };
            return story is { EventList: [], DialogList: [], HintList: [], FilmList: [], MovieList: [], NextChapterID: 0, QTEID: 0, CaseID: 0 } ? null : story;
        }
    }

    /// <summary>No node is handled until the next reset.</summary>
    public bool IsHalted { get; private set; }

    /// <summary>
    /// No node is handled now. While the menu is open, time stands still, and so would whatever the story opened over it. A page that
    /// closes over the menu lets time run for the rest of its frame. And what a cut-scene has begun belongs to it: after a load, nothing
    /// goes on before that is shown again.
    /// </summary>
    public bool IsHeld => IsHalted || Clock.TimeScale == 0 || Clock.Step == 0 || MovieScenesManager.IsComingBack;

    public void Init()
    {
        _AllEventTree.Clear();

        // What the last game owed is not paid to the next one.
        awaited.ForEach(static wait => (wait.One as Debt)?.Drop());
        awaited.Clear();
        IsHalted = false;
    }

    /// <summary>After a failure she goes back to where she was last safe. Until then nobody may speak over the way back, and nothing may take that save's place.</summary>
    public void Halt()
    {
        IsHalted = true;
        ArchiveManager.Instance.GoBackToSafety();
    }

    /// <summary>Goes on from a save, once its level is there.</summary>
    public void GoOn(StoryToCome? story)
    {
        if (story is null)
            return;
        MovieScenesManager.GoOn(story);

        // Arriving may have started one of them already. And what begins by itself meanwhile must not be refused for their sake.
        if (story.EventList.FindAll(id => !IsFilterEvent(id)) is { Count: > 0 } events)
            (_AllEventTree[FromASave] = new(new(FromASave))).RunAll(events, OnRunTreeComplate);
        for (var i = 0; i < story.DialogList.Count; i++)
            ConversationManager.GoOn(story.TalkList.ElementAtOrDefault(i), story.DialogList[i]);
        story.HintList.ForEach(static hint => HintManager.Instance?.OpenHint(hint));
        for (var i = 0; i < story.FilmList.Count; i++)
            NewEventHandle.ShowFilm(story.FilmList[i], i == 0 ? story.FilmPlace : 0);
        if (story.QTEID != 0)
            EventDispatcher.TriggerEvent(GameEvent.Player.QTE, story.QTEID);
        if (story.CaseID != 0)
            CaseReductionManager.Instance?.ShowEnding(story.CaseID);
    }

    /// <summary>Whoever will push events later owes them from now on.</summary>
    /// <param name="note">What a save keeps in their place.</param>
    /// <param name="payer">When this goes, it is paid at the latest. For what may be put away without being asked.</param>
    public Debt Owe(List<int> events, Action<StoryToCome>? note = null, IMortal? payer = null)
    {
        var debt = new Debt(events);
        Await(debt, note ?? (story => story.EventList.AddRange(events)));
        if (payer is not null)
            Routines.Run(UntilPaid(), payer).Ended += debt.Pay;
        return debt;

        IEnumerator UntilPaid()
        {
            yield return Wait.Until(() => !debt.Exists);
        }
    }

    /// <summary>Whatever shows something now and pushes events when it ends says so here.</summary>
    /// <param name="note">Writes down, for a save in between, what is still to come of it.</param>
    public void Await(IMortal one, Action<StoryToCome>? note = null)
    {
        awaited.RemoveAll(static wait => !wait.One.Exists);
        awaited.Add((one, note));
    }

    /// <summary>Does something when it is time for that: now, or as soon as it is. Those who wait for the same take turns.</summary>
    /// <param name="note">As for <see cref="Await"/>.</param>
    public void When(Func<bool> isTime, Action act, Action<StoryToCome> note)
    {
        if (IsNow())
            act();
        else
            Await(GameRoutines.RunUntilReset(Steps()), note);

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
