/*
 * Answers each message by its type with an object that is later written as JSON, where ret is 0
 * for success and 1 for a refusal. Signing in by phone takes three messages in order: SendCode
 * notes the number, Authenticate uses that note up and issues a user number with a token, and
 * LogIn accepts only this pair. Answer picks the handler and passes its note to tell. The state is
 * kept in concurrent dictionaries and an interlocked counter, so messages may be answered side by
 * side.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Duskwharf.Brask.NetWork;
using Duskwharf.GameBase;

namespace Duskwharf.BackEnd;

/// <summary>Answers the messages. It remembers nothing longer than it runs.</summary>
/// <param name="tell">Gets a line for each message, without anything private.</param>
public sealed class Desk(Action<string> tell)
{
    /// <summary>What every phone is sent, so to say.</summary>
    public const string Code = "2007";

    private const int PhoneLength = 11;

    /// <summary>
    /// Only the keys matter: the numbers that asked for a code and have not used it yet.
    /// </summary>
    private readonly ConcurrentDictionary<string, bool> asked = [];
    private readonly ConcurrentDictionary<int, string> tokens = [];
    private int lastUser;

    internal object Answer(int type, JsonObject message)
    {
        // A number the enum does not define has no name and is told in hexadecimal: 10 becomes
        // 0x000A.
        var name = Enum.GetName((HttpMsgID)type) ?? $"0x{type:X4}";
        try
        {
            var (reply, note) = (HttpMsgID)type switch
            {
                HttpMsgID.GET_PARAMS => (Params(), "the date"),
                HttpMsgID.GET_NOTICE_MSG => (Notices(), "the notices"),
                HttpMsgID.PHONE_CODE_MSG => SendCode(Text(message, "phoneNumber")),
                HttpMsgID.USER_AUTH_MSG => Authenticate(message),
                HttpMsgID.USER_LOGIN_MSG => LogIn(message),
                HttpMsgID.RECORD_USER_LOG => (new { ret = 0 }, $"user {Number(message, "userId")} failed in event {Number(message, "state")}, at {Text(message, "pos")}"),
                _ => Refuse("没有这种消息"),
            };
            tell($"{name}: {note}");
            return reply;
        }
        catch (Exception odd) when (odd is FormatException or InvalidOperationException)
        {
            tell($"{name}: a field is missing, or of another kind");
            return Refuse("消息不完整").Reply;
        }
    }

    private static (object Reply, string Note) Refuse(string why) => (new { ret = 1, errInfo = why }, "refused");

    /// <summary>
    /// A missing field reads as empty text. One of another kind makes GetValue throw, which Answer
    /// turns into a refusal.
    /// </summary>
    private static string Text(JsonObject message, string field) => message[field]?.GetValue<string>() ?? "";

    private static int Number(JsonObject message, string field) => message[field]?.GetValue<int>() ?? 0;

    private static object Params() => new { ret = 0, param = new { gameLimitTime = 0, serverTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds() } };

    private static object Notices() => new
    {
        ret = 0,
        noticelist = new object[]
        {
            new { noticeId = 1, agentId = 2, tab = "渡轮", title = "渡轮停航", notice = "今晚的末班渡轮不开。船长说是因为雾，船上的猫说是因为船长。\n\n已购票的旅客可在码头咖啡馆兑换热汤一碗。", status = 1 },
            new { noticeId = 2, agentId = 1, tab = "灯塔", title = "灯塔复明", notice = "灯塔熄灭十一分钟后已重新点亮。港务处感谢一位不愿透露姓名的侦探，她的名字写在下一条公告里。", status = 1 },
            new { noticeId = 3, agentId = 3, tab = "失物", title = "失物招领", notice = "码头拾得雨伞一把、假牙一副、一吨重的保险箱一只。请失主携带证明前来领取，保险箱请自备起重机。", status = 1 },
        },
    };

    private (object Reply, string Note) SendCode(string phone)
    {
        if (phone.Length != PhoneLength)
            return Refuse("手机号码不正确");
        // Asking again for the same number changes nothing, and one success uses it up.
        asked[phone] = true;
        return (new { ret = 0 }, $"the code is {Code}");
    }

    private (object Reply, string Note) Authenticate(JsonObject message)
    {
        var (bind, openId) = (Text(message, "bindType"), Text(message, "openId"));
        // The order counts: the number is removed last, so a wrong code leaves it open for another
        // try, while a right one needs a new SendCode next time. Any other kind of binding is
        // compared with the first and third of the three parts of the test account.
        var isProven = bind == "PHONE_"
            ? message["extend"] is JsonObject extend && Text(extend, "value") == Code && asked.TryRemove(openId, out _)
            : DesktopPlatform.TestAccount.Split(';') is [var known, _, var proof] && (openId, Text(message, "token")) == (known, proof);
        if (!isProven)
            return Refuse("验证码不正确");
        // The counter is raised before it is read, so the first user is 1, apart from the 0 that
        // Number gives for a missing field.
        var (user, token) = (Interlocked.Increment(ref lastUser), Guid.NewGuid().ToString("N"));
        tokens[user] = token;
        // The two tokens differ: userToken is the one stored above and compared in LogIn, while
        // token is made for this reply and not kept.
        return (new { ret = 0, openId, token = Guid.NewGuid().ToString("N"), userId = user, userToken = token }, $"user {user} is known");
    }

    private (object Reply, string Note) LogIn(JsonObject message)
    {
        var user = Number(message, "userId");
        return tokens.TryGetValue(user, out var token) && token == Text(message, "userToken")
            ? (new { ret = 0, nickName = "Ida", regist = false, channelId = Number(message, "channelId") }, $"user {user} is signed in")
            : Refuse("请重新登录");
    }
}
