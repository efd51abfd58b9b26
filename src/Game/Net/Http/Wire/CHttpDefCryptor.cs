using System.Security.Cryptography;
using System.Text;
using Duskwharf.Brask.Utilities;

namespace Duskwharf.Brask.NetWork;

/// <summary>Appends a digest of the message and a key that the back end knows too. Off unless somebody switches it on.</summary>
/// <param name="key">Sixteen small letters. It is never sent.</param>
public sealed class CHttpDefCryptor(string key) : ICryptor
{
    private const int HeadSize = 4;

    private readonly byte[] m_szMD5Key = Encoding.ASCII.GetBytes(key);
    private bool m_bEnableCrypt;
    private int m_iGameID;

    public int GetGameID() => m_iGameID;

    public void SetGameID(int id) => m_iGameID = id;

    public bool IsCryptEnable() => m_bEnableCrypt;

    public void EnableCrypt(bool enabled) => m_bEnableCrypt = enabled;

    public object? EnCrypt(object? data)
    {
        if (!m_bEnableCrypt || data is not byte[] bytes)
            return data;
        if (bytes.Length < HeadSize)
            return null;
        bytes = [.. bytes];
        if (m_iGameID > 0)
            PutGameID(bytes);
        return (byte[])[.. bytes, .. Encoding.ASCII.GetBytes(StringUtils.Bytes2HexString(MD5.HashData([.. bytes, .. m_szMD5Key])))];
    }

    public object? DeCrypt(object? data, int length, int flag) => data;

    public void SetNetClient(INetClient client) { }

    // The upper half of the message's number is free for it.
    private void PutGameID(byte[] bytes)
    {
        if (bytes is [_, _, 0, 0, ..])
            (bytes[2], bytes[3]) = ((byte)m_iGameID, (byte)(m_iGameID >> 8));
        else
            Log.Error("GetHttpMD5Packet:　msg game_id error.");
    }
}
