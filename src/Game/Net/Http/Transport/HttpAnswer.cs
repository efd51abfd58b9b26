/*
 * Turns the raw bytes of an HTTP answer into a status, headers and a body. Parse cuts at the first
 * empty line, has the constructor read the head, and gives the rest to BodyOf. That takes the
 * announced length if there is one, otherwise joins chunks, and failing both uses all that remains
 * without its line breaks.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Duskwharf.Brask.NetWork;

/// <summary>What a server has sent until it closed the connection. All of it is read as bytes: a character may lie across two chunks.</summary>
public sealed partial class HttpAnswer
{
    private static readonly byte[] lineEnd = "\r\n"u8.ToArray(), headEnd = "\r\n\r\n"u8.ToArray();

    private HttpAnswer(string head)
    {
        var lines = head.Split("\r\n");
        // Takes the first three digits in a row: "HTTP/1.1 404 Not Found" gives 404, as the
        // version has no such run. Without a match the status is null.
        Status = StatusNumber().Match(lines[0]) is { Success: true } found ? int.Parse(found.Value) : null;
        foreach (var line in lines[1..])
        {
            // Splits at the first colon only, so "Host: a:80" keeps "a:80" as its value. Lines
            // without a name or a value are skipped, and of a repeated header the first stays.
            if (line.Split(':', 2) is [var name, var value] && name.Trim() is not "" and var key && value.Trim() is not "" and var text)
                Headers.TryAdd(key, text);
        }
    }

    public int? Status { get; }
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>None when not even the head is complete.</summary>
    public byte[]? Body { get; private set; }

    /// <exception cref="InvalidDataException">The body is shorter than announced, or its chunks are broken.</exception>
    public static HttpAnswer Parse(ReadOnlySpan<byte> bytes)
    {
        // Without an empty line the whole input is read as the head and Body stays null. With a
        // head of 40 bytes the body begins at 44.
        var end = bytes.IndexOf(headEnd);
        var answer = new HttpAnswer(Encoding.UTF8.GetString(end < 0 ? bytes : bytes[..end]));
        if (end >= 0)
            answer.Body = BodyOf(answer.Headers, bytes[(end + headEnd.Length)..]);
        return answer;
    }

    private static byte[] BodyOf(Dictionary<string, string> headers, ReadOnlySpan<byte> bytes)
    {
        if (headers.TryGetValue("Content-Length", out var announced))
        {
            // NumberStyles.None admits digits alone, so a sign or a malformed number throws just
            // as a short body does. Surplus bytes are cut off: 5 announced and 8 received gives
            // the first 5.
            return int.TryParse(announced, NumberStyles.None, CultureInfo.InvariantCulture, out var length) && length <= bytes.Length
                ? bytes[..length].ToArray()
                : throw new InvalidDataException("The answer is shorter than announced.");
        }
        if (string.Equals(headers.GetValueOrDefault("Transfer-Encoding"), "chunked", StringComparison.OrdinalIgnoreCase))
            return Join(bytes);

        // Such an answer is taken as lines of text, whose breaks mean nothing.
        byte[] body = [.. bytes.TrimEnd((byte)0).ToArray().Where(letter => letter is not ((byte)'\r' or (byte)'\n'))];
        // Lets the headers give the length of the body as it now is: "ab", a line break, "cd" and
        // two trailing zero bytes become "abcd" and "4".
        headers["Content-Length"] = $"{body.Length}";
        return body;
    }

    private static byte[] Join(ReadOnlySpan<byte> chunks)
    {
        var body = new List<byte>();
        while (true)
        {
            var end = chunks.IndexOf(lineEnd);
            // The size is hexadecimal, and what follows a semicolon is ignored: "1A;x=1" means 26
            // bytes. With no line end left, the size is empty and the next check throws.
            var size = Encoding.ASCII.GetString(chunks[..Math.Max(0, end)]).Split(';')[0].Trim();
            // Eight hexadecimal digits can give a negative number, "FFFFFFFF" being -1, hence the
            // second test.
            if (!int.TryParse(size, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var length) || length < 0)
                throw new InvalidDataException("The answer has a broken chunk.");
            // A chunk of size 0 ends the body; whatever follows it is not read.
            if (length == 0)
                break;
            chunks = chunks[(end + lineEnd.Length)..];
            // Needs room for the data and its closing line end before it slices. Subtracting on
            // the right avoids the overflow that a huge length plus 2 would cause.
            if (length > chunks.Length - lineEnd.Length || !chunks[length..].StartsWith(lineEnd))
                throw new InvalidDataException("The answer ends within a chunk.");
            body.AddRange(chunks[..length]);
            chunks = chunks[(length + lineEnd.Length)..];
        }
        Log.Info($"len: {body.Count}");
        return [.. body];
    }

    [GeneratedRegex("[0-9]{3}")]
    private static partial Regex StatusNumber();
}
