using Duskwharf.Brask.Utilities;

namespace Duskwharf.Brask.NetWork;

/// <summary>A coding stage between a message and what travels.</summary>
public interface INetPacker
{
    object? Pack(object? data, int type);

    object? UnPack(object? data, int length, out int type);

    void SetNetClient(INetClient client);
}

/// <summary>Signs or encrypts the bytes between the two packers.</summary>
public interface ICryptor
{
    object? EnCrypt(object? data);

    object? DeCrypt(object? data, int length, int flag);

    bool IsCryptEnable();

    void EnableCrypt(bool enabled);

    void SetNetClient(INetClient client);
}

/// <summary>The head of every message. It lies over the first field of the envelope.</summary>
public sealed class CHttpMsgHead
{
    public int iMsgType;
}

/// <summary>The envelope of a request.</summary>
public sealed class ReqJsonMsg
{
    public int iMsgType;
    public int length;
    public string? jsonData;
}

/// <summary>From an envelope to bytes, with the number of the message in front.</summary>
public sealed class CHttpUpperPacker : INetPacker
{
    public object? Pack(object? data, int type)
    {
        var bytes = XConvert.ToByte(data!)!;
        XConvert.ToByte(new CHttpMsgHead { iMsgType = type })!.CopyTo(bytes, 0);
        return bytes;
    }

    public object? UnPack(object? data, int length, out int type)
    {
        type = 0;
        return data;
    }

    public void SetNetClient(INetClient client) { }
}

/// <summary>From bytes to hexadecimal text. Whatever else comes back than such text gives none.</summary>
public sealed class CHttpLowerPacker : INetPacker
{
    public object? Pack(object? data, int type) => StringUtils.Bytes2HexString((byte[])data!);

    public object? UnPack(object? data, int length, out int type)
    {
        type = 0;
        var text = data as string;
        return text is null || text.AsSpan(0, text.Length / 2 * 2).ContainsAnyExcept(hexDigits) ? null : StringUtils.HexString2Bytes(text);
    }

    private static readonly System.Buffers.SearchValues<char> hexDigits = System.Buffers.SearchValues.Create("0123456789ABCDEFabcdef");

    public void SetNetClient(INetClient client) { }
}
