/*
 * Keeps colours as plain floats and leaves arithmetic on the channels to Vector4. Values outside 0
 * to 1 survive construction and multiplication; ToByte, which ToString uses, cuts them off.
 * TryParse can read back what ToString writes.
 */
using System.Globalization;

namespace Engine2D;

/// <summary>Four channels from 0 to 1; the alpha is not multiplied in. Files write it as "#RRGGBB" or "#RRGGBBAA".</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color(Vector4 channels)
        : this(channels.X, channels.Y, channels.Z, channels.W)
    {
    }

    public Vector4 Channels => new(R, G, B, A);

    public static Color operator *(Color a, Color b) => new(a.Channels * b.Channels);

    /// <summary>
    /// A factor of 1 or more returns the target itself, free of rounding.
    /// </summary>
    public static Color Lerp(Color from, Color to, float factor) =>
        factor >= 1 ? to : new(Vector4.Lerp(from.Channels, to.Channels, Math.Max(factor, 0)));

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(new Vector4(r, g, b, a) / 255);

    /// <summary>Reads "#" and 3, 4, 6 or 8 hex digits.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text is not ['#', .. { Length: 3 or 4 or 6 or 8 } digits]
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out var number))
            return false;
        // For "#F80", bits is 4 and most is 15. The missing alpha is appended as F, which makes
        // F80F, and each digit is divided by 15: 1, 8/15, 0, 1.
        var bits = digits.Length > 4 ? 8 : 4;
        var most = (1u << bits) - 1;
        if (digits.Length is 3 or 6)
            number = number << bits | most;
        color = new(new Vector4(number >> 3 * bits, number >> 2 * bits & most, number >> bits & most, number & most) / most);
        return true;
    }

    public override string ToString() => $"#{ToByte(R):X2}{ToByte(G):X2}{ToByte(B):X2}{ToByte(A):X2}";

    /// <summary>
    /// Adding 0.5 before the cast rounds to the nearest byte: a channel of 0.5 gives 127.5 + 0.5 =
    /// 128.
    /// </summary>
    internal static byte ToByte(float channel) => (byte)(Mathx.Clamp01(channel) * 255 + 0.5f);
}
