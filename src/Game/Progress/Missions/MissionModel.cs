namespace Duskwharf;

/// <summary>The missions that the working game state holds. One that is done stays, with full slots.</summary>
public sealed class MissionModel : ASingleTonClass<MissionModel>
{
    private static GameMissionData Data => PlayerSys.Instance.Archive is { } state ? state.GameMission ??= new() : new();

    private static Config Tables => DataConfigContainer.Tables;

    public void LoadMission()
    {
        if (PlayerSys.Instance.Archive is null)
            Debugger.LogError("MissionModel : LoadMission => GetArchiveData is Null");
    }

    /// <summary>What she holds already counts.</summary>
    public bool AddMission(int misId)
    {
        var row = GetNormalMission(misId);
        var counted = row is { Type: MissionType.Mission_Item } ? row.ItemNeeds : null;
        var refusal = HasMission(misId) ? "MissionModel : AddMission => Repeat Add Mission"
            : row is null ? $"MissionModel : AddMission => Mission Normal Define Not Exist misId : {misId}"
            : counted?.Where(item => ItemModel.GetNormalItemInfoDefine(item) is null).Select(item => $"Add Mission : {misId} -> Item Id : {item} InExistence").FirstOrDefault();
        if (refusal is not null)
        {
            Debugger.LogError(refusal);
            return false;
        }
        var record = new MissionStruct { MisId = misId, IsNew = true, Completion = row is { MaxProgress: [], ItemNeeds: [] } ? MissionStruct.Over : MissionStruct.Open };
        record.Progress.AddRange(new int[counted?.Count ?? 1]);
        Data.DataList.Add(record);
        Data.PullMissionSortList.Add(misId);
        foreach (var item in ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Where(item => row!.ItemNeeds.Contains(item.ID)))
            SetMisProgress(misId, ItemModel.Instance.GetItemCount(item.ID), row!.ItemNeeds.IndexOf(item.ID));
        return true;
    }

    public bool HasMission(int misId) => Find(misId) is not null;

    public bool IsIng(int misId) => HasMission(misId);

    /// <summary>Only the slots count here, not the events.</summary>
    public bool IsComplate(int misId) =>
        HasMission(misId) && GetNormalMission(misId) is { } row && Enumerable.Range(0, row.MaxProgress.Count).All(slot => IsComplate(misId, slot));

    public bool IsComplate(int misId, int index) =>
        GetMisProgress(misId, index) is >= 0 and var progress && GetNormalMission(misId)?.MaxProgress is { } targets
        && index < targets.Count && progress >= targets[index];

    /// <summary>It has been completed, with its tip and its event. An earlier version kept no note of that: what is complete there counts.</summary>
    public bool IsOver(int misId) => Find(misId)?.Completion switch
    {
        null => false,
        MissionStruct.Open => false,
        MissionStruct.Over => true,
        _ => MissionManager.Instance.IsComplate(misId, isConditionEvent: true),
    };

    public void NoteOver(int misId) => Find(misId)?.Completion = MissionStruct.Over;

    /// <summary>Adds to a slot. Progress never goes down, and may pass its target.</summary>
    public void SetMisProgress(int misId, int progress, int index)
    {
        if (Find(misId) is not { } record || progress < 0 || IsComplate(misId))
            return;
        if (GetMisProgress(misId, index) == -1)
            Debugger.LogError("MissionModel : SetMisProgress => Mission Didn't Receive");
        else
            record.Progress[index] += progress;
    }

    /// <summary>Ends a mission, and no later progress completes it again.</summary>
    public void SetMisProgressComplate(int misId)
    {
        if (Find(misId)?.Progress is not { } slots || GetNormalMission(misId) is not { } row)
            return;
        slots.RemoveRange(0, Math.Min(slots.Count, row.MaxProgress.Count));
        slots.InsertRange(0, row.MaxProgress);
        NoteOver(misId);
    }

    /// <summary>-1 when it is not held, or has no such slot.</summary>
    public int GetMisProgress(int misId, int index) => Find(misId)?.Progress is { } slots && index >= 0 && index < slots.Count ? slots[index] : -1;

    /// <summary>True only the first time that it is asked.</summary>
    public bool IsNew(int misId)
    {
        if (Find(misId) is not { IsNew: true } record)
            return false;
        record.IsNew = false;
        return true;
    }

    public bool IsNewByGroup(int groupId) => GetNormalMissionGroup(groupId)?.MissionList.Exists(IsNew) == true;

    public bool IsComplateGroup(int groupId) => GetNormalMissionGroup(groupId)?.MissionList.TrueForAll(IsComplate) == true;

    /// <summary>The groups of all missions that she has been given, the newest first.</summary>
    public List<MissionGourpDefine> GetAllPullMission() =>
        [.. Enumerable.Reverse(Data.PullMissionSortList).Select(GroupOf).OfType<MissionGourpDefine>().Distinct()];

    /// <summary>What is still to do, the oldest first.</summary>
    public List<MissionDefine> GetAllIngMission() =>
        [.. Data.PullMissionSortList.Where(id => !IsOver(id)).Select(GetNormalMission).OfType<MissionDefine>()];

    public List<MissionDefine> GetAllNormalMissions() => Tables.Mission;

    public int GetPullMissionSortIndex(int misId) => Data.PullMissionSortList.IndexOf(misId);

    public MissionDefine? GetNormalMission(int misId) => Tables.GetMissionByID(misId);

    public MissionGourpDefine? GetNormalMissionGroup(int groupId) => Tables.GetMissionGourpByID(groupId);

    public int GetGroupIdByMisId(int misId)
    {
        var group = GroupOf(misId);
        if (group is null)
            Debugger.LogError("没找到对应的MisGroup");
        return group?.ID ?? -1;
    }

    private static MissionGourpDefine? GroupOf(int misId) => Tables.MissionGourp.Find(group => group.MissionList.Contains(misId));

    // The HUD asks in every frame, so without a closure.
    private static MissionStruct? Find(int misId)
    {
        foreach (var record in Data.DataList)
        {
            if (record.MisId == misId)
                return record;
        }
        return null;
    }
}
