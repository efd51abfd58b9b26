/*
 * Fetches an address by writing an HTTP/1.1 request onto a raw TCP connection and parsing what
 * comes back. SyncVisit of the base class calls Visit, which runs one Exchange per hop: Head
 * settles GET or POST and builds the header lines, then ReadToEnd collects the answer. A 302
 * repeats this with the new address, or hands over to SSLHttp when that is HTTPS. Connection,
 * PostData, SendData and m_strHost carry over between hops. CancelRequest may run on another
 * thread and reaches the worker through the two volatile fields.
 */
using System.Diagnostics;
using System.Net.Sockets;
using System.Text;

namespace Duskwharf.Brask.NetWork;

/// <summary>
/// The names go into the request line as they stand, so renaming one changes what is sent. GET has
/// the value zero and is thus where a new object begins.
/// </summary>
public enum ConnectionType
{
    GET,
    POST,
}

/// <summary>
/// Visits an address over plain HTTP, which anybody on the way can read. What the game sends is private, so this way leads to
/// this machine only: to a back end that is being tested.
/// </summary>
public sealed class SimpleHttp : WebVisit
{
    public const int MostHops = 5;

    private const int PieceSize = 10240;
    private const int LongestGet = 2048;

    // Made with this object, since a visit runs on a worker.
    private readonly SSLHttp secure = new();

    private volatile bool m_bCancelAsync;
    private volatile TcpClient? m_sTcpClient;
    private string? PostData;

    public ConnectionType Connection { get; private set; }
    public bool KeepAlive { get; set; }

    /// <summary>Of the last answer.</summary>
    public int StatusCode { get; private set; }

    /// <summary>In seconds.</summary>
    public int ConnectTimeOut { get; set; } = 10;

    public override void AsyncVisit(string url)
    {
        // Cleared before the worker starts, or a cancel right after this call could be wiped out.
        // A direct SyncVisit leaves the flag as it is.
        m_bCancelAsync = false;
        base.AsyncVisit(url);
    }

    /// <summary>Closes the connection, which ends a read that waits.</summary>
    public override void CancelRequest()
    {
        // The flag goes first: while the worker is still connecting there is no client here to
        // close, and its next check finds the flag.
        m_bCancelAsync = true;
        m_sTcpClient?.Close();
    }

    protected override byte[]? Visit(string url)
    {
        // One clock runs through all hops, so a chain of redirects shares the 20 seconds of
        // Patience.
        var (address, time) = (new Uri(url), Stopwatch.StartNew());
        for (var hops = 0; ; hops++)
        {
            var received = Exchange(address, time);
            if (received.Length == 0)
                return null;
            var answer = HttpAnswer.Parse(received);
            StatusCode = answer.Status ?? StatusCode;
            // Kept before the status is judged, so getBytes can still give the body of an error
            // answer.
            m_sBytes = answer.Body;
            if (StatusCode is >= 200 and < 300)
                return m_sBytes;
            if (StatusCode != 302 || !answer.Headers.TryGetValue("Location", out var location))
                throw new HttpRequestException($"Error StatusCode {StatusCode}");
            // Hops 0 to 5 allow six exchanges; a redirect in the sixth answer fails.
            if (hops == MostHops)
                throw new HttpRequestException("The server leads in a circle.");
            // Otherwise the redirect's own body would pass for the result if the next hop failed.
            m_sBytes = null;
            var next = Uri.TryCreate(address, location, out var target) ? target : throw new HttpRequestException("The server leads to no address.");
            if (next.Scheme == Uri.UriSchemeHttps)
                return VisitSafely(next.AbsoluteUri);
            // Another host or port must not receive what was meant for the first, so the visit
            // goes on as a GET without the old body.
            if ((next.Scheme, next.Authority) != (address.Scheme, address.Authority))
                (Connection, PostData, SendData) = (ConnectionType.GET, null, null);
            (address, m_strHost) = (next, null);
        }
    }

    protected override string Describe(string failure)
    {
        Log.Warning("syncVisit: excpet=" + failure);
        return "Exception: " + failure;
    }

    private byte[]? VisitSafely(string url)
    {
        var bytes = secure.SyncVisit(url);
        // SyncVisit stores its failure and does not throw, so it is thrown again here for this
        // object to report.
        return secure.getError() is { } failure ? throw new HttpRequestException(failure) : bytes;
    }

    private byte[] Exchange(Uri address, Stopwatch time)
    {
        // Checked on each hop, so a redirect cannot lead plain HTTP off this machine either.
        if (address.Scheme != Uri.UriSchemeHttp || !address.IsLoopback)
            throw new HttpRequestException("Only HTTPS leads to another machine.");
        ThrowIfCancelled();
        // Must come before the body is written, since it settles Connection and PostData.
        var head = Head(address);
        // Uri gives an IPv6 host in brackets, "[::1]", while connecting takes "::1".
        using var client = m_sTcpClient = CAsyncTcpClient.Connect(address.Host.Trim('[', ']'), address.Port, ConnectTimeOut * 1000);
        try
        {
            ThrowIfCancelled();
            var stream = client.GetStream();
            stream.Write(Encoding.UTF8.GetBytes(head));
            if (Connection == ConnectionType.POST)
                stream.Write(SendData ?? Encoding.UTF8.GetBytes(PostData ?? ""));
            return ReadToEnd(stream, time);
        }
        finally
        {
            m_sTcpClient = null;
        }
    }

    private void ThrowIfCancelled()
    {
        if (m_bCancelAsync)
            throw new OperationCanceledException("user cancelled http request.");
    }

    private string Head(Uri address)
    {
        m_strHost ??= address.Host;
        // An address of 2048 characters is still a GET; with 2049 and a query, the query moves
        // into the body.
        if (SendData is null && address.OriginalString is { Length: > LongestGet } text && text.Split('?', 2) is [_, var query])
            PostData = query;
        if (SendData is not null || PostData is not null)
            Connection = ConnectionType.POST;
        var isPost = Connection == ConnectionType.POST;
        var body = SendData is { } data ? $"Content-Length: {data.Length}\r\nContent-Type: application/octet-stream\r\n"
            : PostData is not (null or "") ? $"Content-Length: {Encoding.UTF8.GetByteCount(PostData)}\r\nContent-Type: application/x-www-form-urlencoded\r\n"
            : "";
        return $"{Connection} {(isPost ? address.AbsolutePath : address.PathAndQuery)} HTTP/1.1\r\n"
            + "Accept: */*\r\n"
            + "Accept-Language: zh-CN\r\n"
            + "User-Agent: Mozilla/5.0 (Windows NT 6.1; WOW64; Trident/7.0; rv:11.0) like Gecko\r\n"
            + $"Host: {m_strHost}\r\n"
            + (isPost ? body : "")
            + $"Connection: {(KeepAlive ? "keep-alive" : "close")}\r\n\r\n";
    }

    // A server that sends a byte now and then would keep a mere read limit from ever running out.
    private static byte[] ReadToEnd(NetworkStream stream, Stopwatch time)
    {
        var (all, piece) = (new MemoryStream(), new byte[PieceSize]);
        while (true)
        {
            var left = Patience - time.Elapsed;
            if (left <= TimeSpan.Zero)
                throw new TimeoutException("The answer takes too long.");
            // Rounded up, since 0.3 ms would become 0, which the stream refuses as a limit.
            stream.ReadTimeout = (int)Math.Ceiling(left.TotalMilliseconds);
            var count = stream.Read(piece);
            if (count == 0)
                return all.ToArray();
            if (all.Length + count > LongestAnswer)
                throw new InvalidDataException("The answer is too long.");
            all.Write(piece, 0, count);
        }
    }
}
