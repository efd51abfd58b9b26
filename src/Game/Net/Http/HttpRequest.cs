namespace Duskwharf.Brask.NetWork;

public enum MsgType
{
    /// <summary>The message is a text behind the address.</summary>
    STRING,

    /// <summary>The message is the body.</summary>
    BTYE,
}

/// <summary>One request, from its making to its reply. It may be sent again once, to the second address.</summary>
public sealed class HttpRequest
{
    private readonly string m_strURL;
    private readonly string? m_strURL2;
    private readonly MsgType m_msgType;
    private readonly string m_strMsg = "";
    private readonly byte[]? m_bytesMsg;

    private IWebRequest? m_cWebRequest;
    private string m_strReqMsg;
    private string? m_strError;
    private byte[]? m_sResBytes;
    private long m_iReqID;
    private int m_iMsgType;
    private double m_fSendTime;
    private float m_fTimeOut;
    private bool m_bRetry;

    /// <param name="url2">An empty one means that the request is sent once.</param>
    public HttpRequest(string url, string? url2, string message) =>
        (m_strURL, m_strURL2, m_msgType, m_strMsg, m_strReqMsg) = (url, url2, MsgType.STRING, message, url + message);

    /// <inheritdoc cref="HttpRequest(string, string, string)"/>
    public HttpRequest(string url, string? url2, byte[] message) =>
        (m_strURL, m_strURL2, m_msgType, m_bytesMsg, m_strReqMsg) = (url, url2, MsgType.BTYE, message, url);

    public void SetUniqueID(long id) => m_iReqID = id;

    public long GetUniqueID() => m_iReqID;

    /// <param name="seconds">With 0 or less, it may take forever.</param>
    public void SetTimeOut(float seconds) => m_fTimeOut = seconds;

    public float GetTimeOut() => m_fTimeOut;

    public void SetMsgType(int type) => m_iMsgType = type;

    public int GetMsgType() => m_iMsgType;

    public string GetURL() => m_strURL;

    public string? GetURL2() => m_strURL2;

    public string GetMsgContent() => m_strMsg;

    public void SetError(string? error) => m_strError = error;

    public string? GetError() => m_cWebRequest is null ? m_strError : m_cWebRequest.getError();

    public void SetResBytes(byte[]? bytes) => m_sResBytes = bytes;

    public byte[]? GetResBytes() => m_sResBytes is null or [] && m_cWebRequest?.getBytes() is { } raw ? m_sResBytes = [.. raw] : m_sResBytes;

    public string? GetResMsg() => m_cWebRequest is null ? "" : m_cWebRequest.getText();

    public bool IsLoaded() => m_cWebRequest?.isDone() ?? true;

    public bool IsTimeOut()
    {
        if (m_fTimeOut <= 0 || (float)(Clock.RealNow - m_fSendTime) <= m_fTimeOut)
            return false;
        Log.Info($"(log) {m_fTimeOut} {m_fSendTime} {Clock.RealNow}");
        return true;
    }

    /// <summary>Not after a visit without an answer: whoever waits would wait twice as long.</summary>
    public bool NeedReSend() => !string.IsNullOrEmpty(m_strURL2) && !m_bRetry && m_cWebRequest?.isTimeOut() != true;

    public void Send()
    {
        if (m_cWebRequest is not null)
            return;

        // By the address of this attempt: the two may differ, and only one may be safe.
        m_cWebRequest = m_strReqMsg.StartsWith("https:", StringComparison.OrdinalIgnoreCase) ? new SSLHttp() : new SimpleHttp();
        m_cWebRequest.setHost(m_bRetry && Uri.TryCreate(m_strURL, UriKind.Absolute, out var main) ? main.Host : null);
        if (m_msgType == MsgType.BTYE)
            m_cWebRequest.setSendData(m_bytesMsg);
        m_cWebRequest.AsyncVisit(m_strReqMsg);
        m_fSendTime = Clock.RealNow;
    }

    public void ReSend()
    {
        if (!NeedReSend())
            return;
        m_strReqMsg = m_strURL2 + m_strMsg;
        ClearRequest();
        m_bRetry = true;
        Send();
    }

    /// <summary>The worker ends by itself, and nobody reads its result.</summary>
    public void CancelRequest()
    {
        if (m_cWebRequest is null)
            return;
        try
        {
            m_cWebRequest.CancelRequest();
        }
        catch (Exception refused)
        {
            Log.Warning(refused.Message + " cancelled");
        }
        ClearRequest();
        m_strError = "request is timeout.";
    }

    public void ClearRequest() => m_cWebRequest = null;
}
