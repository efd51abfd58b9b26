/*
 * Turns the hexadecimal text of a request into a type and a JSON object, and a reply into such
 * text. Open works from the outside in: hexadecimal, signature if a key is given, head, then JSON.
 * What it refuses ends as a FormatException, so a caller needs one catch. Replies have a simpler
 * form, without type, padding or signature.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Duskwharf.BackEnd;

/// <summary>The form in which messages travel. Written apart from the game's, so that each proves the other.</summary>
internal static class Envelope
{
    private const int HeadSize = 8, SignatureSize = 32;

    /// <exception cref="FormatException">This is no request.</exception>
    public static (int Type, JsonObject Message) Open(string text, string? signingKey)
    {
        var bytes = Convert.FromHexString(text);
        if (signingKey is not null)
            bytes = Unsign(bytes, signingKey);
        if (bytes.Length < HeadSize || bytes.Length % 4 != 0)
            throw new FormatException("The envelope has a wrong size.");
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(4));
        // At most three bytes of padding may follow the text. Of 20 bytes, 12 come after the head:
        // a length of 10 leaves 2 and passes, 8 leaves 4 and fails.
        if (length < 0 || length > bytes.Length - HeadSize || bytes.Length - HeadSize - length > 3)
            throw new FormatException("The envelope has a wrong length in it.");
        try
        {
            return (BinaryPrimitives.ReadUInt16LittleEndian(bytes), JsonNode.Parse(bytes.AsSpan(HeadSize, length)) as JsonObject ?? throw new FormatException("There is no object."));
        }
        catch (JsonException broken)
        {
            throw new FormatException("This is no JSON.", broken);
        }
    }

    public static string Close(object reply)
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(reply);
        // The length counts bytes, not characters, and stands before the text.
        return Convert.ToHexString([.. BitConverter.GetBytes(text.Length), .. text]);
    }

    private static byte[] Unsign(byte[] signed, string key)
    {
        if (signed.Length < SignatureSize)
            throw new FormatException("There is no signature.");
        // The signature is the last 32 bytes: the MD5 of message and key as hexadecimal letters.
        // They are compared in upper case, so lower case fails.
        var message = signed[..^SignatureSize];
        var expected = Convert.ToHexString(MD5.HashData([.. message, .. Encoding.ASCII.GetBytes(key)]));
        return CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(expected), signed.AsSpan(message.Length))
            ? message
            : throw new FormatException("The signature is wrong.");
    }
}
