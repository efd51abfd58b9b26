/*
 * Defines the requests that HttpLogic can send, each a class whose properties become JSON and
 * whose attribute gives its number. HttpLogicEx fills in a request's own members, then SendJsonReq
 * sets the five common ones, serializes the object by its run-time type and asks GetMsgID for the
 * number to send beside the text.
 */
using System.Reflection;
using System.Text.Json.Serialization;

namespace Duskwharf.Brask.NetWork;

public enum HttpMsgID
{
    APP_OPEN_MSG = 0x0A01,
    GET_PARAMS = 0x0A02,
    RECORD_USER_LOG = 0x0A03,
    USER_AUTH_MSG = 0x0B01,
    USER_LOGIN_MSG = 0x0B02,
    PHONE_CODE_MSG = 0x0B03,
    GET_NOTICE_MSG = 0x0C01,
}

/// <summary>
/// It travels as a plain number, Default as 0 and PlayerDead as 1, so a member inserted before
/// another would change what is reported.
/// </summary>
public enum LogType
{
    Default,
    PlayerDead,
}

/// <summary>The number under which a request travels.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class HttpMsgAttribute(HttpMsgID id) : Attribute
{
    public HttpMsgID id { get; } = id;
}

/// <summary>A request to the back end. Its properties are the members of its JSON text, these five behind its own.</summary>
public abstract class ReqMsg
{
    /// <summary>
    /// Members without an order count as 0, so order 1 puts these after those of the derived class.
    /// SendJsonReq overwrites whatever they held before.
    /// </summary>
    [JsonPropertyOrder(1)] public int agentId { get; set; }
    [JsonPropertyOrder(1)] public int channelId { get; set; }
    [JsonPropertyOrder(1)] public int verNum { get; set; }
    [JsonPropertyOrder(1)] public string osName { get; set; } = "";
    [JsonPropertyOrder(1)] public string mac { get; set; } = "";

    /// <summary>
    /// Reads the attribute of the run-time type. As the attribute is not inherited, each concrete
    /// request needs its own, or sending it ends in this exception.
    /// </summary>
    public static HttpMsgID GetMsgID(ReqMsg message) =>
        message.GetType().GetCustomAttribute<HttpMsgAttribute>()?.id ?? throw new InvalidOperationException($"{message.GetType().Name} has no number.");
}

[HttpMsg(HttpMsgID.GET_PARAMS)]
public sealed class DynamicParamReq : ReqMsg
{
    public List<string> keyList { get; init; } = [];
}

[HttpMsg(HttpMsgID.RECORD_USER_LOG)]
public sealed class RecordUserLogReq : ReqMsg
{
    public int userId { get; init; }
    public int logType { get; init; }
    public int state { get; init; }
    public string pos { get; init; } = "";
}

[HttpMsg(HttpMsgID.USER_AUTH_MSG)]
public sealed class UserAuthReq : ReqMsg
{
    public string bindType { get; init; } = "";
    public string openId { get; init; } = "";
    public string token { get; init; } = "";
    /// <summary>
    /// Null is not left out: the serializer's options keep it, and the text then holds
    /// "extend":null.
    /// </summary>
    public Dictionary<string, object>? extend { get; init; }
}

[HttpMsg(HttpMsgID.USER_LOGIN_MSG)]
public sealed class UserLoginReq : ReqMsg
{
    public int userId { get; init; }
    public string userToken { get; init; } = "";
    public string openId { get; init; } = "";
}

[HttpMsg(HttpMsgID.PHONE_CODE_MSG)]
public sealed class PhoneCodeReq : ReqMsg
{
    public int userId { get; init; }
    public string phoneNumber { get; init; } = "";
}

/// <summary>
/// It has no members of its own, so its JSON holds just the five common ones.
/// </summary>
[HttpMsg(HttpMsgID.GET_NOTICE_MSG)]
public sealed class NoticeReq : ReqMsg;
