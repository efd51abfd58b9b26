using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// A surface in memory that all cores draw together. A frame is recorded once and then played onto bands of rows, each
/// small enough to stay in its core's cache while the layers go over it.
/// </summary>
internal sealed partial class BandedSurface : IDisposable
{
    private const int BandHeight = 64;
    private const int MostThreads = 8;

    private readonly SKPictureRecorder recorder = new();
    private readonly SKSurface whole;
    private readonly SKCanvas[] bands;
    private readonly int helpers = Math.Min(Environment.ProcessorCount, MostThreads) - 1;
    private readonly SemaphoreSlim start = new(0);
    private readonly CountdownEvent unfinished = new(0);
    private nint recording;
    private int bandsTaken;
    private volatile bool disposed;

    public BandedSurface(PixelSize size)
    {
        Size = size;
        Pixels = new SKBitmap(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        whole = SKSurface.Create(Pixels.Info, Pixels.GetPixels());
        bands = new SKCanvas[(size.Height - 1) / BandHeight + 1];
        for (var i = 0; i < bands.Length; i++)
            (bands[i] = new SKCanvas(Pixels)).ClipRect(SKRect.Create(0, i * BandHeight, size.Width, BandHeight));
        bandsTaken = bands.Length;
        for (var i = 0; i < helpers; i++)
            new Thread(Help) { IsBackground = true, Name = "Draw" }.UnsafeStart();
    }

    public PixelSize Size { get; }
    public SKBitmap Pixels { get; }

    public SKCanvas Record() => recorder.BeginRecording(SKRect.Create(Size.Width, Size.Height));

    /// <summary>Draws what has been recorded, and returns when all of it is there.</summary>
    public SKSurface Play()
    {
        recording = EndRecording(recorder.Handle);
        unfinished.Reset(bands.Length);
        Volatile.Write(ref bandsTaken, 0);
        if (helpers > 0)
            start.Release(helpers);
        PlayBands();
        unfinished.Wait();
        Release(recording);
        return whole;
    }

    public void Dispose()
    {
        disposed = true;
        start.Release(MostThreads);
        Array.ForEach(bands, band => band.Dispose());
        whole.Dispose();
        Pixels.Dispose();
        recorder.Dispose();
    }

    // The library's own methods would wrap each frame's recording in a new object.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial nint EndRecording(nint recorder);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_playback")]
    private static partial void Playback(nint picture, nint canvas);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_unref")]
    private static partial void Release(nint picture);

    private void Help()
    {
        for (start.Wait(); !disposed; start.Wait())
            PlayBands();
    }

    private void PlayBands()
    {
        while (Interlocked.Increment(ref bandsTaken) - 1 is var band && band < bands.Length)
        {
            Playback(recording, bands[band].Handle);
            unfinished.Signal();
        }
    }
}
