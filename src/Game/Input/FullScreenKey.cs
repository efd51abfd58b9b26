namespace Duskwharf;

/// <summary>F11 switches between window and full screen, anywhere in the game. That choice is kept, and so is the window's size.</summary>
public sealed class FullScreenKey : ComponentSingleton<FullScreenKey>
{
    private const string WidthKey = "WindowWidth", HeightKey = "WindowHeight", MaximizedKey = "WindowIsMaximized";

    protected override void Init()
    {
        // The display may be another one today.
        var (most, width, height) = (Display.DesktopSize, Stored.GetInt(WidthKey), Stored.GetInt(HeightKey));
        if (width > 0 && height > 0)
            Display.SetSize(Math.Min(width, most.Width), Math.Min(height, most.Height));
        Display.Maximized = Stored.GetInt(MaximizedKey) > 0;
    }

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

    protected override void OnQuit()
    {
        Stored.SetInt(WidthKey, Display.Size.Width);
        Stored.SetInt(HeightKey, Display.Size.Height);
        Stored.SetInt(MaximizedKey, Display.Maximized ? 1 : 0);
    }
}
