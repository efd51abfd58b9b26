using System.Buffers.Binary;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Duskwharf.Brask.NetWork;

/// <summary>Reads a reply: the length of a text, and the text. The bytes may be anything.</summary>
public static class ReplyText
{
    private const int LengthSize = 4;

    private static readonly JsonSerializerOptions jsonSetting = new() { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    /// <param name="problem">Why there is no reply. It never quotes one, for that may hold a token.</param>
    public static R? Read<R>(byte[]? bytes, out string? problem)
        where R : ResMsg
    {
        problem = null;
        if (bytes is null || bytes.Length < LengthSize)
        {
            problem = "there is none";
            return null;
        }
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        if (length <= 0 || length > bytes.Length - LengthSize)
        {
            problem = "its length is wrong";
            return null;
        }
        try
        {
            var reply = JsonSerializer.Deserialize<R>(bytes.AsSpan(LengthSize, length), jsonSetting);
            if (reply is { ret: not ResMsg.RET_OK } && string.IsNullOrWhiteSpace(reply.errInfo))
                reply.errInfo = "unknown error";
            problem = reply is null ? "it is empty" : null;
            return reply;
        }
        catch (JsonException)
        {
            problem = "it is no JSON of that kind";
            return null;
        }
    }
}
