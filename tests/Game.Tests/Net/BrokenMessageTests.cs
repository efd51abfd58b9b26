/*
 * Feeds damaged and random bytes to the parsers for back-end replies, HTTP answers and remote
 * console records. Each entry of the table pairs one sound message with the parser that reads it;
 * the sound one is read first, then its damaged copies and noise. A parser may return or throw one
 * of two exceptions, and must stay within a limit on memory. A second test checks the reason shown
 * for a refusal.
 */
using System.Text;
using Duskwharf.Brask.NetWork;
using Duskwharf.ExtensionX;

namespace Duskwharf.Tests.Net;

/// <summary>A peer may send anything. It must give an answer or an error, and cost little.</summary>
public sealed class BrokenMessageTests
{
    private const int Messages = 100_000;
    /// <summary>
    /// The limit holds for one message, so a parser that reserves whatever length a message claims
    /// will exceed it.
    /// </summary>
    private const long MostBytes = 4 * 1024 * 1024;

    /// <summary>
    /// One text serves all the reply types. It must stay above the table, because static fields are
    /// set in the order they are written and the table's entries read it.
    /// </summary>
    private static readonly string reply = """{"ret":0,"errInfo":null,"userId":7,"userToken":"t","param":{"serverTime":5},"noticelist":[{"agentId":2,"title":"灯","notice":"亮"}]}""";

    private static readonly Dictionary<string, (byte[] Whole, Action<byte[]> Read)> kinds = new()
    {
        ["authentication"] = Reply<UserAuthRes>(),
        ["notices"] = Reply<NoticeRes>(),
        ["parameters"] = Reply<DynamicParamRes>(),
        ["sign-in"] = Reply<UserLoginRes>(),
        ["plain reply"] = Reply<ResMsg>(),
        ["HTTP, by length"] = (Http("Content-Length: 10\r\n\r\n0123456789"), bytes => HttpAnswer.Parse(bytes)),
        ["HTTP, in chunks"] = (Http("Transfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n0a\r\n0123456789\r\n0\r\n\r\n"), bytes => HttpAnswer.Parse(bytes)),
        ["remote console"] = (ConsoleRecord(), bytes => new SerializedData().ReadStreamData(new MemoryStream(bytes))),
    };

    public static TheoryData<string> Kinds => [.. kinds.Keys];

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AHundredThousandBrokenMessagesAreHarmless(string kind)
    {
        var (whole, read) = kinds[kind];
        // An exception here means that the sample itself is wrong, and the damaged copies would
        // prove little.
        read(whole);
        var parts = Environment.ProcessorCount;
        Parallel.For(0, parts, part =>
        {
            using var world = Engine.Headless();
            // Three quarters are damaged copies and one quarter is noise, shared out by whole
            // division: with 16 parts, each takes 4687 and 1562. The part's number seeds the
            // noise, so a failure can be repeated on the same number of processors.
            foreach (var bytes in Samples.Damaged(whole, Messages * 3 / 4 / parts, part).Concat(Noise(whole.Length, Messages / 4 / parts, part)))
            {
                // The count is for this thread alone, so the other parts do not disturb it.
                var before = GC.GetAllocatedBytesForCurrentThread();
                try
                {
                    read(bytes);
                }
                catch (IOException)
                {
                    // The caller expects these two kinds, and no other.
                }
                catch (InvalidDataException)
                {
                }
                Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, MostBytes);
            }
        });
    }

    /// <summary>
    /// Half a surrogate pair cannot be shown, so that string gives way to the stock reason. In the
    /// object it stays a written escape within the raw JSON, which is plain text and can be shown.
    /// </summary>
    [Theory]
    [InlineData("\"no such code\"", "no such code")]
    [InlineData("\"\\ud800\"", "unknown error")]
    [InlineData("\" \"", "unknown error")]
    [InlineData("null", "unknown error")]
    [InlineData("17", "17")]
    [InlineData("{\"why\":\"\\ud800\"}", "{\"why\":\"\\ud800\"}")]
    public void ARefusalHasAReasonThatCanBeShownWhateverTheServerGives(string json, string shown)
    {
        var reply = Encoding.UTF8.GetBytes($$"""{"ret":2,"errInfo":{{json}}}""");
        var read = ReplyText.Read<UserAuthRes>([.. BitConverter.GetBytes(reply.Length), .. reply], out _)!;
        Assert.Equal((2, shown), (read.ret, read.errInfo));
    }

    private static IEnumerable<byte[]> Noise(int longest, int times, int seed)
    {
        var luck = new Random(seed);
        for (var i = 0; i < times; i++)
        {
            // The upper bound is excluded, so noise runs from no bytes at all to one fewer than
            // the sound message.
            var bytes = new byte[luck.Next(longest)];
            luck.NextBytes(bytes);
            yield return bytes;
        }
    }

    /// <summary>
    /// The four bytes in front count UTF-8 bytes, not characters: 灯 counts as three.
    /// </summary>
    private static (byte[], Action<byte[]>) Reply<R>()
        where R : ResMsg =>
        ([.. BitConverter.GetBytes(Encoding.UTF8.GetByteCount(reply)), .. Encoding.UTF8.GetBytes(reply)], bytes => ReplyText.Read<R>(bytes, out _));

    private static byte[] Http(string rest) => Encoding.UTF8.GetBytes("HTTP/1.1 200 OK\r\n" + rest);

    /// <summary>
    /// Written by the same class that reads it, so the sample follows the format if that changes.
    /// </summary>
    private static byte[] ConsoleRecord()
    {
        var record = new SerializedData();
        record.SetInt("id", 2);
        record.SetString("command", "event 76");
        record.SetFloatArray("floats", [1, 2]);
        record.SetStringArray("words", ["a", "灯"]);
        record.SetByteArray("bytes", [1, 2, 3]);
        using var bytes = new MemoryStream();
        record.WriteStreamData(bytes);
        return bytes.ToArray();
    }
}
