/*
 * Opens a TCP connection while blocking the calling thread for a limited time. Connect has
 * getHostIp turn the host into one address, starts an asynchronous attempt and waits on the event
 * in a TcpClientContainer. ConnectCallback records success or the exception there and then sets
 * the event, so the result may be read only after the wait has succeeded.
 */
using System.Net;
using System.Net.Sockets;

namespace Duskwharf.Brask.NetWork;

/// <summary>One attempt to connect. The waiting thread and the callback share it.</summary>
public sealed class TcpClientContainer(TcpClient client)
{
    public TcpClient m_pTcpClient { get; } = client;
    public ManualResetEventSlim m_pTimeEvent { get; } = new();
    public bool m_bConnectOk { get; set; }
    public Exception? m_pExceptCatched { get; set; }
}

/// <summary>Connects within a limit of time. For workers.</summary>
public static class CAsyncTcpClient
{
    /// <summary>
    /// A host that cannot be resolved costs up to 5 lookups and 5 pauses of 20 ms, 100 ms of sleep
    /// in all. Connect's own limit does not cover this time.
    /// </summary>
    private const int Attempts = 5;
    private const int PauseMilliseconds = 20;

    /// <summary>Gives true for an IPv6 address. It takes one only where there is no other.</summary>
    /// <param name="address">The host itself when it has no address.</param>
    public static bool getHostIp(string host, out string address)
    {
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            try
            {
                var all = Dns.GetHostAddresses(host);
                foreach (var one in all)
                    Log.Info($"Local IP: {host} {one}");
                // With two IPv4 addresses and one IPv6, the choice is between the two; with IPv6
                // alone, the whole list is used.
                var usable = Array.FindAll(all, one => one.AddressFamily == AddressFamily.InterNetwork) is not [] and var four ? four : all;
                // The remainder keeps the index within the list: 7 with 3 addresses gives index 1.
                // An empty list makes this a division by zero, which is caught below and counts as
                // a failed attempt.
                var chosen = usable[new Random(DateTime.Now.Second).Next() % usable.Length];
                Log.Info($"use: {chosen}");
                address = chosen.ToString();
                return chosen.AddressFamily == AddressFamily.InterNetworkV6;
            }
            catch (Exception unknown) when (unknown is SocketException or ArgumentException or DivideByZeroException)
            {
                Log.Info($"dns: except {unknown.Message} {DateTime.Now.Second}");
                Thread.Sleep(PauseMilliseconds);
            }
        }
        // The name goes back unresolved, and Connect hands it to BeginConnect over IPv4.
        address = host;
        return false;
    }

    /// <exception cref="SocketException">Nobody answers there.</exception>
    /// <exception cref="TimeoutException">It has taken too long.</exception>
    public static TcpClient Connect(string host, int port, int milliseconds)
    {
        var isSix = getHostIp(host, out var address);
        // The socket's family must fit the address, since an IPv4 socket cannot reach an IPv6 one.
        var attempt = new TcpClientContainer(new TcpClient(isSix ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork));
        attempt.m_pTcpClient.BeginConnect(address, port, ConnectCallback, attempt);
        // False means that the limit has passed; true says only that the attempt has ended, well
        // or badly. A limit of -1 waits without end.
        var hasEnded = attempt.m_pTimeEvent.Wait(milliseconds);
        if (hasEnded && attempt.m_bConnectOk)
            return attempt.m_pTcpClient;
        // The caller gets no client on this path, so it is closed here. If the attempt is still
        // pending, EndConnect then fails in the callback, which catches it.
        attempt.m_pTcpClient.Close();
        Log.Info($"connect{(hasEnded ? 1 : 2)}: end {address}:{port}  {DateTime.Now.Second}");
        throw hasEnded ? attempt.m_pExceptCatched ?? new SocketException((int)SocketError.NotConnected) : new TimeoutException($"Connection TimeOut {milliseconds}");
    }

    public static void ConnectCallback(IAsyncResult result)
    {
        var attempt = (TcpClientContainer)result.AsyncState!;
        try
        {
            // EndConnect throws when the connection failed, so the flag is set only after it
            // returns. An exception that left this callback could end the process.
            attempt.m_pTcpClient.EndConnect(result);
            attempt.m_bConnectOk = true;
        }
        catch (Exception refused)
        {
            attempt.m_pExceptCatched = refused;
        }
        // Comes last, after success and failure alike: the waiting thread reads the other members
        // as soon as it wakes.
        attempt.m_pTimeEvent.Set();
    }
}
