using System.Buffers.Binary;
using System.Text;

namespace Duskwharf.Brask.NetWork;

/// <summary>
/// The handshake through a proxy. The owner of the connection sends what <see cref="GetPacketBuff"/> holds, and hands
/// each piece of the answer to <see cref="MakePacket"/>.
/// </summary>
public sealed class CNetProxy
{
    // What MakePacket gives besides a number of bytes to send.
    private const int Complete = 0, Refused = -1, NoReply = -2, Incomplete = -3, NeedsLogin = -4, Unreachable = -5, NoHost = -6, UnknownType = -7;

    private const int LongestField = byte.MaxValue;

    private readonly byte[] m_szProxyBuff = new byte[2048];
    private ProxyType m_lProxyType;
    private int m_lProxyState, m_lBuffPos;
    private ushort m_nDestPort;
    private string m_szDestHost = "", m_szAuthUser = "", m_szAuthPwd = "";

    public enum ProxyType
    {
        PROXY_SOCKS4,
        PROXY_SOCKS5,
        PROXY_HTTP,
    }

    private byte[] Port
    {
        get
        {
            var bytes = new byte[2];
            BinaryPrimitives.WriteUInt16BigEndian(bytes, m_nDestPort);
            return bytes;
        }
    }

    private byte[] Connect => [5, 1, 0, 3, .. Counted(m_szDestHost), .. Port];

    /// <param name="user">An empty one means that there is no login.</param>
    public void Initialize(ProxyType type, string destHost, ushort destPort, string user, string password)
    {
        (m_lProxyType, m_szDestHost, m_nDestPort, m_szAuthUser, m_szAuthPwd) = (type, destHost, destPort, user, password);
        m_lProxyState = m_lBuffPos = 0;
    }

    public byte[] GetPacketBuff() => m_szProxyBuff;

    /// <param name="reply">None at first, then each piece that has arrived.</param>
    /// <returns>How many bytes to send next; 0 when the way is open; a negative number when it is not, or not yet (-3).</returns>
    public int MakePacket(byte[]? reply, int length)
    {
        // A control character would end a line of the HTTP request, and a length has one byte.
        if (Array.Exists([m_szDestHost, m_szAuthUser, m_szAuthPwd], text => text.Length > LongestField || text.Any(char.IsControl)))
            return Refused;
        var piece = (reply ?? []).AsSpan(0, Math.Clamp(length, 0, reply?.Length ?? 0));
        return m_lProxyType switch
        {
            ProxyType.PROXY_SOCKS4 => Socks4(piece),
            ProxyType.PROXY_SOCKS5 => Socks5(piece),
            ProxyType.PROXY_HTTP => Http(piece),
            _ => UnknownType,
        };
    }

    private static byte[] Counted(string text) => [(byte)text.Length, .. Encoding.ASCII.GetBytes(text)];

    // The host travels as a name behind an address that cannot exist.
    private int Socks4(ReadOnlySpan<byte> piece) => m_lProxyState == 0
        ? Send(1, [4, 1, .. Port, 0, 0, 0, 1, 0, .. Encoding.ASCII.GetBytes(m_szDestHost), 0])
        : Gather(piece, 8) ?? (m_szProxyBuff[0], m_szProxyBuff[1]) switch
        {
            (0, 90) => Complete,
            (_, 92) => Unreachable,
            _ => Refused,
        };

    private int Socks5(ReadOnlySpan<byte> piece) => m_lProxyState switch
    {
        0 => Send(1, m_szAuthUser == "" ? [5, 1, 0] : [5, 2, 2, 0]),
        1 => Gather(piece, 2) ?? (m_szProxyBuff[0], m_szProxyBuff[1]) switch
        {
            (5, 0) => Send(3, Connect),
            (5, 2) => Send(2, [1, .. Counted(m_szAuthUser), .. Counted(m_szAuthPwd)]),
            _ => Refused,
        },
        2 => Gather(piece, 2) ?? (m_szProxyBuff[0], m_szProxyBuff[1]) switch
        {
            (1, 0) => Send(3, Connect),
            (1, not 0xFF) => NeedsLogin,
            _ => Refused,
        },
        _ => Gather(piece, 10) ?? (m_szProxyBuff[0], m_szProxyBuff[1]) switch
        {
            (5, 0) => Complete,
            (5, not 0xFF) => Unreachable,
            _ => Refused,
        },
    };

    private int Http(ReadOnlySpan<byte> piece)
    {
        if (m_szDestHost == "")
            return NoHost;
        if (m_lProxyState == 0)
        {
            var (target, login) = ($"{m_szDestHost}:{m_nDestPort}", Convert.ToBase64String(Encoding.ASCII.GetBytes($"{m_szAuthUser}:{m_szAuthPwd}")));
            var secret = m_szAuthUser == "" ? "" : $"\r\nAuthorization: Basic {login}\r\nProxy-Authorization: Basic {login}";
            return Send(1, Encoding.ASCII.GetBytes($"CONNECT {target} HTTP/1.1\r\nHost: {target}{secret}\r\n\r\n"));
        }
        if (piece.IsEmpty || m_lBuffPos + piece.Length >= m_szProxyBuff.Length)
            return NoReply;
        Keep(piece);
        var answer = Encoding.ASCII.GetString(m_szProxyBuff, 0, m_lBuffPos);
        if (!answer.Contains("\r\n\r\n"))
            return Incomplete;
        m_lBuffPos = 0;
        return answer.Split(' ', 2) is [_, ['2', '0', '0', ..]] ? Complete : answer.Split(' ', 2) is [_, ['4', '0', '7', ..]] ? NeedsLogin : Refused;
    }

    private int Send(int nextState, byte[] packet)
    {
        packet.CopyTo(m_szProxyBuff, 0);
        (m_lProxyState, m_lBuffPos) = (nextState, 0);
        return packet.Length;
    }

    /// <summary>Gives none once all of this step's reply has arrived.</summary>
    private int? Gather(ReadOnlySpan<byte> piece, int expected)
    {
        if (piece.IsEmpty)
            return NoReply;
        Keep(piece[..Math.Min(piece.Length, expected - m_lBuffPos)]);
        if (m_lBuffPos < expected)
            return Incomplete;
        m_lBuffPos = 0;
        return null;
    }

    private void Keep(ReadOnlySpan<byte> piece)
    {
        piece.CopyTo(m_szProxyBuff.AsSpan(m_lBuffPos));
        m_lBuffPos += piece.Length;
    }
}
