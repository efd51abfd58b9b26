using static Duskwharf.EventRunResult;

namespace Duskwharf;

/// <summary>Runs one node: its wait, its conditions and state table, its effects, and then its children.</summary>
public sealed partial class NewEventHandle(EventTree tree, EventNode node)
{
    private EventExDefine _EvtDef = null!;
    private static EventModel Model => EventModel.Instance;
    private EventState State => Model.GetEventState(node.EvtId);

    private EventRunResult _RunRes
    {
        get;
        set => node.Following = (field = value) switch
        {
            EVENT_RUN_SUCC => _EvtDef.TriggerEventList,
            EVENT_RUN_FAIL => _EvtDef.FailTriggerEventList,
            EVENT_RUN_COMPLATE => _EvtDef.CompleteEventList,
            _ => [],
        };
    }

    /// <summary>The node is handled in a later frame, never inside this call.</summary>
    public void RunNode() => GameRoutines.RunUntilReset(PackRun());

    /// <summary>Decides which children follow.</summary>
    public void PushNextEvent(bool isSucc, bool isComplete) => _RunRes = isComplete ? EVENT_RUN_COMPLATE : isSucc ? EVENT_RUN_SUCC : EVENT_RUN_FAIL;

    /// <summary>Reads the save file again, and goes on from there.</summary>
    public static void ReloadGame()
    {
        ArchiveManager.Instance.LoadArchive();
        Main.Instance!.LoadLastArchive();
    }

    /// <summary>As things stand. Nobody may have to go on from a save with that.</summary>
    public static bool LeadsToFailure(int evtId) => EventModel.Ahead([evtId]).Any(static row => row.FailureID != 0);

    private IEnumerator PackRun()
    {
        if (EventModel.GetNormalEventEx(node.EvtId) is { } row)
        {
            _EvtDef = row;
            if (node.Wait > 0)
                yield return Wait.Seconds(node.Wait);
            if (row.StartSmallGame != 0 && !SolvedPuzzles.Has(row.StartSmallGame))
                yield return LittleGameManager.Instance.Prepare(row.StartSmallGame);

            while (EventTreeManager.Instance.IsHeld || (FillsTheScreen(row) && !InputControl.IsNormalInput()))
                yield return null;
            Guard.Run(Start, $"event {row.ID}");
        }
        else
        {
            Debugger.LogError($"事件 : {node.EvtId} 没有配置");
        }

        // Whatever went wrong, the node ends: else its tree would block its root's number for good.
        OnEventHandleEnd();
    }

    // She may have opened something since the press that led here, and only one of them could be played.
    private static bool FillsTheScreen(EventExDefine row) => row is not { StartSmallGame: 0, SceneLittleGameID: 0, InquiryGameID: 0, ChangeAniScene: 0, QTEID: 0 };

    private void Start()
    {
        Log.Info("开始处理事件 : " + node.EvtId);
        if (State == EventState.Complate)
            return;
        if (ConditionEventHandle())
        {
            HandleMaxTriggerCount();
            GameEventHandle();
        }
        if (_EvtDef is not { ExecuteLoseCtrl: LoseCtrlType.LoseCtrl_Normal, ExecuteQuestOpera: QuestType.Quest_Normal })
            GameRoutines.RunUntilReset(ExecuteWaitHandle());
    }

    private bool ConditionEventHandle()
    {
        var row = _EvtDef;
        var isOpen = ConditionsHold(row);
        var isSettled = isOpen && SolvedPuzzles.Has(row.StartSmallGame);
        var holds = isOpen && !isSettled;
        var next = holds ? row.SuccCaseStateEnum : row.FailCaseStateEnum;
        if (row.AllStateEnum.IndexOf(State) is >= 0 and var place && place < next.Count)
            Model.SetEventState(row.ID, next[place]);
        row.OpenNpcInfoHistoryList.ForEach(field => HistoryManager.Instance.SetNpcHistoryItemIsShow(row.OpenNpcId, field, true));
        EventSubject.Instance.NotifyEx(row.ID, State);

        var isUsedUp = row.MaxTriggerCount != 0 && Model.GetEventTriggerCount(row.ID) >= row.MaxTriggerCount;
        _RunRes = isUsedUp || State == EventState.Complate ? EVENT_RUN_COMPLATE : holds ? EVENT_RUN_SUCC : EVENT_RUN_FAIL;
        if (isSettled)
            node.Following = [SolvedPuzzles.Remark];
        return holds;
    }

    // Counted, so that every condition is read: reading a state makes its record.
    internal static bool ConditionsHold(EventExDefine row) => 0 ==
        row.IF_Item.Zip(row.IF_ItemCount).Count(need => ItemManager.Instance.GetItemCount(need.First) < need.Second)
        + row.IF_Mission.Count(mission => mission != 0 && !MissionManager.Instance.IsComplate(mission, true))
        + row.IF_Event.Zip(row.IF_EventExecuteEnum).Count(need => need.First != 0 && Model.GetEventState(need.First) != need.Second);

    private void HandleMaxTriggerCount()
    {
        Model.AddEventTriggerCount(_EvtDef.ID, 1);
        if (_EvtDef.MaxTriggerCount >= 1 && Model.GetEventTriggerCount(_EvtDef.ID) >= _EvtDef.MaxTriggerCount)
            Model.SetEventState(_EvtDef.ID, EventState.Complate);
    }

    // A reset ends it, or it would take control from her in the game that comes next.
    private IEnumerator ExecuteWaitHandle()
    {
        if (_EvtDef.ExecuteWaitTime > 0)
            yield return Wait.Seconds(_EvtDef.ExecuteWaitTime);
        PoseAndControl(_EvtDef.ExecuteQuestOpera, _EvtDef.ExecuteLoseCtrl);
    }

    private void OnEventHandleEnd()
    {
        var children = _RunRes switch { EVENT_RUN_FAIL => node.FailNode, EVENT_RUN_COMPLATE => node.ComplateNode, _ => node.SuccNode };
        children.AddRange((node.Following ?? []).Select(GenEventTree.GenNode));
        tree.EventNodeCount += children.Count;
        (node.IsRun, node.RunRes) = (true, _RunRes);
        children.ForEach(child => tree.AddReadyRunNode(node.EvtId, child));
        tree.OnNodeUnitRunComplate(node);
    }
}
