namespace Duskwharf;

/// <summary>Ways into the game for tools and benchmarks.</summary>
public static class Shortcuts
{
    /// <summary>Starts a new game in a level, past menu, loading picture and prologue. The tables must have been loaded.</summary>
    public static void StartIn(int levelId)
    {
        ChapterManager.Instance.LoadChapterInfoInArchive(DataConfigContainer.Tables.Chapter[0].ID);
        ChapterManager.Instance.UnNewChapter();
        PlayerSys.Instance.Archive!.Player!.CurrentLevelID = levelId;
        ArchiveManager.Instance.MainArchive.PlayTimes++;

        // The title's save notice may still hold control.
        InputControl.OnLoadGame();
        Routines.Run(GlobalGameDataManager.Instance.LoadTemplateConfig());
        SceneLoader.LoadScene(SceneLoader.Game);
    }
}
