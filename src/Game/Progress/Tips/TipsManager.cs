namespace Duskwharf;

public enum TipEnum
{
    E_AddMission,
    E_AddTrail,
    E_AddCompleteMission,
    E_AddNpcInfo,
    E_UpdateNpcInfo,
    E_AddAchievement,
}

/// <param name="Id">Of a mission, trail, person or achievement.</param>
public sealed record ShowTipInfo(TipEnum Type, int Id)
{
    public bool IsAboutMissions => Type < TipEnum.E_AddNpcInfo;
}

/// <summary>Asks for the notices that slide in at the edge of the screen.</summary>
public sealed class TipsManager : ASingleTonClass<TipsManager>
{
    public void AddMission(int misId) => Add(TipEnum.E_AddMission, misId);

    public void AddTrail(int railId) => Add(TipEnum.E_AddTrail, railId);

    public void AddCompleteMission(int misId) => Add(TipEnum.E_AddCompleteMission, misId);

    public void AddNpcInfo(int npcId) => Add(TipEnum.E_AddNpcInfo, npcId);

    public void AddNpcUpdateInfo(int npcId) => Add(TipEnum.E_UpdateNpcInfo, npcId);

    public void AddAchievementInfo(int achievementID) => Add(TipEnum.E_AddAchievement, achievementID);

    private static void Add(TipEnum type, int id) => TipsView.Instance?.AddTips(new(type, id));
}
