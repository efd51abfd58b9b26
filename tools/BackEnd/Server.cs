using System.Net;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Duskwharf.BackEnd;

/// <summary>Puts a desk on the network, for this machine alone.</summary>
public sealed class Server : IDisposable
{
    private readonly WebApplication web;

    /// <exception cref="IOException">Somebody else has the port.</exception>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="certificate">With one, it speaks HTTPS.</param>
    /// <param name="signingKey">With one, it refuses what is not signed with it.</param>
    public Server(Desk desk, int port = 0, X509Certificate2? certificate = null, string? signingKey = null)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration();
        builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port, listener => Secure(listener, certificate)));
        builder.Services.AddSingleton<IHostLifetime, OwnersLifetime>();
        web = builder.Build();
        web.Map("/MoblieHttpReq/HandleHttpReq.do", async request =>
        {
            var text = request.Request.HasFormContentType ? (await request.Request.ReadFormAsync())["v"] : request.Request.Query["v"];
            await request.Response.WriteAsync(Answer(desk, $"{text}", signingKey));
        });
        web.StartAsync().GetAwaiter().GetResult();
        Address = web.Urls.First();
    }

    /// <summary>For the game's setting.</summary>
    public string Address { get; }

    public void Dispose() => web.DisposeAsync().AsTask().Wait();

    private static void Secure(ListenOptions listener, X509Certificate2? certificate)
    {
        if (certificate is not null)
            listener.UseHttps(certificate);
    }

    private static string Answer(Desk desk, string text, string? signingKey)
    {
        try
        {
            var (type, message) = Envelope.Open(text, signingKey);
            return Envelope.Close(desk.Answer(type, message));
        }
        catch (FormatException broken)
        {
            return Envelope.Close(new { ret = 1, errInfo = broken.Message });
        }
    }

    /// <summary>The usual one keeps Ctrl+C from ending the process.</summary>
    private sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellation) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellation) => Task.CompletedTask;
    }
}
