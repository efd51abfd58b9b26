namespace Duskwharf;

/// <summary>So far it only notes achievements in the save file's root.</summary>
public sealed class AchievementManager : PlainSingleton<AchievementManager>
{
    public void UnlockAchievement(int id)
    {
        var unlocked = (ArchiveManager.Instance.MainArchive.HistoryGame ??= new()).AcquiredAchivement;
        if (!unlocked.Exists(achievement => achievement.ID == id))
            unlocked.Add(new() { ID = id, AcquiredTime = Clock.Utc.ToFileTimeUtc() });
    }
}
