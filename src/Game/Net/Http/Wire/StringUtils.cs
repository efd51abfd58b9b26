using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Duskwharf.Brask.Utilities;

/// <summary>What the network layer does with texts.</summary>
public static class StringUtils
{
    private const char ByteOrderMark = '\uFEFF';

    public static string formatI(long number, string format) => number.ToString(format, CultureInfo.InvariantCulture);

    public static string formatF(double number, string format) => number.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Of the ASCII bytes, in small letters. Any other character counts as a question mark.</summary>
    public static string StrToMD5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    public static string EraseZeroTail(string? text)
    {
        if (text is null)
            Log.Error("eraseZeroTail: null found.");
        return text?.TrimEnd('\0') ?? "";
    }

    /// <summary>A last odd character is left out.</summary>
    /// <exception cref="FormatException">There is something else than hexadecimal digits.</exception>
    public static byte[] HexString2Bytes(string text) => Convert.FromHexString(text.AsSpan(0, text.Length / 2 * 2));

    public static T HexString2Struct<T>(string text)
        where T : new() => XConvert.ToObject<T>(HexString2Bytes(text));

    /// <summary>Without a byte-order mark.</summary>
    public static string GetStringUtf8(byte[] bytes) => Encoding.UTF8.GetString(bytes) is [ByteOrderMark, .. var rest] ? rest : Encoding.UTF8.GetString(bytes);

    public static string GetStringUtf8NoBom(byte[] bytes, int start) => GetStringUtf8NoBom(bytes, start, bytes.Length - start);

    public static string GetStringUtf8NoBom(byte[] bytes, int start, int count) => Encoding.UTF8.GetString(bytes, start, count);

    public static string Bytes2HexString(byte single) => Bytes2HexString([single]);

    public static string Bytes2HexString(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>"1.2.3" gives 123; what is no number gives 0.</summary>
    public static long getVersionNum(string text) => long.TryParse(text.Replace(".", ""), CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>The longest beginning that is no wider. ASCII characters count 1, all others and the question mark 2.</summary>
    public static string? cutStrByByteLen(string? text, int width)
    {
        var length = 0;
        while (length < text?.Length && (width -= text[length] is < '\x80' and not '?' ? 1 : 2) >= 0)
            length++;
        return text?[..length];
    }
}
