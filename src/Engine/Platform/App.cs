namespace Engine2D;

public static class App
{
    private static readonly PerWorld<End> end = new();

    private enum End
    {
        IsFar,
        IsWanted,

        /// <summary>Everybody has heard of it, and something still keeps the window.</summary>
        IsNear,
        IsHere,
    }

    public static string Version => World.Current.Options.Version;

    public static bool IsForDevelopers => World.Current.Options.ForDevelopers;

    /// <summary>The last frame has run.</summary>
    public static bool IsQuitting => end.Value == End.IsHere;

    internal static bool IsEndWanted => end.Value != End.IsFar;

    public static string Clipboard
    {
        get => World.Current.Host.Clipboard;
        set => World.Current.Host.Clipboard = value;
    }

    /// <summary>
    /// The frame runs to its end; then every <c>OnQuit</c> hook runs, and the process ends. More frames come first if
    /// <see cref="EngineOptions.MayQuit"/> asks for them.
    /// </summary>
    public static void Quit()
    {
        if (end.Value == End.IsFar)
            end.Value = End.IsWanted;
    }

    /// <summary>
    /// For an <c>OnQuit</c> hook with something to bring to its end: the game goes on in one go, and nobody sees, hears or steers it.
    /// </summary>
    /// <param name="longest">In seconds of the game.</param>
    public static void GoOnUnseen(Func<bool> isDone, double longest)
    {
        var host = World.Current.Host;
        host.Mixer?.IsPaused = true;
        Devices.Current.LetGo();
        for (var left = longest; left > 0 && !isDone(); left -= Session.FrameSeconds)
        {
            Guard.Run(static () => Frame.Run(Session.FrameSeconds, isSeen: false));
            host.AwaitWork();
        }
        host.Mixer?.IsPaused = false;
    }

    /// <summary>Between two frames.</summary>
    internal static void QuitIfWanted()
    {
        if (end.Value is End.IsFar or End.IsHere)
            return;
        TellOfEnd();
        end.Value = End.IsHere;
        Guard.Run(static () =>
        {
            if (World.Current.Options.MayQuit?.Invoke() == false)
                end.Value = End.IsNear;
        });
    }

    internal static void ShutDown()
    {
        TellOfEnd();
        end.Value = End.IsHere;
        World.Current.Mailbox.Deliver();
    }

    private static void TellOfEnd()
    {
        if (end.Value >= End.IsNear)
            return;
        end.Value = End.IsNear;
        World.Current.Hooks.Quit();
    }
}
