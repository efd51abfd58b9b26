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
    private Action? stopListening;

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

    public void Init()
    {
        stopListening?.Invoke();
        stopListening = EventDispatcher.Lend(GameEvent.TriggerEventSystem.OnPushEvent, (Action<int>)AcceptGameEvent)
            + EventDispatcher.Lend(GameEvent.TriggerEventSystem.OnPushObtainEvent, (Action<int, EventObtainMsgParams>)ObtainGameEventHandle.HandleObtainGameEvent);
    }

    /// <summary>A number without a row, or whose tree is still running, is refused and not remembered.</summary>
    public void AcceptGameEvent(int evtId)
    {
        if (IsFilterEvent(evtId))
            Debugger.LogError("事件过滤 : " + evtId);
        else
            GenEventTree.GenTree(evtId);
    }

    public bool IsFilterEvent(int evtId) => EventModel.GetNormalEventEx(evtId) is null || EventTreeManager.Instance.IsFilterEvent(evtId);

    public void OnGenEventTreeComplate(EventTree newEventTree)
    {
        EventTreeManager.Instance.AddEventTree(newEventTree.Root.EvtId, newEventTree);
        EventTreeManager.Instance.RunTree(newEventTree.Root.EvtId);
    }
}

public static class GenEventTree
{
    public static void GenTree(int rootEvtId) => NewEventListener.Instance.OnGenEventTreeComplate(new(GenNode(rootEvtId)));

    public static EventNode GenNode(int nodeEvtId) => new(nodeEvtId);
}
