using System.Text;

namespace Duskwharf.ExtensionX;

/// <summary>
/// Sits on the game's log: gives each entry a time, hands it to whoever has registered, and can keep it in a file. It also
/// takes lines of its own, which the game's log never sees.
/// </summary>
public static class Log
{
    private const int ErrorType = (int)LogKind.Error, WarningType = (int)LogKind.Warning, LineType = (int)LogKind.Line;

    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>Gets a line, its stack trace and the number of its kind. An exception counts as an error.</summary>
    public delegate void LogCallbackHandler(string line, string stackTrace, int type);

    /// <summary>Whether the registered callbacks are called.</summary>
    public static ref bool LogCallback => ref state.Value.LogCallback;

    /// <summary>The kept lines are dropped when they have more characters than that.</summary>
    public static ref int CacheSize => ref state.Value.CacheSize;

    public static ref bool EnabledInfo => ref state.Value.EnabledInfo;
    public static ref bool EnabledWaring => ref state.Value.EnabledWaring;
    public static ref bool EnabledError => ref state.Value.EnabledError;
    public static ref bool UseUlog => ref state.Value.UseUlog;

    /// <summary>When a file is opened, "name" becomes the product's name and each "T" the time.</summary>
    public static ref string LogFileName => ref state.Value.LogFileName;

    /// <summary>Opens a file for the lines, and closes it. An older file is never touched.</summary>
    public static bool WriteLog
    {
        get => state.Value.File is not null;
        set
        {
            if (value == WriteLog)
                return;
            state.Value.File?.Dispose();
            state.Value.File = value ? OpenFile() : null;
        }
    }

    public static void Initialize()
    {
        if (state.Value.IsInitialized)
            return;
        state.Value.IsInitialized = true;
        Engine2D.Log.Written += OnEntry;
    }

    public static void Destroy()
    {
        if (!state.Value.IsInitialized)
            return;
        state.Value.IsInitialized = WriteLog = false;
        Engine2D.Log.Written -= OnEntry;
    }

    public static void RegisterLogCallback(LogCallbackHandler callback) => state.Value.Callbacks += callback;

    public static void UnRegisterLogCallback(LogCallbackHandler callback) => state.Value.Callbacks -= callback;

    public static void Info(string message, object? context = null) => PrintIf(EnabledInfo, message, "Info", LineType);

    public static void Waring(string message, object? context = null) => PrintIf(EnabledWaring, message, "Warring", WarningType);

    public static void Error(string message, object? context = null) => PrintIf(EnabledError, message, "Error", ErrorType);

    public static void Print(string message, string tag, int type) => Pass(message, tag, type, "");

    private static void PrintIf(bool enabled, string message, string tag, int type)
    {
        if (enabled)
            Print(message, tag, type);
    }

    private static void OnEntry(LogEntry entry)
    {
        var tag = entry.Kind switch
        {
            LogKind.Line => "Log",
            LogKind.Assertion => "Assert",
            _ => $"{entry.Kind}",
        };
        Pass(entry.Text, tag, (int)(entry.Kind == LogKind.Exception ? LogKind.Error : entry.Kind), entry.Trace);
    }

    private static void Pass(string message, string tag, int type, string trace)
    {
        var line = $"[{Clock.Local:HH:mm:ss}] [{tag}] {message}";
        if (LogCallback)
            state.Value.Callbacks?.Invoke(line, trace, type);
        if (!state.Value.IsInitialized)
            return;
        var cache = state.Value.Cache;
        if (cache.Length > CacheSize)
            cache.Clear();
        cache.Append(line).Append('\n').Append(trace).Append('\n');
        if (state.Value.File is not { } file)
            return;
        file.Write(cache);
        file.Flush();
        cache.Clear();
    }

    private static StreamWriter? OpenFile()
    {
        var log = state.Value;
        if (LogFileName != log.LastFile)
        {
            // The time first, or a product's own T would get one too.
            var product = string.Concat(Files.ProductName.Split([.. Path.GetInvalidFileNameChars(), '/', '\\']));
            LogFileName = LogFileName.Replace("T", $"{Clock.Local:yy_M_d_hh_mm}").Replace("name", product);
        }
        log.LastFile = LogFileName;
        try
        {
            Directory.CreateDirectory(Files.Persistent);
            for (var number = 1; ; number++)
            {
                var (stem, ending) = (Path.GetFileNameWithoutExtension(LogFileName), Path.GetExtension(LogFileName));
                var path = Path.Combine(Files.Persistent, number == 1 ? LogFileName : $"{stem}-{number}{ending}");
                if (!Path.Exists(path))
                    return new StreamWriter(SafeFile.Create(path));
            }
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            Engine2D.Log.Warning($"No log file can be written: {refused.Message}");
            return null;
        }
    }

    private sealed class State : IDisposable
    {
        public readonly StringBuilder Cache = new();
        public bool LogCallback, EnabledInfo, EnabledWaring, EnabledError, UseUlog, IsInitialized;
        public int CacheSize;
        public string LogFileName = "name_game_log_T.txt";
        public string? LastFile;
        public LogCallbackHandler? Callbacks;
        public StreamWriter? File;

        public void Dispose() => File?.Dispose();
    }
}

public sealed class FileRecorder : Component
{
    /// <summary>Appends a text to a file.</summary>
    public static void WriteInfo(string? path, string? text)
    {
        if (!string.IsNullOrEmpty(path) && !string.IsNullOrEmpty(text))
            File.AppendAllText(path, text);
    }
}
