namespace Duskwharf;

/// <summary>The pause key stops time and opens the settings, whenever the player has control in a level that can be seen.</summary>
public sealed class PauseKey : GameComponent
{
    private bool isLevelShown;

    protected override void OnListen()
    {
        Listen(GameEvent.Level.LevelShowedOver, () => isLevelShown = true);
        Listen<bool>(GameEvent.ItemSystem.OnItemSystemSetEnable, _ => isLevelShown = false);
    }

    protected override void OnFrame()
    {
        if (!isLevelShown || InputControl.ForceLoseControl || ChapterManager.Instance.IsNewChapter
            || !InputBase.GetKeyDown(ActionType.Key_ExitGameWinOpen, ActionType.Joypad_ExitGameWinOpen))
            return;
        Clock.TimeScale = 0;
        SettingView.Instance!.Show();
    }
}
