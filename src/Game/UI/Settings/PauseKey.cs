namespace Duskwharf;

/// <summary>The pause key stops time and opens the settings, whenever the player has control in a level that can be seen.</summary>
public sealed class PauseKey : GameComponent
{
    private bool isLevelShown, hadControl;

    protected override void OnListen()
    {
        Listen(GameEvent.Level.LevelShowedOver, () => isLevelShown = true);
        Listen<bool>(GameEvent.ItemSystem.OnItemSystemSetEnable, _ => isLevelShown = false);
    }

    protected override void OnFrame()
    {
        // Not in the frame in which control comes back: this same key may have closed a view.
        var mayOpen = hadControl;
        hadControl = isLevelShown && !InputControl.ForceLoseControl && !ChapterManager.Instance.IsNewChapter;
        if (!mayOpen || !hadControl || !InputBase.GetKeyDown(ActionType.Key_ExitGameWinOpen, ActionType.Joypad_ExitGameWinOpen))
            return;
        Clock.TimeScale = 0;
        SettingView.Instance!.Show();
    }
}
