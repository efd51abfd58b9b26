namespace Duskwharf;

/// <summary>The game's way into the log. Plain lines are notes for whoever reads the code, and are not written.</summary>
public static class Debugger
{
    public const bool IsActive = true;

    public static void Init() { }

    public static void Log(string message) { }

    public static void LogFormat(string format, params ReadOnlySpan<object?> arguments) { }

    public static void LogWarning(string message) => Engine2D.Log.Warning(message);

    public static void LogError(string message) => Engine2D.Log.Error(message);

    public static bool LogControl(LogKind kind) => kind != LogKind.Line;
}
