using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Duskwharf.Brask.Utilities;

namespace Duskwharf.Brask.NetWork;

/// <summary>A request on its way, and who waits for it.</summary>
public sealed record RequestContainer(HttpRequest Request, Action<HttpRequest> InvokeSuccessCallback);

/// <summary>
/// The one way to the back end. Every request is answered exactly once, on the main thread, and a network that fails
/// answers too: with a reply that says so. Without an address in the settings nothing is ever sent.
/// </summary>
public sealed class HttpLogic : SingletonComponent<HttpLogic>
{
    /// <summary>The stored settings that hold the two addresses, such as "https://play.example.org". The second may be missing.</summary>
    public const string MainKey = "BackEnd", SlaveKey = "BackEndFallback";

    /// <summary>The secret that holds the signature's key.</summary>
    public const string SigningKey = "SigningKey";

    private const string HandlerPath = "/MoblieHttpReq/HandleHttpReq.do?v=";
    private const int FramesBetweenLooks = 3;
    private const int CounterEnd = 100000;
    private const int DefaultTimeOut = 20;

    private static readonly JsonSerializerOptions requestForm = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Dictionary<long, RequestContainer> m_mapRequest = [];
    private readonly List<long> m_listSuccessRequest = [], m_listTimeoutRequest = [];
    private ICryptor? m_pCryptor;
    private INetPacker? m_pUpperPacker, m_pLowerPacker;
    private long m_iUniqueID;
    private float m_fDefTimeOut;
    private int m_iLastCheck;

    /// <summary>All of an address up to the message. An empty one closes the way.</summary>
    [NotData]
    public string mainHost { get; set; } = "";

    /// <summary>Where a request goes once more when its transfer has failed.</summary>
    [NotData]
    public string slaveHost { get; set; } = "";

    public ICryptor? Cryptor => m_pCryptor;

    /// <summary>How many requests have no answer yet.</summary>
    public int Outstanding => m_mapRequest.Count;

    public static T NetErrorRes<T>()
        where T : ResMsg, new() => new() { ret = ResMsg.RET_ERR, errInfo = "网络错误，请稍后再试", IsMissing = true };

    /// <summary>For requests from now on.</summary>
    public void SetTimeout(int seconds) => m_fDefTimeOut = seconds;

    public long getUniqueID() => m_iUniqueID++;

    public Promise<R> SendJsonReq<R>(ReqMsg msg)
        where R : ResMsg, new()
    {
        (msg.verNum, msg.agentId, msg.channelId, msg.mac, msg.osName) = (AppInfo.iVersionNum, AppInfo.iAgentID, AppInfo.iChannelID, AppInfo.mac, AppInfo.os);
        var text = JsonSerializer.Serialize(msg, msg.GetType(), requestForm);
        var envelope = new ReqJsonMsg { jsonData = text, length = Encoding.UTF8.GetByteCount(text) };
        return new Promise<R>(
            (resolve, _) =>
            {
                if (!SendMsg((int)ReqMsg.GetMsgID(msg), envelope, request => resolve(Read<R>(request.GetResBytes()))))
                    resolve(NetErrorRes<R>());
            },
            this);
    }

    /// <summary>Gives false when nothing can be sent; then the callback is not called.</summary>
    public bool SendMsg(int type, object? envelope, Action<HttpRequest> callback)
    {
        if (envelope is null || m_pCryptor is null || m_pUpperPacker is null || m_pLowerPacker is null || mainHost == "")
            return false;
        var text = (string)m_pLowerPacker.Pack(m_pCryptor.EnCrypt(m_pUpperPacker.Pack(envelope, type)), type)!;
        var request = new HttpRequest(mainHost, slaveHost, text);
        request.SetUniqueID(getUniqueID());
        request.SetMsgType(type);
        request.SetTimeOut(m_fDefTimeOut);
        m_mapRequest.Add(request.GetUniqueID(), new(request, callback));
        request.Send();
        return true;
    }

    public byte[]? decodeBytes(string? text, out int type)
    {
        var bytes = m_pLowerPacker!.UnPack(text, text?.Length ?? 0, out _);
        return (byte[]?)m_pUpperPacker!.UnPack(m_pCryptor!.DeCrypt(bytes, 0, 0), 0, out type);
    }

    protected override void Initialize()
    {
        (m_pCryptor, m_pUpperPacker, m_pLowerPacker) = (new CHttpDefCryptor(Secrets.GetText(SigningKey)), new CHttpUpperPacker(), new CHttpLowerPacker());
        (m_fDefTimeOut, m_iLastCheck) = (DefaultTimeOut, 0);
        mainHost = PrefixOf(Stored.GetText(MainKey));
        slaveHost = PrefixOf(Stored.GetText(SlaveKey)) is not "" and var second ? second : mainHost;
    }

    protected override void OnFrame()
    {
        if (m_iLastCheck % FramesBetweenLooks == 0 && m_mapRequest.Count > 0)
            Look();
        m_iLastCheck = (m_iLastCheck + 1) % CounterEnd;
    }

    private static string PrefixOf(string address) => address == "" ? "" : address.TrimEnd('/') + HandlerPath;

    private static R Read<R>(byte[]? bytes)
        where R : ResMsg, new()
    {
        if (ReplyText.Read<R>(bytes, out var problem) is { } reply)
            return reply;
        Log.Warning($"A {typeof(R).Name} cannot be read: {problem}");
        return NetErrorRes<R>();
    }

    private void Look()
    {
        foreach (var (id, (request, _)) in m_mapRequest)
        {
            if (!request.IsLoaded())
            {
                if (request.IsTimeOut())
                    m_listTimeoutRequest.Add(id);
            }
            else if (request.GetError() is { } error && request.NeedReSend())
            {
                Log.Info("try failed 1: " + error);
                request.ReSend();
            }
            else
            {
                m_listSuccessRequest.Add(id);
            }
        }
        Deliver(m_listSuccessRequest, Decode);
        Deliver(m_listTimeoutRequest, request => request.CancelRequest());
    }

    // Bytes that are no reply must not be taken for one later, and neither must the page that came with an error.
    private void Decode(HttpRequest request)
    {
        request.SetResBytes(request.GetError() is null ? decodeBytes(request.GetResMsg(), out _) : null);
        request.SetError(request.GetError());
        request.ClearRequest();
    }

    private void Deliver(List<long> ids, Action<HttpRequest> prepare)
    {
        foreach (var id in ids)
        {
            m_mapRequest.Remove(id, out var container);
            prepare(container!.Request);
            Common.SafetyInvokeCallBack(container.InvokeSuccessCallback, container.Request);
        }
        ids.Clear();
    }
}

/// <summary>One call for each thing that the back end can do.</summary>
public static class HttpLogicEx
{
    public static Promise<ResMsg> SendPhoneCode(this HttpLogic server, int userId, string phoneNumber) =>
        server.SendJsonReq<ResMsg>(new PhoneCodeReq { userId = userId, phoneNumber = phoneNumber });

    public static Promise<UserAuthRes> SendUserAuth(this HttpLogic server, string bindType, string openId, string token, Dictionary<string, object>? extend) =>
        server.SendJsonReq<UserAuthRes>(new UserAuthReq { bindType = bindType, openId = openId, token = token, extend = extend });

    public static Promise<UserLoginRes> SendUserLogin(this HttpLogic server, int userId, string userToken, string openId) =>
        server.SendJsonReq<UserLoginRes>(new UserLoginReq { userId = userId, userToken = userToken, openId = openId });

    public static Promise<NoticeRes> GetNotice(this HttpLogic server) => server.SendJsonReq<NoticeRes>(new NoticeReq());

    public static Promise<DynamicParamRes> GetParams(this HttpLogic server, List<string> keyList) =>
        server.SendJsonReq<DynamicParamRes>(new DynamicParamReq { keyList = keyList });

    public static Promise<ResMsg> RecordUserLog(this HttpLogic server, int userId, LogType logType, int state, string pos) =>
        server.SendJsonReq<ResMsg>(new RecordUserLogReq { userId = userId, logType = (int)logType, state = state, pos = pos });
}
