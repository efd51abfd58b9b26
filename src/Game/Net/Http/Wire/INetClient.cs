/*
 * Declares the contract between a message client, its listener and its coding stages, along with
 * the settings for a proxy; it holds no behaviour of its own.
 */
namespace Duskwharf.Brask.NetWork;

/// <summary>A message client over a lasting connection. The game has none; the coding stages are ready for one.</summary>
public interface INetClient
{
    void SetClientID(int id);

    int GetClientID();

    void Connect(string host, ushort port);

    string GetHost();

    ushort GetPort();

    void SetProxyInfo(ProxyInfo proxy);

    ProxyInfo GetProxyInfo();

    void DisConnect();

    bool IsConnect();

    void LockMsg(bool locked);

    int GetLockStatus();

    int Send(int type, object message);

    int SendRaw(int type, object data);

    void PumpMsg();

    void PutBackMsg(object message);

    void SetListener(IMsgListener listener);

    IMsgListener GetListener();

    void SetUpperPacker(INetPacker packer);

    INetPacker GetUpperPacker();

    void SetCryptor(ICryptor cryptor);

    ICryptor GetCryptor();

    void SetLowerPacker(INetPacker packer);

    INetPacker GetLowerPacker();
}

public interface IMsgListener
{
    bool HandleMsg(int clientId, int type, object content, int length);
}

/// <summary>
/// A new one stands for SOCKS4, the enum's zero value, and has an empty user, which CNetProxy takes
/// as no login. CNetProxy refuses a host, user or password that is longer than 255 characters or
/// holds a control character.
/// </summary>
public sealed class ProxyInfo
{
    public CNetProxy.ProxyType mProxyType { get; set; }
    public string mProxyHost { get; set; } = "";
    public ushort mProxyPort { get; set; }
    public string mProxyUser { get; set; } = "";
    public string mProxyPass { get; set; } = "";
}
