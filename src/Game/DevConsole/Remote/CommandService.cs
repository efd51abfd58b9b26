/*
 * Links the game's log and its CommandInfo methods to one remote client. OnCreate settles which
 * component is the instance; OnStartup then sets up the log, listens, scans for commands and
 * registers SendLog. From there OnFrame takes events from the server: a connection goes to Accept,
 * which replays the cached lines, and data goes through Receive and _evts to OnCommand, which
 * calls the method by reflection. Log entries take the other way, through SendLog to SendMessage
 * and into _cache. Both directions depend on _connectedId, which is NoClient while nobody is
 * connected.
 */
using System.Net;
using System.Net.Sockets;
using System.Reflection;

namespace Duskwharf.ExtensionX;

/// <summary>Marks a static method that the remote console can call by that name. Its parameters are texts.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandInfoAttribute(string name, string? help = null) : Attribute
{
    public string Name { get; } = name;
    public string? Help { get; } = help;
}

/// <summary>
/// The developer console in another program on this machine: one client at a time gets the game's log, and sends commands. It exists
/// only in a run for developers.
/// </summary>
public sealed class CommandService : Component
{
    /// <summary>
    /// Stands under "id" in a message: 1 goes out with a log line, 2 comes in with a command, and a
    /// client has to use the same numbers.
    /// </summary>
    public const int LogMessage = 1, CommandMessage = 2;

    /// <summary>A stored setting. With port 0, any free one is taken.</summary>
    public const string PortKey = "RemoteConsolePort";

    private const int NoClient = -1;

    // A client that never pauses must not hold up a frame, and what it makes the game say must not fill the memory.
    internal const int MostEventsAFrame = 4;
    private const int MostCachedLetters = 1_000_000;

    private static readonly Latest<CommandService> instance = new();

    public int Port = 10086;

    /// <summary>How many lines a new client gets to see.</summary>
    public int CacheSize = 1024;

    /// <summary>Whether the service tells of itself in the log.</summary>
    public bool UseDebugLog;

    private readonly MessageServer _server = new();
    private readonly Queue<LogData> _cache = [];
    private readonly Dictionary<int, Action<SerializedData>> _evts = [];
    private readonly Dictionary<string, CommandStruct> m_commandMethod = [];
    private int _connectedId = NoClient, cachedLetters;

    public static CommandService? Instance => instance.Value;

    /// <summary>Where it really listens; 0 when it does not.</summary>
    public int OpenPort => _server.Active ? _server.Port : 0;

    public void Disconnect()
    {
        if (_connectedId == NoClient)
            return;
        _server.Close(_connectedId);
        // With the id reset here, a Disconnected event that follows for this connection no longer
        // matches in OnFrame and is passed over.
        _connectedId = NoClient;
    }

    public void SendMessage(SerializedData message, int id)
    {
        if (_connectedId == NoClient || !_server.Active)
            return;
        message.SetInt("id", id);
        using var bytes = new MemoryStream();
        Util.WriteSerializedData(bytes, message);
        _server.Send(_connectedId, bytes.ToArray());
    }

    public void SendLog(string line, string stackTrace, int type)
    {
        Send(line);
        if (stackTrace != "" && type is not ((int)LogKind.Warning or (int)LogKind.Line))
            Send(stackTrace);

        void Send(string text)
        {
            var entry = new LogData(text + "\n", type);
            var message = new SerializedData();
            message.SetString("content", entry.Log);
            message.SetInt("type", type);
            SendMessage(message, LogMessage);
            _cache.Enqueue(entry);
            cachedLetters += entry.Log.Length;
            // Trimming comes after sending, so a long text still reaches the client. A text of
            // 1,000,000 letters counts 1,000,001 with its newline, and the loop then drops all
            // entries, itself included.
            while (_cache.Count > CacheSize || cachedLetters > MostCachedLetters)
                cachedLetters -= _cache.Dequeue().Log.Length;
        }
    }

    protected override void OnCreate()
    {
        // The test on Instance keeps a second component from replacing the first; the loser takes
        // its whole object with it.
        if (App.IsForDevelopers && Instance is null)
            instance.Value = this;
        else
            Object.Destroy();
    }

    protected override void OnStartup()
    {
        if (Instance != this)
            return;
        // These start as false, and without them Log would call no callback and print none of its
        // own lines.
        Log.LogCallback = Log.EnabledInfo = Log.EnabledWaring = Log.EnabledError = Log.UseUlog = true;
        Log.CacheSize = CacheSize;
        Log.Initialize();
        Object.KeepAcrossScenes();
        Listen();
        Util.AddScan(Scan);
        Util.StartScan();
        _evts[CommandMessage] = OnCommand;
        // Registered after Listen, so what Listen logs is neither sent nor cached.
        Log.RegisterLogCallback(SendLog);
    }

    protected override void OnFrame()
    {
        for (var left = MostEventsAFrame; left > 0 && _server.TryNext(out var happened); left--)
        {
            if (happened.Kind == ConnectionEventKind.Data)
            {
                // Data from a connection that is not the current client is thrown away.
                if (happened.Connection == _connectedId)
                    Receive(happened.Message);
            }
            else if (happened.Kind == ConnectionEventKind.Disconnected)
            {
                if (happened.Connection != _connectedId)
                    continue;
                _connectedId = NoClient;
                Say("Remote Command Disconnected.");
            }
            else if (_connectedId != NoClient)
            {
                // A second client is refused while one is connected, and the events still waiting
                // are left for the next frame.
                _server.Close(happened.Connection);
                return;
            }
            else
            {
                Accept(happened.Connection);
            }
        }
    }

    protected override void OnTeardown() => Stop();

    protected override void OnQuit() => Stop();

    private void Stop()
    {
        Log.UnRegisterLogCallback(SendLog);
        _server.Stop();
    }

    private void Listen()
    {
        var port = Stored.GetInt(PortKey, Port);
        // A stored 70000 is above 65535, the highest port, so it is reported and the field Port is
        // used instead.
        if (port is < IPEndPoint.MinPort or > IPEndPoint.MaxPort)
        {
            Engine2D.Log.Error($"The setting {PortKey} is {port}, and there is no such port. The remote console listens at {Port}.");
            port = Port;
        }
        try
        {
            _server.Start(port);
            Say("Remote Command Start.");
        }
        catch (SocketException taken)
        {
            Engine2D.Log.Warning($"The remote console cannot listen: {taken.Message}");
        }
    }

    // The last method of a name counts.
    private void Scan(Type type, Assembly assembly)
    {
        foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        {
            if (method.GetCustomAttribute<CommandInfoAttribute>() is { } info)
                m_commandMethod[info.Name] = new(method, info);
        }
    }

    private void Accept(int connection)
    {
        // With UseDebugLog on, this line is logged before the id is set: SendMessage has no client
        // for it yet, but SendLog caches it, and the loop below delivers it once. The loop itself
        // must not log, as SendLog would change _cache while it is being enumerated.
        Say("Remote Command Connected.");
        _connectedId = connection;
        foreach (var entry in _cache)
        {
            var message = new SerializedData();
            message.SetInt("type", entry.Type);
            message.SetString("content", entry.Log);
            SendMessage(message, LogMessage);
        }
    }

    // A message that is none, and a command that fails, end this frame's handling; the rest waits for the next.
    private void Receive(byte[] bytes)
    {
        var message = new SerializedData();
        message.ReadStreamData(new MemoryStream(bytes));
        // An id without an entry in _evts is ignored, and so is a message that has none, which
        // counts as 0.
        _evts.GetValueOrDefault(message.GetInt("id", 0))?.Invoke(message);
    }

    private void OnCommand(SerializedData message)
    {
        var line = message.GetString("command", "");
        var words = line.Split(' ');
        if (!m_commandMethod.TryGetValue(words[0], out var command))
        {
            Debugger.LogWarning("无效命令:" + line);
            return;
        }
        // The first parameter takes the word after the name, and so on; missing words become null
        // and surplus ones are ignored. Two spaces in a row make an empty word, so "item", two
        // spaces and "2" call PlusItem with "" and not with "2".
        object?[] arguments = [.. command.Method.GetParameters().Select(parameter => words.ElementAtOrDefault(parameter.Position + 1))];
        // DoNotWrapExceptions lets a failing command throw its own exception rather than a
        // TargetInvocationException.
        command.Method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private void Say(string status)
    {
        if (UseDebugLog)
            Engine2D.Log.Info($"<color=#ffffff>{status}</color>");
    }

    private sealed record LogData(string Log, int Type);

    private sealed record CommandStruct(MethodInfo Method, CommandInfoAttribute Info);
}
