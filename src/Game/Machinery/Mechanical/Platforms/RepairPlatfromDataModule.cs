/*
 * Finds a level's saved platform data by its number, and creates what is missing on first access,
 * so that even a read can add an entry to the archive.
 */
namespace Duskwharf;

/// <summary>Where the save keeps the platforms.</summary>
public sealed class RepairPlatfromDataModule : PlainSingleton<RepairPlatfromDataModule>
{
    public RepairPlatformSystemData ArchiveData => PlayerSys.Instance.Archive!.RepairPlatformArchiveData ??= new();

    public RepairPlatformLevelData GetCurLevelArchiveData(int levelID)
    {
        if (ArchiveData.LevelList.Find(level => level.LevelID == levelID) is { } known)
            return known;
        ArchiveData.LevelList.Add(new() { LevelID = levelID });
        return ArchiveData.LevelList[^1];
    }
}
