using System.Text.Json;
using System.Text.Json.Serialization;

namespace Duskwharf.Brask.NetWork;

/// <summary>A reply of the back end. A request that fails is answered too, with a result other than 0. Any text may be missing.</summary>
public class ResMsg
{
    public const int RET_OK = 0, RET_ERR = 1;

    public int ret { get; set; }

    [JsonConverter(typeof(AnyAsText))]
    public string? errInfo { get; set; }

    /// <summary>It stands in for an answer that has not come.</summary>
    [JsonIgnore]
    public bool IsMissing { get; init; }
}

/// <summary>Back ends give their reasons as they like: a text, a number, a whole record. One that is no valid text counts as none.</summary>
internal sealed class AnyAsText : JsonConverter<string>
{
    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var value = JsonDocument.ParseValue(ref reader);
        try
        {
            return value.RootElement.ToString();
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

public sealed class DynamicParamRes : ResMsg
{
    public DynamicParam? param { get; set; }
}

public sealed class UserAuthRes : ResMsg
{
    public string? openId { get; set; }
    public string? token { get; set; }
    public int userId { get; set; }
    public string? userToken { get; set; }
}

public sealed class UserLoginRes : ResMsg
{
    public string? nickName { get; set; }
    public bool regist { get; set; }
    public int channelId { get; set; }
    public int authStatus { get; set; }
    public int onlineTime { get; set; }
    public string? realName { get; set; }
    public string? idNum { get; set; }
    public int totalInfullNum { get; set; }
}

public sealed class NoticeRes : ResMsg
{
    public List<NoticeInfo?>? noticelist { get; set; }
}

public sealed class NoticeInfo
{
    public int noticeId { get; set; }
    public int agentId { get; set; }
    public string? tab { get; set; }
    public string? title { get; set; }
    public string? notice { get; set; }
    public int status { get; set; }
}

// Records that the back end knows and that no message carries yet.
public sealed record LevelInfo(int levelId, int starNum, int chapterId);

public sealed record NetTime(int year, int mouth, int day, int hour, int min, int sec);

public sealed record PropInfo(int userId, int propId, int num);
