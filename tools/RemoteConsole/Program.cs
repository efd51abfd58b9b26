/*
 * Connects to a port of this machine, prints the text of each message that comes in, and sends
 * commands as framed messages. Show runs beside the sending from the start. Words on the command
 * line go out as one command, and the program then stays for a second at most; without them it
 * sends line after line until the input or the connection ends. It exits with 1 if connecting or
 * the single send fails, and with 2 after the usage text.
 */
using System.Net.Sockets;
using Duskwharf.ExtensionX;

// Shows the log of a game that was started with --developer, and sends it what is typed.
const int UsualPort = 10086;

var port = UsualPort;
// The word "port" with nothing after it does not match, and is sent as a command. 70000 does not
// fit a ushort, so it brings up the usage text.
if (args is ["port", var given, ..])
{
    if (!ushort.TryParse(given, out var chosen))
        return Explain();
    port = chosen;
    args = args[2..];
}
if (args is ["--help", ..])
    return Explain();

try
{
    using var client = new TcpClient("127.0.0.1", port);
    var stream = client.GetStream();
    var reading = Show(stream);
    if (args is [])
    {
        // Standard input blocks, and the game may end first.
        var typing = Task.Run(async () =>
        {
            while (Console.ReadLine() is { } line)
                await Send(stream, line);
        });
        await Task.WhenAny(reading, typing);
        return 0;
    }
    await Send(stream, string.Join(' ', args));
    await Task.WhenAny(reading, Task.Delay(TimeSpan.FromSeconds(1)));
    return 0;
}
catch (Exception broken) when (broken is SocketException or IOException)
{
    Console.Error.WriteLine($"No game answers at port {port}: {broken.Message}");
    return 1;
}

static int Explain()
{
    Console.WriteLine($"""
        usage: RemoteConsole [port PORT, {UsualPort} if none is given] [COMMAND WORD...]
        Without a command it reads commands from standard input. Some of them:
          print [OBJECT]         the objects of the scene, or of one object
          event ID               pushes a game event
          state ID STATE         sets the state of an event
          cmd Help               lists the commands of the console in the game; "cmd" runs them
          dis                    ends the connection
        """);
    return 2;
}

static async Task Send(Stream stream, string command)
{
    var message = new SerializedData();
    message.SetInt("id", CommandService.CommandMessage);
    message.SetString("command", command);
    // The message is built in memory first, so that its length is known before a byte goes out.
    using var bytes = new MemoryStream();
    message.WriteStreamData(bytes);
    if (bytes.Length > MessageServer.LongestReceived)
        Console.Error.WriteLine($"Not sent: the game takes {MessageServer.LongestReceived} bytes at most.");
    else
        await MessageFrame.Write(stream, bytes.ToArray());
}

static async Task Show(Stream stream)
{
    while (await MessageFrame.Read(stream) is { } bytes)
    {
        var message = new SerializedData();
        message.ReadStreamData(new MemoryStream(bytes));
        Console.Write(message.GetString("content", ""));
    }
}
