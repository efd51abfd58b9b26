using SkiaSharp;

namespace Engine2D;

/// <summary>A picture. It is decoded on a worker or at its first use, and uploaded at its first drawing.</summary>
public class Texture
{
    private readonly string name;
    private readonly Lazy<SKImage?>? decoded;
    private SKImage? uploaded;
    private bool freed;

    internal Texture(string name, Func<SKImage?>? decode)
    {
        this.name = name;
        decoded = decode is null ? null : new(decode);
    }

    public virtual int Width => Pixels?.Width ?? 0;
    public virtual int Height => Pixels?.Height ?? 0;

    internal virtual SKSamplingOptions Sampling => Skia.Smooth;

    /// <summary>Grows when the picture changes.</summary>
    internal int Version { get; private protected set; }

    /// <summary>What to draw; none when the texture is broken or freed.</summary>
    internal virtual SKImage? Image => uploaded ??= Pixels is { } pixels ? Graphics.Current.Upload(pixels, this) : null;

    private SKImage? Pixels
    {
        get
        {
            if (freed || decoded is null)
                return null;
            if (decoded.Value is null)
                ContentProblems.Report(new(name, "the picture is missing or cannot be read"));
            return decoded.Value;
        }
    }

    /// <summary>Gives none when the bytes are no picture.</summary>
    public static Texture? FromPng(byte[] bytes) => Decode(bytes) is { } image ? new Texture("", () => image) : null;

    public virtual byte[] ToPng() => Pixels?.ToPng() ?? [];

    /// <summary>Gives the memory back at once. Sprites of this texture show nothing afterwards.</summary>
    public virtual void Free()
    {
        Graphics.Current.Release(uploaded);
        if (!freed && decoded is { IsValueCreated: true })
            decoded.Value?.Dispose();
        (uploaded, freed) = (null, true);
        Version++;
    }

    internal static Texture FromFile(string file)
    {
        var open = ContentFiles.Current.Has(file) ? ContentFiles.Current.Opener(file) : () => [];
        return new Texture(file, () => Decode(open()));
    }

    /// <summary>Starts the decoding where pictures are certain to be needed, so that a scene's are decoded side by side.</summary>
    internal void Prepare()
    {
        if (World.Current.Host.HasWindow && decoded is { IsValueCreated: false })
            Task.Run(() => decoded.Value);
    }

    private static SKImage? Decode(byte[] bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null)
            return null;
        using var bitmap = SKBitmap.Decode(codec, codec.Info.WithColorType(SKImageInfo.PlatformColorType).WithAlphaType(SKAlphaType.Premul).WithColorSpace(null));
        bitmap?.SetImmutable();
        return bitmap is null ? null : SKImage.FromBitmap(bitmap);
    }
}
