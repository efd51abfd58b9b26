namespace Duskwharf;

/// <summary>The pause key stops time and opens the settings, whenever the player has control in a level that can be seen.</summary>
public sealed class PauseKey : GameComponent
{
    private bool isLevelShown, hadControl, hasPaused;

    /// <summary>She is free to walk, or has paused the game herself.</summary>
    public bool IsAtRest => isLevelShown && !ChapterManager.Instance.IsNewChapter && (hasPaused || !InputControl.ForceLoseControl);

    protected override void OnListen()
    {
        Listen(GameEvent.Level.LevelShowedOver, () => isLevelShown = true);
        Listen<bool>(GameEvent.ItemSystem.OnItemSystemSetEnable, _ => isLevelShown = false);
    }

    protected override void OnFrame()
    {
        // Not in the frame in which control comes back: this same key may have closed a view.
        var mayOpen = hadControl;
        hasPaused &= Clock.TimeScale == 0;
        hadControl = IsAtRest && !hasPaused;
        if (!mayOpen || !hadControl || !InputControl.GetExitGameWinOpenKeyDown())
            return;
        (Clock.TimeScale, hasPaused) = (0, true);
        SettingView.Instance!.Show();
    }
}
