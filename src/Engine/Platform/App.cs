namespace Engine2D;

public static class App
{
    private static readonly PerWorld<bool> quitting = new();

    public static string Version => World.Current.Options.Version;

    public static bool IsForDevelopers => World.Current.Options.ForDevelopers;

    public static bool IsQuitting => quitting.Value;

    public static string Clipboard
    {
        get => World.Current.Host.Clipboard;
        set => World.Current.Host.Clipboard = value;
    }

    /// <summary>The frame runs to its end; then every <c>OnQuit</c> hook runs, and the process ends.</summary>
    public static void Quit() => quitting.Value = true;

    internal static void ShutDown()
    {
        Quit();
        World.Current.Hooks.Quit();
        World.Current.Mailbox.Deliver();
    }
}
