using SkiaSharp;

namespace Engine2D;

/// <summary>A picture. It is decoded on a worker or at its first use, and its pixels are kept once: here or on the graphics card.</summary>
public class Texture : IPixels
{
    // What has been prepared is on its way to the screen, and is not idle yet.
    private const double TimeToBeShown = 3;

    private readonly string file;
    private readonly Func<SKImage?>? decode;
    private Lazy<SKImage?>? decoded;
    private SKImage? drawn;
    private bool isWatched;

    /// <param name="file">With none, the picture can be decoded only once.</param>
    internal Texture(string file, Func<SKImage?>? decode)
    {
        (this.file, this.decode) = (file, decode);
        decoded = decode is null ? null : new(decode);
    }

    public virtual int Width => Pixels?.Width ?? 0;
    public virtual int Height => Pixels?.Height ?? 0;

    internal virtual SKSamplingOptions Sampling => Skia.Smooth;

    /// <summary>Grows when the picture changes.</summary>
    internal int Version { get; private protected set; }

    /// <summary>Nobody else needs it when that sprite doesn't.</summary>
    internal bool HoldsOneSprite { get; set; }

    double IPixels.LastDrawn => LastDrawn;

    /// <summary>What to draw; none when the texture is broken or freed.</summary>
    internal virtual SKImage? Image
    {
        get
        {
            LastDrawn = Clock.RealNow;
            if (drawn is not null)
                return drawn;
            if (decoded is { IsValueCreated: false })
                Renderer.PrepareFrame();
            return drawn = Upload();
        }
    }

    private double LastDrawn { get; set; }

    private SKImage? Pixels
    {
        get
        {
            if (drawn is not null || decoded is null)
                return drawn;
            Watch();
            if (decoded.Value is null)
                ContentProblems.Report(new(file, "the picture is missing or cannot be read"));
            return decoded.Value;
        }
    }

    /// <summary>Gives none when the bytes are no picture.</summary>
    public static Texture? FromPng(byte[] bytes) => Decode(bytes) is { } image ? new Texture("", () => image) : null;

    public virtual byte[] ToPng()
    {
        using var copy = Pixels is { IsTextureBacked: true } onCard ? onCard.ToRasterImage() : null;
        return (copy ?? Pixels)?.ToPng() ?? [];
    }

    /// <summary>Gives the memory back at once. Sprites of this texture show nothing afterwards.</summary>
    public virtual void Free()
    {
        DropPixels();
        decoded = null;
        Version++;
    }

    void IPixels.LetGo() => LetGo();

    internal void LetGo()
    {
        isWatched = false;
        if (decoded is null)
            return;
        DropPixels();
        decoded = new(decode!);
    }

    internal static Texture FromFile(string file) =>
        new(file, ContentFiles.Current.Reader(file, PackedPixels.Unpack)) { HoldsOneSprite = true };

    /// <summary>
    /// Starts the decoding where pictures are certain to be needed, so that a scene's are decoded side by side. True when
    /// the picture can be drawn without waiting.
    /// </summary>
    internal bool Prepare()
    {
        if (drawn is not null || decoded is not { IsValueCreated: false })
            return true;
        var isBegun = isWatched;
        Watch();
        LastDrawn = Clock.RealNow + TimeToBeShown;
        if (!isBegun && World.Current.Host.HasWindow)
            DecodeOnWorker(decoded);
        return false;
    }

    /// <summary>It lies just outside the view: it is decoded before it is needed, and stays.</summary>
    internal void ComeNear()
    {
        Prepare();
        LastDrawn = Math.Max(LastDrawn, Clock.RealNow);
    }

    private static void DecodeOnWorker(Lazy<SKImage?> picture) => Task.Run(() => picture.Value);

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

    private void Watch()
    {
        if (isWatched || file == "")
            return;
        (isWatched, LastDrawn) = (true, Clock.RealNow);
        IdlePixels.Watch(this);
    }

    private SKImage? Upload()
    {
        if (Pixels is not { } pixels)
            return null;
        var uploaded = Graphics.Current.Upload(pixels, this);
        if (uploaded != pixels)
            pixels.Dispose();
        return uploaded;
    }

    private void DropPixels()
    {
        if (drawn is not null)
        {
            Graphics.Current.Release(drawn);
            drawn.Dispose();
        }
        else if (decoded is { IsValueCreated: true })
        {
            decoded.Value?.Dispose();
        }
        drawn = null;
    }
}
