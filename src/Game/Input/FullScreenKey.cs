namespace Duskwharf;

/// <summary>F11 switches between window and full screen, anywhere in the game, and the choice is kept.</summary>
public sealed class FullScreenKey : ComponentSingleton<FullScreenKey>
{
    protected override void OnFrame()
    {
        if (!Keys.Down("f11"))
            return;
        var wanted = Display.FullScreen = !Display.FullScreen;
        if (!ArchiveManager.Instance.HasArchive)
            return;
        GameSettingManager.Instance.Settings.FullScreen = wanted;
        ArchiveManager.Instance.SaveArchive();
    }
}
