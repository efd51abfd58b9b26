using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Duskwharf.Building;

/// <summary>An SVG file. By an &lt;image href="../other/picture.svg"/&gt; it may show another one, or a part of it.</summary>
internal sealed partial record ArtFile(string Name, string Path)
{
    public byte[] Bytes { get; } = File.ReadAllBytes(Path);

    public Uri Place => new(System.IO.Path.GetFullPath(Path));

    /// <summary>Of its name and of all that is seen on it.</summary>
    public byte[] Fingerprint => SHA256.HashData([.. Encoding.UTF8.GetBytes(Name), .. SHA256.HashData(Bytes), .. Shown.SelectMany(static other => other.Fingerprint)]);

    private IEnumerable<ArtFile> Shown => Bytes.AsSpan().IndexOf("<image"u8) < 0 ? []
        : ImageLink.Matches(Encoding.UTF8.GetString(Bytes)).Select(link => link.Groups[1].Value)
            .Where(link => File.Exists(PathTo(link))).Select(link => new ArtFile(link, PathTo(link)));

    [GeneratedRegex("""<image\s[^>]*href="([^"]+\.svg)""")]
    private static partial Regex ImageLink { get; }

    public string PathTo(string link) => System.IO.Path.Combine(System.IO.Path.GetDirectoryName(Path)!, link);
}
