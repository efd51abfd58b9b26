using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>The rules of granting. Achievements belong to the save file, and no load takes them back.</summary>
public sealed class AchievementManager : PlainSingleton<AchievementManager>
{
    private const int AllOthers = 0;

    private static readonly int[] domesticOnly = [74, 75, 76, 77], savedAtOnce = [73, 76, 77];

    /// <summary>In the order in which they were granted.</summary>
    public static List<AchievementDataStruct> Records => (ArchiveManager.Instance.MainArchive.HistoryGame ??= new()).AcquiredAchivement;

    /// <summary>The rows that exist on this channel.</summary>
    public static IEnumerable<AchievementAPIDefine> Rows =>
        DataConfigContainer.Tables.AchievementAPI.Where(row => PlatformHelper.IsUsingOtherFunc() || !domesticOnly.Contains(row.ID));

    public bool IsGetAchieve(int id) => Records.Exists(record => record.ID == id);

    /// <summary>Does nothing outside the game scene.</summary>
    public void UnlockAchievement(int id)
    {
        Debugger.Log($"获取到成就 ==> {id}");
        if (GameAchievementSystem.Instance is not { } view || !view.OnAchievementAcquired(id))
            return;
        if (Rows.All(row => row.ID == AllOthers || IsGetAchieve(row.ID)))
            view.OnAchievementAcquired(AllOthers);
        if (savedAtOnce.Contains(id) && PlayerSys.Instance.Archive is not null)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }
}
