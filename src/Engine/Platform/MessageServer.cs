using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Engine2D;

public enum ConnectionEventKind
{
    Connected,
    Data,
    Disconnected,
}

/// <param name="Connection">Different for each connection.</param>
public readonly record struct ConnectionEvent(int Connection, ConnectionEventKind Kind, byte[] Message);

/// <summary>
/// Exchanges whole messages with other programs on this machine. It reads and writes on threads of its own, and keeps what happens
/// until somebody asks. A peer that sends nonsense, or does not read, loses its connection.
/// </summary>
public sealed class MessageServer : IDisposable
{
    /// <summary>In bytes. Peers send commands; only the game has more to say.</summary>
    public const int LongestReceived = 4096;

    // Whoever sends faster than the game takes has to wait.
    private const int MostWaitingEvents = 64;
    private const int MostPeers = 8;
    private const int MostUnreadBytes = 16 * MessageFrame.Longest;

    private readonly ConcurrentDictionary<int, Peer> peers = [];
    private readonly Channel<ConnectionEvent> events = System.Threading.Channels.Channel.CreateBounded<ConnectionEvent>(MostWaitingEvents);
    private TcpListener? listener;

    public bool Active => listener is not null;

    /// <summary>The one that was asked for; with 0, the one that was free.</summary>
    public int Port { get; private set; }

    /// <exception cref="SocketException">Somebody else has the port.</exception>
    public void Start(int port)
    {
        var fresh = new TcpListener(IPAddress.Loopback, port);
        fresh.Start();
        (listener, Port) = (fresh, ((IPEndPoint)fresh.LocalEndpoint).Port);
        Task.Run(() => Accept(fresh));
    }

    public void Stop()
    {
        listener?.Stop();
        listener = null;
        foreach (var connection in peers.Keys)
            Close(connection);
    }

    public void Dispose() => Stop();

    /// <summary>Gives what has happened, in its order.</summary>
    public bool TryNext(out ConnectionEvent next) => events.Reader.TryRead(out next);

    /// <summary>Returns at once. Whether the message arrives is not reported.</summary>
    public void Send(int connection, byte[] message)
    {
        if (message.Length > MessageFrame.Longest || !peers.TryGetValue(connection, out var peer))
            return;
        if (Interlocked.Add(ref peer.UnreadBytes, message.Length) > MostUnreadBytes)
            Close(connection);
        else
            peer.Outgoing.Writer.TryWrite(message);
    }

    public void Close(int connection)
    {
        if (peers.TryGetValue(connection, out var peer))
            peer.Client.Close();
    }

    private async Task Accept(TcpListener from)
    {
        try
        {
            for (var connection = 1; ; connection++)
            {
                var peer = new Peer(await from.AcceptTcpClientAsync());
                if (peers.Count < MostPeers)
                    _ = Serve(connection, peers[connection] = peer);
                else
                    peer.Client.Close();
            }
        }
        catch (Exception stopped) when (stopped is SocketException or InvalidOperationException)
        {
            // The listener has been stopped.
        }
    }

    private async Task Serve(int connection, Peer peer)
    {
        try
        {
            var stream = peer.Client.GetStream();
            await events.Writer.WriteAsync(new(connection, ConnectionEventKind.Connected, []));
            _ = Write(stream, peer);
            while (await MessageFrame.Read(stream, LongestReceived) is { } message)
                await events.Writer.WriteAsync(new(connection, ConnectionEventKind.Data, message));
        }
        catch (Exception broken) when (broken is IOException or InvalidOperationException or InvalidDataException)
        {
            // The connection ends, which is all that there is to tell.
        }
        peers.TryRemove(connection, out _);

        // Told first: whoever sees its connection end may come again at once, and must find the place free.
        await events.Writer.WriteAsync(new(connection, ConnectionEventKind.Disconnected, []));
        peer.Outgoing.Writer.TryComplete();
        peer.Client.Close();
    }

    private static async Task Write(NetworkStream stream, Peer peer)
    {
        try
        {
            await foreach (var message in peer.Outgoing.Reader.ReadAllAsync())
            {
                await MessageFrame.Write(stream, message);
                Interlocked.Add(ref peer.UnreadBytes, -message.Length);
            }
        }
        catch (Exception broken) when (broken is IOException or InvalidOperationException)
        {
            peer.Client.Close();
        }
    }

    private sealed record Peer(TcpClient Client)
    {
        public int UnreadBytes;

        public Channel<byte[]> Outgoing { get; } = System.Threading.Channels.Channel.CreateUnbounded<byte[]>();
    }
}

/// <summary>A message on a stream: the number of its bytes, low byte first, and the bytes. Both ends use this.</summary>
public static class MessageFrame
{
    public const int Longest = 1024 * 1024;

    private const int HeadSize = 4;

    /// <summary>Gives none when the other end has closed the connection between two messages.</summary>
    /// <exception cref="InvalidDataException">The announced length is impossible.</exception>
    /// <exception cref="EndOfStreamException">The message is cut off.</exception>
    public static async Task<byte[]?> Read(Stream stream, int longest = Longest)
    {
        var head = new byte[HeadSize];
        var got = await stream.ReadAtLeastAsync(head, HeadSize, throwOnEndOfStream: false);
        if (got == 0)
            return null;
        var length = got == HeadSize ? BinaryPrimitives.ReadInt32LittleEndian(head) : throw new EndOfStreamException();
        if (length < 0 || length > longest)
            throw new InvalidDataException($"A message of {length} bytes.");
        var message = new byte[length];
        await stream.ReadExactlyAsync(message);
        return message;
    }

    public static async Task Write(Stream stream, byte[] message)
    {
        var frame = new byte[HeadSize + message.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, message.Length);
        message.CopyTo(frame, HeadSize);
        await stream.WriteAsync(frame);
    }
}
