using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Duskwharf.Tests.Net;

/// <summary>Answers each connection with the next text of its script, however wrong, and then closes it.</summary>
internal sealed class ScriptedServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    /// <param name="script">The last one is repeated. A character stands for a byte.</param>
    public ScriptedServer(params string[] script)
        : this((stream, number) => stream.Write(Encoding.Latin1.GetBytes(script[Math.Min(number, script.Length - 1)])))
    {
    }

    public ScriptedServer(Action<NetworkStream, int> answer)
    {
        listener.Start();
        Task.Run(() => Serve(answer));
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";

    /// <summary>The heads and bodies that have come.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>An address at which nobody listens.</summary>
    public static string Nobody()
    {
        using var gone = new ScriptedServer("");
        return gone.Address;
    }

    public void Dispose() => listener.Stop();

    private static string ReadRequest(NetworkStream stream)
    {
        var (text, piece) = (new StringBuilder(), new byte[4096]);
        while (!IsWhole($"{text}") && stream.Read(piece) is > 0 and var count)
            text.Append(Encoding.UTF8.GetString(piece, 0, count));
        return $"{text}";
    }

    private static bool IsWhole(string request) => request.Split("\r\n\r\n", 2) is [var head, var body]
        && body.Length >= (head.Split("Content-Length: ") is [_, var length] ? int.Parse(length.Split('\r')[0]) : 0);

    private void Serve(Action<NetworkStream, int> answer)
    {
        try
        {
            for (var number = 0; ; number++)
            {
                using var client = listener.AcceptTcpClient();
                var stream = client.GetStream();
                Requests.Add(ReadRequest(stream));
                answer(stream, number);
            }
        }
        catch (Exception ended) when (ended is SocketException or IOException or InvalidOperationException)
        {
            // The test is over, or the client has gone.
        }
    }
}
