using System.Diagnostics;

namespace Duskwharf;

/// <summary>
/// The game's way into the log. Plain lines are notes for whoever hunts something: only a build with the symbol NOTES writes
/// them, and any other leaves out the calls with all that they would put together.
/// </summary>
public static class Debugger
{
    public const bool IsActive = true;

    private const string Notes = "NOTES";

    public static void Init() { }

    [Conditional(Notes)]
    public static void Log(string message) => Engine2D.Log.Info(message);

    [Conditional(Notes)]
    public static void LogFormat(string format, params ReadOnlySpan<object?> arguments) => Log(string.Format(format, arguments));

    public static void LogWarning(string message) => Engine2D.Log.Warning(message);

    public static void LogError(string message) => Engine2D.Log.Error(message);

    public static bool LogControl(LogKind kind) => kind != LogKind.Line;
}
