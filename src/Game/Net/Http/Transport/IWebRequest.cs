using System.Diagnostics;
using System.Text;

namespace Duskwharf.Brask.NetWork;

/// <summary>One visit of an address. With a query it is a POST, whose body is the query.</summary>
public interface IWebRequest
{
    /// <summary>Starts the visit on a worker.</summary>
    void AsyncVisit(string url);

    /// <summary>Gives the body of the answer; none when the visit has failed.</summary>
    byte[]? SyncVisit(string url);

    void CancelRequest();

    string? getText();

    byte[]? getBytes();

    /// <summary>The name to announce; with none, the one in the address.</summary>
    void setHost(string? host);

    bool isDone();

    /// <summary>None when the visit has succeeded, or has not ended.</summary>
    string? getError();

    /// <summary>A body to send in place of the query.</summary>
    void setSendData(byte[]? data);

    /// <summary>It has failed since no answer came, and not by an error.</summary>
    bool isTimeOut();
}

/// <summary>
/// What both ways to visit an address share: however a visit ends, its result is complete before it reads as done.
/// Messages about a failure never hold what was sent, or what a peer has answered.
/// </summary>
public abstract class WebVisit : IWebRequest
{
    public const int LongestAnswer = 1024 * 1024;

    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private volatile bool m_bIsDone;
    private bool m_bIsTimeOut;
    private string? m_strError;

    protected byte[]? m_sBytes { get; set; }
    protected string? m_strHost { get; set; }
    protected byte[]? SendData { get; set; }

    public virtual void AsyncVisit(string url) => Task.Run(() => SyncVisit(url));

    public byte[]? SyncVisit(string url)
    {
        (m_bIsDone, m_bIsTimeOut, m_strError) = (false, false, null);
        var time = Stopwatch.StartNew();
        try
        {
            m_sBytes = Visit(url);
        }
        catch (Exception failure)
        {
            m_strError = Describe(failure is HttpRequestException { HttpRequestError: HttpRequestError.InvalidResponse } ? "The answer is no HTTP." : failure.Message);

            // A timer may ring a little early.
            m_bIsTimeOut = Math.Round(time.Elapsed.TotalSeconds) >= Patience.TotalSeconds;
        }
        m_bIsDone = true;
        return m_sBytes;
    }

    public virtual void CancelRequest() { }

    public string? getText() => m_sBytes is null ? null : Encoding.UTF8.GetString(m_sBytes);

    public byte[]? getBytes() => m_sBytes;

    public void setHost(string? host) => m_strHost = host;

    public bool isDone() => m_bIsDone;

    public string? getError() => m_strError;

    public bool isTimeOut() => m_bIsTimeOut;

    public void setSendData(byte[]? data) => SendData = data;

    protected abstract byte[]? Visit(string url);

    /// <summary>Logs a failure, and gives the error text for it.</summary>
    protected abstract string Describe(string failure);
}
