namespace Duskwharf;

/// <summary>The missions that the working game state holds.</summary>
public sealed class MissionModel : PlainSingleton<MissionModel>
{
    public List<MissionStruct> Held => (PlayerSys.Instance.Archive!.GameMission ??= new()).DataList;

    public bool HasMission(int misId) => Held.Exists(mission => mission.MisId == misId);
}

/// <summary>Notes which missions are held. Their progress is not counted yet, so none is ever complete.</summary>
public sealed class MissionManager : ASingleTonClass<MissionManager>
{
    public void Init() { }

    public bool AddMission(int misId)
    {
        if (MissionModel.Instance.HasMission(misId) || DataConfigContainer.Tables.GetMissionByID(misId) is null)
            return false;
        MissionModel.Instance.Held.Add(new() { MisId = misId, IsNew = true });
        PlayerSys.Instance.Archive!.GameMission!.PullMissionSortList.Add(misId);
        return true;
    }

    public bool IsComplate(int misId, bool isConditionEvent) => false;

    public void UpdateMission(int misId, int progress) => Unbuilt.Skip("progress of mission", misId);

    public void UpdateAllMissionItemId(int itemId, int count) => Unbuilt.Skip("mission progress by item", itemId);
}
