namespace Engine2D;

/// <summary>Calls somebody else's code, so that an exception is logged and ends that call only.</summary>
public static class Guard
{
    public static void Run(Action action, object? about = null) => Run(static action => action(), action, about);

    public static void Run<T>(Action<T> action, T argument, object? about = null)
    {
        try
        {
            action(argument);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, about);
        }
    }
}
