using static Duskwharf.UserOperView;

namespace Duskwharf;

/// <summary>
/// Gives missions, feeds their progress, and tells the HUD, the tips and the story. Nothing watches events for a mission:
/// its conditions are looked at when progress reaches it.
/// </summary>
public sealed class MissionManager : ASingleTonClass<MissionManager>
{
    private Func<bool>? ViewInputHandleCall;

    public MissionManager() =>
        EventDispatcher.RegEventListener<Func<bool>>(GameEvent.MissionSystem.OnMissionSetViewInputHandleCall, SetViewInputHandleCall);

    private static MissionModel Model => MissionModel.Instance;

    /// <summary>The event at that place of the row's list is in the state that the row asks for.</summary>
    public static bool IsEventNeedMet(MissionDefine row, int index) =>
        (int)EventModel.Instance.GetEventState(row.EventNeeds[index]) == row.EventState.ElementAtOrDefault(index);

    /// <summary>The list says by now that this is needed, too.</summary>
    public static bool IsEventNeedTold(MissionDefine row, int index) => !row.IsInOrder || Enumerable.Range(0, index).All(before => IsEventNeedMet(row, before));

    public void Init() => Model.LoadMission();

    public bool AddMission(int misId)
    {
        if (!Model.AddMission(misId))
            return false;
        TellHud(MissionState.ADD, misId);
        TipsManager.Instance.AddMission(misId);
        if (Model.GetNormalMission(misId) is { ItemNeeds: not [] })
            ComplateMission(misId, setProgress: false);
        return true;
    }

    public void UpdateMission(int misId, int itemId, int progress) => Advance(misId, progress, Model.GetNormalMission(misId)?.ItemNeeds.IndexOf(itemId) ?? -1);

    /// <summary>For a mission that needs no items.</summary>
    public void UpdateMission(int misId, int progress) => Advance(misId, progress, Model.GetNormalMission(misId) is { ItemNeeds: [] } ? 0 : -1);

    public void UpdateAllMissionItemId(int itemId, int itemCount)
    {
        foreach (var row in Model.GetAllNormalMissions().Where(row => Model.GetMisProgress(row.ID, row.ItemNeeds.IndexOf(itemId)) != -1))
            UpdateMission(row.ID, itemId, itemCount);
    }

    public bool IsComplate(int misId, bool isConditionEvent) => Model.IsComplate(misId) && (!isConditionEvent || AreEventNeedsMet(misId));

    public bool IsConditionComplate(int misId, int index) => Model.IsComplate(misId, index);

    /// <param name="setProgress">Fills the slots, in place of asking whether they are full.</param>
    public bool ComplateMission(int misId, bool setProgress)
    {
        if (!(setProgress ? Model.HasMission(misId) : Model.IsComplate(misId) && !Model.IsOver(misId)) || !AreEventNeedsMet(misId))
            return false;
        if (setProgress)
            Model.SetMisProgressComplate(misId);
        Model.NoteOver(misId);
        TipsManager.Instance.AddCompleteMission(misId);
        TellHud(MissionState.COMPLETE, misId);
        NewEventListener.PushIfAny(Model.GetNormalMission(misId)!.TriggerEvent);
        return true;
    }

    public void SetViewInputHandleCall(Func<bool> callback) => ViewInputHandleCall = callback;

    public bool ViewInputHandle() => ViewInputHandleCall?.Invoke() ?? true;

    public void OpenMissionView() => EventDispatcher.TriggerEvent(GameEvent.MissionSystem.OnMissionViewOpen);

    public void CloseMissionView() => EventDispatcher.TriggerEvent(GameEvent.MissionSystem.OnMissionViewClose);

    internal static void TakeRelatedItems(MissionDefine row) =>
        row.RelatedItems.ForEach(item => ItemManager.Instance.GainItem(item, -ItemManager.Instance.GetItemCount(item)));

    private static bool AreEventNeedsMet(int misId) =>
        Model.GetNormalMission(misId) is { } row && Enumerable.Range(0, row.EventNeeds.Count).All(index => IsEventNeedMet(row, index));

    private static void TellHud(MissionState state, int misId) =>
        UIManager.Instance?.UpdateUIByType(UIType.UI_USEROPERVIEW, null, OperCode.MISSIONUPDATE, state, misId);

    private void Advance(int misId, int progress, int slot)
    {
        // Full slots are not the end: what the mission waits for in the story may have come true since.
        if (slot < 0 || Model.IsOver(misId))
            return;
        Model.SetMisProgress(misId, progress, slot);
        ComplateMission(misId, setProgress: false);
    }
}

/// <summary>As its level starts, closes missions without a word and takes their items away.</summary>
public sealed class MissionCleaner : Component
{
    public List<int> DeleteMissionIds = [];

    protected override void OnStartup()
    {
        foreach (var row in MissionModel.Instance.GetAllIngMission().Where(row => DeleteMissionIds.Contains(row.ID)))
        {
            MissionModel.Instance.SetMisProgressComplate(row.ID);
            MissionManager.TakeRelatedItems(row);
        }
    }
}
