/*
 * Pins down the bytes that the network code sends and reads: the request envelope, its signature,
 * records turned into bytes and back, and the handshakes of three kinds of proxy. The string, time
 * and callback helpers are tested here too. xUnit makes a new instance of the class for every
 * test, so each test has a headless game of its own, and its log holds just that test's failures.
 * The small private classes at the end are the records and the component that the tests work on.
 */
using System.Runtime.InteropServices;
using System.Text;
using Duskwharf.Brask;
using Duskwharf.Brask.NetWork;
using Duskwharf.Brask.Utilities;

namespace Duskwharf.Tests.Net;

public sealed class WireTests : IDisposable
{
    private readonly HeadlessSession game = Engine.Headless(GameSetup.Options with { FirstScene = null });

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The envelope is a four-byte number, a four-byte length, then the JSON, filled up to a
    /// multiple of four. The length counts UTF-8 bytes and not characters, so the one character of
    /// the token adds three.
    /// </summary>
    [Fact]
    public void ARequestIsAnEnvelopeOfItsNumberItsLengthAndItsJson()
    {
        using var server = new ScriptedServer("HTTP/1.1 200 OK\r\n\r\n");
        HttpLogic.instance.mainHost = server.Address + "/?v=";
        HttpLogic.instance.SendUserLogin(7, "灯", "o");
        // The request reaches the server in its own time, so nothing may be read from the list
        // before this wait is over.
        SpinWait.SpinUntil(() => server.Requests.Count > 0);
        // The envelope travels as hex in the query. What stands between "?v=" and the next space
        // of the request line is the whole of it.
        var bytes = Convert.FromHexString(server.Requests[0].Split("?v=")[1].Split(' ')[0]);
        var length = BitConverter.ToInt32(bytes, 4);
        // With 10 bytes of JSON the total is (8 + 10 + 3) / 4 * 4 = 20, two of them filling. Where
        // no filling is needed the last byte is the closing brace, hence the two values allowed.
        Assert.Equal((0x0B02, 0, (8 + length + 3) / 4 * 4), (BitConverter.ToInt32(bytes), bytes[^1] is 0 or (byte)'}' ? 0 : 1, bytes.Length));
        Assert.Equal(
            $$"""{"userId":7,"userToken":"灯","openId":"o","agentId":{{AppInfo.iAgentID}},"channelId":15000001,"verNum":100,"osName":"Windows","mac":""}""",
            Encoding.UTF8.GetString(bytes, 8, length));
    }

    [Fact]
    public void ASignatureFollowsTheGameNumberAndTheKey()
    {
        var cryptor = new CHttpDefCryptor("abcdefghijklmnop");
        byte[] message = [3, 10, 0, 0, 1, 0, 0, 0, 65, 0, 0, 0];
        // Until it is switched on, the cryptor hands back the very same array.
        Assert.Same(message, cryptor.EnCrypt(message));
        cryptor.EnableCrypt(true);
        cryptor.SetGameID(0x0107);
        var signed = (byte[])cryptor.EnCrypt(message)!;
        // The game number 0x0107 goes into the third and fourth byte, low byte first: 7, then 1.
        Assert.Equal([3, 10, 7, 1], signed[..4]);
        // The digest is taken over the message with the game number already in it, followed by the
        // key. It is appended at offset 12, where the message ends, as 32 capital hex digits.
        Assert.Equal(StringUtils.StrToMD5("\x03\x0A\x07\x01\x01\0\0\0A\0\0\0abcdefghijklmnop").ToUpperInvariant(), Encoding.ASCII.GetString(signed, 12, 32));
        Assert.Null(cryptor.EnCrypt(new byte[3]));
    }

    [Fact]
    public void RecordsAreAlignedByTheirPacking()
    {
        // Three bytes of filling bring the int to offset 4. With a packing of 1, below, it follows
        // at offset 1, and the five bytes are still filled up to eight.
        Assert.Equal([7, 0, 0, 0, 1, 2, 0, 0], XConvert.ToByte(new Loose { Small = 7, Large = 0x0201 })!);
        Assert.Equal([7, 1, 2, 0, 0, 0, 0, 0], XConvert.ToByte(new Tight { Small = 7, Large = 0x0201 })!);
        // A byte, three bytes of filling and a long come to 12, yet 16 is expected. Don't work
        // these sizes out by the runtime's own marshalling rules.
        Assert.Equal(16, XConvert.GetObjectSize<Half>());
        Assert.Equal(12, XConvert.ToByte(new ReqJsonMsg { jsonData = "ab" })!.Length);
        Assert.Null(XConvert.ToByte(new Empty()));

        var whole = new Outer { First = -2, Inner = new() { Small = 3, Large = 4 }, Name = "ab", Numbers = [5, 6], Real = 1.5f };
        var bytes = XConvert.ToByte(whole)!;
        // First takes two bytes and two of filling, Inner eight, Name two and Numbers four. That
        // makes 18, so two more bring Real to offset 20, and 1.5 ends in 192, 63.
        Assert.Equal([254, 255, 0, 0, 3, 0, 0, 0, 4, 0, 0, 0, 97, 98, 5, 0, 6, 0, 0, 0, 0, 0, 192, 63], bytes);
        var read = XConvert.ToObject<Outer>(bytes);
        Assert.Equal((-2, 3, 4, "ab", 1.5f), (read.First, read.Inner!.Small, read.Inner.Large, read.Name, read.Real));
        // Compared apart from the tuple, in which two arrays would be equal only if they were the
        // same object.
        Assert.Equal(whole.Numbers, read.Numbers);
        // Name lies at offsets 12 and 13, so 13 bytes end in the middle of it.
        Assert.Throws<EndOfStreamException>(() => XConvert.ToObject<Outer>(bytes[..13]));
        Assert.Equal("Free::Text Get MarshalAsAttribute Error !", Assert.Throws<InvalidDataException>(() => XConvert.ToObject<Free>(bytes)).Message);
        // A field of an unsupported type does not throw on writing, unlike the unsized string
        // above on reading. It leaves an entry in the log.
        XConvert.ToByte(new Odd());
        Assert.Contains("Odd::Flag not support typeof Boolean", game.Log.Failures.Select(entry => entry.Text));
    }

    [Fact]
    public void ProxiesAreLedThroughTheirHandshakes()
    {
        // Each step gives the proxy's reply, the expected result and the packet to send. A
        // positive result is the packet's length, 0 means that the way is open, and -3 that the
        // reply is still incomplete. A refusal gives -4 or -5. The port 443 appears as 01 BB.
        foreach (var (type, user, steps) in new (CNetProxy.ProxyType, string, (string Reply, int Result, string Sent)[])[]
        {
            (CNetProxy.ProxyType.PROXY_SOCKS4, "", [("", 14, "\x04\x01\x01\xBB\0\0\0\x01\0host\0"), ("\0\x5A\0\0", -3, ""), ("\0\0\0\0", 0, "")]),
            (CNetProxy.ProxyType.PROXY_SOCKS5, "", [("", 3, "\x05\x01\0"), ("\x05\0", 11, "\x05\x01\0\x03\x04host\x01\xBB"), ("\x05\x01\0\x01\0\0\0\0\0\0", -5, "")]),
            (CNetProxy.ProxyType.PROXY_SOCKS5, "ida", [("", 4, "\x05\x02\x02\0"), ("\x05\x02", 8, "\x01\x03ida\x02pw"), ("\x01\x01", -4, "")]),
            (CNetProxy.ProxyType.PROXY_HTTP, "", [("", 45, "CONNECT host:443 HTTP/1.1\r\nHost: host:443\r\n\r\n"), ("HTTP/1.1 407 No", -3, ""), ("\r\n\r\n", -4, "")]),
        })
        {
            // One proxy goes through all the steps of its row, because it keeps its place in the
            // handshake and the pieces of a reply between calls.
            var proxy = new CNetProxy();
            proxy.Initialize(type, "host", 443, user, user == "" ? "" : "pw");
            foreach (var (reply, result, sent) in steps)
            {
                Assert.Equal(result, proxy.MakePacket(reply == "" ? null : Encoding.Latin1.GetBytes(reply), reply.Length));
                // Latin-1 turns each character into one byte and back, so the packets can be
                // written as strings. Just the first bytes are compared, as the buffer may be
                // longer.
                Assert.Equal(sent, Encoding.Latin1.GetString(proxy.GetPacketBuff(), 0, sent.Length));
            }
        }
        var evil = new CNetProxy();
        // A line break in the host would end the request line and begin a header of its own. Such
        // a host, like one of 3000 characters, gives -1 and no packet.
        foreach (var host in (string[])["a\r\nX-Evil: 1", new string('a', 3000)])
        {
            evil.Initialize(CNetProxy.ProxyType.PROXY_HTTP, host, 443, "", "");
            Assert.Equal(-1, evil.MakePacket(null, 0));
        }
    }

    [Fact]
    public void TextsAreCutCountedAndConverted()
    {
        // The limit isn't counted in UTF-8: at three bytes a character, 5 would leave one of these
        // and not two.
        Assert.Equal(("灯塔", "ab", "", null), (StringUtils.cutStrByByteLen("灯塔光", 5), StringUtils.cutStrByByteLen("ab?", 3), StringUtils.cutStrByByteLen("", 3), StringUtils.cutStrByByteLen(null, 3)));
        Assert.Equal((1010, 0), (StringUtils.getVersionNum("1.0.10"), StringUtils.getVersionNum("v1")));
        // EF BB BF is the UTF-8 byte order mark. It is dropped, even when nothing follows it.
        Assert.Equal(("", "a"), (StringUtils.GetStringUtf8([0xEF, 0xBB, 0xBF]), StringUtils.GetStringUtf8([0xEF, 0xBB, 0xBF, 97])));
        // Either case is read, and an odd digit at the end is left out.
        Assert.Equal([0xAB, 0x1F], StringUtils.HexString2Bytes("aB1F0"));
        var now = Common.DateTimeToMS(Clock.Local);
        Assert.Equal((true, false), (Common.IsToday(now), Common.IsToday(now - 86_400_000)));
    }

    [Fact]
    public void ACallbackIsLeftOutWithItsOwnerAndLoggedWhenItThrows()
    {
        var (owner, calls) = (new SceneObject().Add<Listener>(), 0);
        Common.SafetyInvokeCallBack(owner.Hear, 1);
        // The method still belongs to the destroyed component, so the second call is passed over
        // and Heard stays at 1.
        owner.Object.DestroyNow();
        Common.SafetyInvokeCallBack(owner.Hear, 1);
        Assert.Equal(1, owner.Heard);
        Common.SafetyInvokeCallBack(() => calls += int.Parse("x"));
        // The exception of the parse doesn't get out to the caller. One entry also shows that
        // passing over the destroyed owner was not logged.
        Assert.Single(game.Log.Failures);
    }

    private sealed class Listener : Component
    {
        public int Heard;

        public void Hear(int times) => Heard += times;
    }

    private sealed class Loose
    {
        public byte Small;
        public int Large;
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private sealed class Tight
    {
        public byte Small;
        public int Large;
    }

    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private sealed class Half
    {
        public byte Small;
        public long Large;
    }

    /// <summary>
    /// Text and arrays need a SizeConst, since the bytes hold no lengths for them. It counts
    /// elements, so the two ushorts of Numbers take four bytes.
    /// </summary>
    private sealed class Outer
    {
        public short First;
        public Loose? Inner;
        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 2)] public string Name = "";
        [MarshalAs(UnmanagedType.ByValArray, SizeConst = 2)] public ushort[]? Numbers;
        public float Real;
    }

    private sealed class Free
    {
        public string Text = "";
    }

    private sealed class Odd
    {
        public bool Flag = true;
    }

    private sealed class Empty;
}
