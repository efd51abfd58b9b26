/*
 * Puts SimpleHttp before a ScriptedServer that sends answers byte for byte, and checks what it
 * reads, what it refuses and where it carries a request body. SyncVisit returns when the visit has
 * ended, and the outcome is then read from getText or getError. The tests of redirects and long
 * queries look instead at the requests that the server recorded.
 */
using System.Text;
using Duskwharf.Brask.NetWork;

namespace Duskwharf.Tests.Net;

/// <summary>What servers do that no good server does.</summary>
public sealed class HttpTests : IDisposable
{
    /// <summary>
    /// The small and capital letters are unusual on purpose: header names and the word "chunked"
    /// must be recognised in either.
    /// </summary>
    private const string Ok = "HTTP/1.1 200 OK\r\n", Chunked = Ok + "transfer-encoding: Chunked\r\n\r\n";

    private readonly HeadlessSession game = Engine.Headless();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The expected bodies show how the end is found. With a length of 5, the break counts as two
    /// bytes, so "12", the break and "3" are taken and the rest is left. The split character is
    /// decoded only after its chunks are joined.
    /// </summary>
    [Theory]
    [InlineData("a length", Ok + "Content-Length: 5\r\n\r\n12\r\n3 and more", "12\r\n3")]
    [InlineData("a broken byte in the head", Ok + "Server: \xFF\xFE\r\nContent-Length: 3\r\n\r\nabc", "abc")]
    [InlineData("no length: lines without their breaks", Ok + "\r\none\r\ntwo\r\n", "onetwo")]
    [InlineData("chunks", Chunked + "5\r\nhello\r\n0\r\n\r\n", "hello")]
    [InlineData("a break within a chunk", Chunked + "4;x=1\r\na\r\nb\r\n0\r\n\r\n", "a\r\nb")]
    [InlineData("a character across two chunks", Chunked + "2\r\n\xE7\x81\r\n1\r\n\xAF\r\n0\r\n\r\n", "灯")]
    public void OddAnswersAreRead(string oddity, string answer, string body)
    {
        using var server = new ScriptedServer(answer);
        var visit = new SimpleHttp();
        visit.SyncVisit(server.Address);
        // The oddity stands on both sides so that a failure names its case.
        Assert.Equal((oddity, null, body), (oddity, visit.getError(), visit.getText()));
    }

    /// <summary>
    /// Chunk sizes are hexadecimal, so 50 announces 80 bytes where five follow. In the circle the
    /// server repeats its only answer, so the client must stop following by itself.
    /// </summary>
    [Theory]
    [InlineData("shorter than announced", Ok + "Content-Length: 5\r\n\r\n123")]
    [InlineData("a wild length", Ok + "Content-Length: 99999999999\r\n\r\n123")]
    [InlineData("no last chunk", Chunked + "5\r\nhello\r\n")]
    [InlineData("half a chunk", Chunked + "50\r\nhello\r\n")]
    [InlineData("a chunk of wild length", Chunked + "7FFFFFFF\r\nhello\r\n0\r\n\r\n")]
    [InlineData("a chunk without end", Chunked + "5\r\nhello0\r\n\r\n")]
    [InlineData("an error", "HTTP/1.1 404 Not Found\r\nContent-Length: 2\r\n\r\n{}")]
    [InlineData("no HTTP", "hello")]
    [InlineData("a circle", "HTTP/1.1 302 Found\r\nLocation: /again\r\n\r\n")]
    [InlineData("a way to another machine", "HTTP/1.1 302 Found\r\nLocation: http://192.0.2.1/\r\n\r\n")]
    [InlineData("a way into the files", "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\n\r\n")]
    public void BrokenAnswersFail(string fault, string answer)
    {
        using var server = new ScriptedServer(answer);
        var visit = new SimpleHttp();
        visit.SyncVisit(server.Address);
        Assert.True(visit.isDone() && visit.getError()?.StartsWith("Exception: ") == true, fault);
    }

    [Fact]
    public void AnEndlessAnswerIsCutOff()
    {
        var sent = 0L;
        using var server = new ScriptedServer((stream, _) =>
        {
            // With no length given, the body lasts until the connection closes. The loop ends when
            // the client hangs up and the write throws, which ScriptedServer catches.
            for (stream.Write(Encoding.ASCII.GetBytes(Ok + "\r\n")); ; sent++)
                stream.Write(new byte[1024]);
        });
        var visit = new SimpleHttp();
        Assert.Null(visit.SyncVisit(server.Address));
        Assert.Equal("Exception: The answer is too long.", visit.getError());
    }

    [Fact]
    public void ABodyFollowsARedirectOnlyToTheSameServer()
    {
        using var other = new ScriptedServer(Ok + "\r\nother");
        // The first redirect stays on the server and the second leads to another port. The machine
        // is the same, but that already counts as a different server.
        using var server = new ScriptedServer("HTTP/1.1 302 Found\r\nLocation: /next\r\n\r\n", $"HTTP/1.1 302 Found\r\nLocation: {other.Address}/there\r\n\r\n");
        var visit = new SimpleHttp();
        visit.setSendData("secret"u8.ToArray());
        visit.SyncVisit(server.Address + "/first");
        Assert.Equal("other", visit.getText());
        // The method changes along with the body: still POST within the server, then GET at the
        // other one.
        Assert.Equal(["POST /first", "POST /next", "GET /there"], server.Requests.Concat(other.Requests).Select(request => request.Split(" HTTP")[0]));
        Assert.All(server.Requests, request => Assert.EndsWith("secret", request));
        Assert.DoesNotContain("secret", other.Requests[0]);
    }

    [Fact]
    public void OnlyLongQueriesBecomeABody()
    {
        using var server = new ScriptedServer(Ok + "\r\nx");
        // The padding brings the whole address, host included, to the given length. 2048 is still
        // sent as GET, and one character more turns the query into the body of a POST.
        foreach (var length in (int[])[2048, 2049])
            new SimpleHttp().SyncVisit((server.Address + "/a?v=").PadRight(length, '0'));
        Assert.StartsWith("GET /a?v=00", server.Requests[0]);
        Assert.StartsWith("POST /a HTTP/1.1\r\n", server.Requests[1]);
        Assert.Contains("\r\n\r\nv=00", server.Requests[1]);
    }

    [Fact]
    public void PlainHttpLeadsToThisMachineOnly()
    {
        var visit = new SimpleHttp();
        // The query holds the secret, so the visit has to be refused for its scheme before
        // anything is sent. The error text tells this from a failed connection.
        visit.SyncVisit("http://192.0.2.1/?v=secret");
        Assert.Equal("Exception: Only HTTPS leads to another machine.", visit.getError());
    }
}
