using System.Net.Http.Headers;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Duskwharf.Brask.NetWork;

/// <summary>Visits an address over HTTPS.</summary>
public sealed class SSLHttp : WebVisit
{
    private static readonly PerWorld<X509Certificate2Collection?> trustedRoots = new();

    // Taken here, since the visit runs on a worker.
    private readonly X509Certificate2Collection? roots = TrustedRoots;

    /// <summary>For a back end with a certificate of its own: these are trusted in place of the system's. Names and dates still count.</summary>
    public static X509Certificate2Collection? TrustedRoots
    {
        get => trustedRoots.Value;
        set => trustedRoots.Value = value;
    }

    protected override byte[]? Visit(string url)
    {
        m_sBytes = null;
        var parts = url.Split('?', 2);
        var address = new Uri(parts[0]);
        if (address.Scheme != Uri.UriSchemeHttps)
            throw new HttpRequestException("This is no HTTPS address.");
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        if (parts is [_, var query])
        {
            request.Method = HttpMethod.Post;
            request.Content = new ByteArrayContent(SendData ?? Encoding.UTF8.GetBytes(query));
            request.Content.Headers.ContentType = new MediaTypeHeaderValue(SendData is null ? "application/x-www-form-urlencoded" : "application/octet-stream");
        }

        // What is sent is meant for this host alone, so only a visit that sends nothing may be led to another.
        using var handler = new SocketsHttpHandler { AllowAutoRedirect = request.Content is null, MaxAutomaticRedirections = SimpleHttp.MostHops, UseProxy = !address.IsLoopback };
        if (roots is not null)
        {
            handler.SslOptions.CertificateChainPolicy = new X509ChainPolicy { TrustMode = X509ChainTrustMode.CustomRootTrust, RevocationMode = X509RevocationMode.NoCheck };
            handler.SslOptions.CertificateChainPolicy.CustomTrustStore.AddRange(roots);
        }
        using var client = new HttpClient(handler) { Timeout = Patience, MaxResponseContentBufferSize = LongestAnswer };
        using var answer = client.Send(request);
        if (!answer.IsSuccessStatusCode)
            throw new HttpRequestException($"Error StatusCode {(int)answer.StatusCode}");
        return answer.Content.ReadAsByteArrayAsync().Result;
    }

    protected override string Describe(string failure)
    {
        Log.Warning("SSLHttp.SyncVisit: " + failure);
        return "SSLHttp.SyncVisit: " + failure;
    }
}
