namespace Duskwharf;

/// <summary>What tools, tests and benchmarks need of the game: a way in, and what counts as a fault.</summary>
public static class Shortcuts
{
    /// <summary>The event that opens the whole town, for whoever wants to see it without its story.</summary>
    public const int EveryDoorIsOpen = 11000500;

    /// <summary>The button that says yes to what is asked. None while nothing is, or something lies over the question.</summary>
    public static SceneObject? Yes
    {
        get
        {
            var yes = CommonlyUseExitView.Instance is { IsOpening: true } common ? common.PositiveButton.Object
                : LittleGameExitView.Instance is { IsOpening: true } leaving ? leaving.PositiveButton?.Object
                : Scene.FindComponent<NewGameTipView>()?.ConfirmButton.Object;
            return yes is not null && InputControl.IsOnTop(yes) ? yes : null;
        }
    }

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

    /// <summary>A lost arcade game and what has been passed are logged as errors too, and are none.</summary>
    public static bool IsFault(LogEntry entry) => entry.IsFailure
        && !entry.Text.Contains(PlatformGameManager.GameOver) && !entry.Text.TrimEnd('!').EndsWith("通过", StringComparison.Ordinal);
}
