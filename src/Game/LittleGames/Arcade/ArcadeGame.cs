namespace Duskwharf;

/// <summary>
/// A game of the cabinet that nobody wins: it is played for its best score, which belongs to the save file and not to one
/// story in it. It stands still while anything lies over it.
/// </summary>
public abstract class ArcadeGame : PlainLittleGame
{
    private const int Achievement = 2, GoodScore = 29;

    private bool isBestUnsaved;

    public override bool StandsStill => _LoseControl;

    public override bool AsksBeforeLeaving => IsInRun;

    /// <summary>There is a run that would be lost.</summary>
    protected abstract bool IsInRun { get; }

    protected abstract int BestScore { get; set; }

    protected static Archive Scores => ArchiveManager.Instance.MainArchive;

    /// <summary>For a template that lets it be won.</summary>
    public void OnSuccess() => Solve();

    protected override void Open()
    {
        AudioManager.Instance?.PauseMusic();
        ShowFirstLine(() => RunNow(ReadInput()));
    }

    /// <summary>Reads the keys of the state that the game is in. Called in every frame in which it takes input.</summary>
    protected abstract void HandleState();

    protected abstract void ShowBestScore();

    /// <summary>Keeps the run's score if it is the best.</summary>
    protected void NoteScore(int score)
    {
        if (score <= BestScore)
            return;
        BestScore = score;
        isBestUnsaved = true;
        ShowBestScore();
        CheckAchievement();
    }

    /// <summary>Puts a new best score on the disk. What the story has not saved yet stays unsaved.</summary>
    protected void SaveBestScore()
    {
        if (isBestUnsaved)
            StoreBestScore();
        isBestUnsaved = false;
    }

    protected virtual void StoreBestScore() => ArchiveManager.Instance.SaveArchive();

    protected override void OnDestroying()
    {
        SaveBestScore();
        AudioManager.Instance?.UnPauseMusic();
    }

    protected override void OnQuit() => SaveBestScore();

    private static void CheckAchievement()
    {
        if (Scores is { TowerClimbScore: > GoodScore, SpaceTunnelScore: > GoodScore })
            AchievementManager.Instance.UnlockAchievement(Achievement);
    }

    // Not in its first frame: the key that has closed the first line is still down.
    private IEnumerator ReadInput()
    {
        while (true)
        {
            yield return null;
            if (TakesInput)
                HandleState();
        }
    }
}
