/*
 * Talks to the developer console that a running game serves over TCP, and also checks the log
 * files on disk and the binary record that carries commands and log lines. The constructor stores
 * the port setting in a temporary folder before it starts a headless session there, and Client
 * connects to the port which that session has opened. A command travels as a record inside a
 * frame, and its answer comes back as log lines. The game moves on only when it is stepped, so
 * Client.Read runs frames while it waits for bytes.
 */
using System.Net.Sockets;
using Duskwharf.ExtensionX;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.DevConsole;

public sealed class RemoteConsoleTests : IDisposable
{
    private readonly TempFolder data = new();
    private readonly HeadlessSession e;

    /// <summary>
    /// The bare session only writes the setting and is disposed before the real one opens the same
    /// folder. The system then picks a free port, so clients have to ask OpenPort for the number.
    /// </summary>
    public RemoteConsoleTests()
    {
        // Port 0: several tests listen at once.
        using (Bare(data))
            Stored.SetInt(CommandService.PortKey, 0);
        e = Watch(Engine.Headless(GameSetup.Options with { ForDevelopers = true, DataFolder = data.Path }));
        e.Step();
    }

    private static CommandService Service => CommandService.Instance!;

    public void Dispose()
    {
        e.Dispose();
        data.Dispose();
    }

    [Fact]
    public void AClientSeesTheLogFromBeforeAndRunsCommands()
    {
        e.ToMenu();
        Log.Info("before");
        using var client = new Client(e);
        Assert.EndsWith("] [Log] before", client.Until("before"));

        client.Send("print Title/Languages");
        Assert.Contains("当前选择对象结构\nLanguages\nLanguages/", client.Until("当前选择对象结构"));
        client.Send("print");
        Assert.Contains("---------Scene-------->Start\n - ", client.Until("当前场景对象"));
        // Nothing is read back for this command. The answer to the next one shows that this one
        // has run too, since commands are carried out in the order sent, so the buttons can be
        // checked straight after it.
        client.Send("set_active Title/LoginButtons yes");
        client.Send("cmd GetItemCount 11010001");
        Assert.EndsWith("当前拥有道具: 11010001 数量: 0", client.Until("数量"));
        Assert.False(IsShown("Title/LoginButtons"));
        foreach (var (line, answer) in new[] { ("", "无效命令:"), ("nonsense 1", "无效命令:nonsense 1"), ("cmd", "无效命令!"), ("print Nobody", "未找到：Nobody") })
        {
            client.Send(line);
            client.Until(answer);
        }
    }

    [Fact]
    public void AStateThatIsLeftOutChangesNothing()
    {
        e.ToLevel();
        using var client = new Client(e);
        client.Send("state 60 1");
        client.Until("设置状态:60 : InActivity");
        client.Send("state 60");
        client.Until("格式: state");
        Assert.Equal(EventState.InActivity, EventModel.Instance.GetEventState(60));
    }

    [Theory]
    [InlineData("item", "30230103")]
    [InlineData("game2", "141129")]
    [InlineData("state2", "241155")]
    public void ACommandNamesWhatNoTableHas(string command, string id)
    {
        e.ToLevel();
        using var client = new Client(e);
        client.Send(command);
        Assert.EndsWith($"id {id}", client.Until("没有查询到"));
        Assert.Contains(e.Errors(), error => error.EndsWith($"id {id}"));
    }

    [Fact]
    public void OnlyOneClientIsServedAndNonsenseEndsNothing()
    {
        Log.Info("here");
        using var first = new Client(e);
        first.Until("here");
        using (var second = new Client(e))
            Assert.True(second.IsClosed());
        // Three bytes are too few for the four-byte count that opens a record, so reading it
        // fails. The failure is logged once and sent to the client, and the connection stays open.
        first.SendBytes([9, 9, 9]);
        first.Until("EndOfStreamException");
        Assert.Single(e.Errors(), error => error.StartsWith("EndOfStream"));
        // A count of zero is a whole record without entries. It holds no command, and the game has
        // to get past it to reach "dis", which ends the connection.
        first.SendBytes([0, 0, 0, 0]);
        first.Send("dis");
        Assert.True(first.IsClosed());

        using var third = new Client(e);
        // SendFrame writes these bytes bare, without the framing that SendBytes adds. Read as a
        // little-endian length they announce 2147483647 bytes. The game hangs up instead of
        // waiting for them, and a fourth client can still connect.
        third.SendFrame([0xFF, 0xFF, 0xFF, 0x7F]);
        Assert.True(third.IsClosed());
        using var fourth = new Client(e);
        Log.Warning("still here");
        fourth.Until("[Warning] still here");
    }

    [Fact]
    public void AClientThatNeverPausesHoldsUpNoFrame()
    {
        const int Commands = 400;
        using var client = new Client(e);
        for (var i = 0; i < Commands; i++)
            client.Send("nonsense");
        // The commands are all sent before a frame runs. A step may then add from 0 to
        // MostEventsAFrame answers, 0 being allowed because bytes may still be under way. Answers
        // are counted in the game's log, so the client need not read meanwhile.
        for (var answered = 0; answered < Commands;)
        {
            e.Step();
            Assert.InRange(Answers() - answered, 0, CommandService.MostEventsAFrame);
            answered = Answers();
        }
        client.SendFrame([0, 0, 1, 0]);
        Assert.True(client.IsClosed());

        int Answers() => e.Log.Entries.Count(static entry => entry.Text.StartsWith("无效命令"));
    }

    [Fact]
    public void NobodyConnectsFromAnotherMachineWhateverTheSettingsSay()
    {
        using (Bare(data))
            Stored.SetText("RemoteConsoleAddress", "0.0.0.0");
        using var game = Engine.Headless(GameSetup.Options with { ForDevelopers = true, DataFolder = data.Path });
        game.Step();
        // A port other than 0 shows that this second session does listen, so the refusals below
        // are not those of a console that is off.
        Assert.NotEqual(0, Service.OpenPort);
        foreach (var address in Device.Network.Where(static address => address.AddressFamily == AddressFamily.InterNetwork))
            Assert.Throws<SocketException>(() => new TcpClient().Connect(address, Service.OpenPort));
    }

    [Theory]
    [InlineData("abc")]
    [InlineData("70000")]
    public void APortThatIsNoneIsNamed(string port)
    {
        using (Bare(data))
            Stored.SetText(CommandService.PortKey, port);
        using var game = Engine.Headless(GameSetup.Options with { ForDevelopers = true, DataFolder = data.Path });
        game.Step();
        Assert.Contains(game.Errors(), error => error.Contains(CommandService.PortKey) && error.Contains(port));
    }

    [Fact]
    public void ALogFileNeverTouchesAnEarlierOne()
    {
        var name = Path.Combine(data.Path, $"Duskwharf_game_log_{Clock.Local:yy_M_d_hh_mm}");
        File.WriteAllText(name + ".txt", "old");
        // Switching WriteLog on begins a new file each round. The plain name is taken by "old", so
        // the rounds end up in -2 and -3.
        foreach (var text in (string[])["one", "two"])
        {
            ExtensionX.Log.WriteLog = true;
            ExtensionX.Log.Info(text);
            ExtensionX.Log.WriteLog = false;
        }
        Assert.Equal("old", File.ReadAllText(name + ".txt"));
        Assert.Matches(@"^\[\d\d:\d\d:\d\d\] \[Info\] one\n", File.ReadAllText(name + "-2.txt").Split('\n')[^3] + "\n");
        Assert.Contains("[Info] two", File.ReadAllText(name + "-3.txt"));
    }

    [Fact]
    public void ARecordKeepsItsKindsAndItsOrder()
    {
        var record = new SerializedData();
        record.SetInt("id", 1);
        record.SetString("content", "a\\nb%1");
        record.SetInt("text", 5);
        record.SetString("text", "");
        record.SetVector3("at", new(1, 2, 3));
        record.SetBoolArray("flags", [true, false]);
        record.SaveTempObj("kept", this);
        using var bytes = new MemoryStream();
        record.WriteStreamData(bytes);
        // Integers take four bytes, lowest first: 6 entries, then for the first entry a 1, the
        // name's length 2, the letters i and d, and the value 1, which makes 4 + 4 + 4 + 2 + 4 =
        // 18 bytes.
        Assert.Equal([6, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, (byte)'i', (byte)'d', 1, 0, 0, 0], bytes.ToArray()[..18]);

        bytes.Position = 0;
        var read = new SerializedData();
        read.ReadStreamData(bytes);
        Assert.Equal(["id", "content", "text", "at", "flags", "kept"], read.Datas.Keys);
        // The two characters \n come back as a line break and %1 as a comma. The empty text wins
        // over the fallback "x" because it was stored, in place of the 5 set before it.
        Assert.Equal((1, "a\nb,", "", new Vector3(1, 2, 3)), (read.GetInt("id", 0), read.GetString("content", ""), read.GetString("text", "x"), read.GetVector3("at", default)));
        Assert.Equal((true, 7), (read.GetTempObj<object?>("kept", "") is null, read.GetInt("absent", 7)));
        Assert.Throws<InvalidCastException>(() => read.GetInt("content", 0));

        bytes.Position = 0;
        // The same bytes were read well a moment ago. What differs is that the record already has
        // entries, and that is refused.
        Assert.Throws<InvalidDataException>(() => read.ReadStreamData(bytes));
    }

    /// <summary>A client that lets the game's frames go on while it waits.</summary>
    private sealed class Client : IDisposable
    {
        private readonly HeadlessSession game;
        private readonly TcpClient socket = new("127.0.0.1", Service.OpenPort);
        /// <summary>
        /// The one read under way. Read takes its result and starts the next at once, so two tasks
        /// never read the stream at the same time.
        /// </summary>
        private Task<byte[]?> next;

        public Client(HeadlessSession game)
        {
            this.game = game;
            next = MessageFrame.Read(socket.GetStream());
        }

        public void Dispose() => socket.Dispose();

        public void SendFrame(byte[] bytes) => socket.GetStream().Write(bytes);

        public void SendBytes(byte[] message) => MessageFrame.Write(socket.GetStream(), message).Wait();

        public void Send(string command)
        {
            var message = new SerializedData();
            message.SetInt("id", CommandService.CommandMessage);
            message.SetString("command", command);
            using var bytes = new MemoryStream();
            message.WriteStreamData(bytes);
            SendBytes(bytes.ToArray());
        }

        /// <summary>Reads on to the line that holds a text, and gives it.</summary>
        public string Until(string text)
        {
            // Lines that don't match are dropped, so texts must be asked for in the order in which
            // the game sends them.
            while (Read() is { } bytes)
            {
                var message = new SerializedData();
                message.ReadStreamData(new MemoryStream(bytes));
                if (message.GetString("content", "") is var line && line.Contains(text))
                    return line.TrimEnd('\n');
            }
            throw new EndOfStreamException($"The game has closed the connection before \"{text}\".");
        }

        /// <summary>
        /// Reads off what is left until the stream ends or breaks. It never returns false: on a
        /// connection that stays open, Read fails its assertion after a minute of silence.
        /// </summary>
        public bool IsClosed()
        {
            try
            {
                while (Read() is not null)
                {
                    // Lines from before.
                }
            }
            catch (IOException)
            {
                // Closed with something unread.
            }
            return true;
        }

        private byte[]? Read()
        {
            for (var waited = System.Diagnostics.Stopwatch.StartNew(); !next.IsCompleted; game.Step())
            {
                Assert.True(waited.Elapsed < TimeSpan.FromMinutes(1), "The game sends nothing.");
                Thread.Sleep(1);
            }
            var read = next.GetAwaiter().GetResult();
            next = MessageFrame.Read(socket.GetStream());
            return read;
        }
    }
}
