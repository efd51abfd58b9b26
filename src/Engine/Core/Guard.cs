namespace Engine2D;

/// <summary>Calls somebody else's code, so that an exception is logged and ends that call only.</summary>
public static class Guard
{
    [ThreadStatic] private static object? running;

    /// <summary>Whose hook, routine or handler runs now. Nobody's in what a test or a tool does by itself.</summary>
    public static IMortal? Running => running as IMortal;

    public static void Run(Action action, object? about = null) => Run(static action => action(), action, about);

    public static void Run<T>(Action<T> action, T argument, object? about = null)
    {
        var caller = Enter(about ?? running);
        try
        {
            action(argument);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, about);
        }
        running = caller;
    }

    /// <summary>Gives whoever was running, to be entered again afterwards.</summary>
    internal static object? Enter(object? one)
    {
        (var before, running) = (running, one);
        return before;
    }
}
