using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

/// <summary>
/// A surface in memory that all cores draw together. What is drawn is recorded once and then played onto bands of rows,
/// each small enough to stay in its core's cache while the layers go over it.
/// </summary>
/// <param name="lent">Somebody else's memory to draw into, if there is any. Then nobody may ask for a <see cref="Picture"/>.</param>
internal sealed partial class BandedSurface(PixelSize size, nint lent = 0) : IDisposable
{
    private const int BandHeight = 64;

    private readonly SKPictureRecorder recorder = new();
    private readonly List<Sheet> sheets = [new(size, lent)];
    private readonly CountdownEvent unfinished = new(0);
    private readonly int bandCount = (size.Height - 1) / BandHeight + 1;
    private SKCanvas? recorded;
    private nint recording;
    private int bandsTaken = int.MaxValue / 2;

    public PixelSize Size => size;

    /// <summary>Something has been recorded that the picture does not show yet. While somebody is still drawing it cannot.</summary>
    public bool HasNews => recorded is { SaveCount: 1 };

    /// <summary>All that has been recorded, until the next recording is played.</summary>
    public SKBitmap Pixels
    {
        get
        {
            Play();
            return Shown.Pixels;
        }
    }

    // The last one holds the picture. The others are for when somebody still reads that.
    private Sheet Shown => sheets[^1];

    /// <summary>Draws over what is there. Until the picture is wanted, all goes into the same recording.</summary>
    public SKCanvas Record() => recorded ??= recorder.BeginRecording(SKRect.Create(size.Width, size.Height));

    /// <summary>For whoever draws over all of it. What nobody has wanted to see until now will never be seen, and is forgotten.</summary>
    public SKCanvas RecordAnew()
    {
        if (recorded is not null)
            Release(EndRecording(recorder.Handle));
        recorded = null;
        return Record();
    }

    /// <summary>The picture without a copy. Later drawing leaves it as it is.</summary>
    public SKImage Picture()
    {
        Play();
        return SKImage.FromPixels(Shown.Pixels.Info, Shown.Memory, Shown.Pixels.RowBytes);
    }

    public void Dispose()
    {
        sheets.ForEach(static sheet => sheet.Dispose());
        recorder.Dispose();
    }

    /// <summary>Draws bands until all are taken. Any number of threads may call it, at any time.</summary>
    internal void DrawBands()
    {
        while (Interlocked.Increment(ref bandsTaken) - 1 is var band && band < bandCount)
        {
            Playback(recording, Shown.Bands[band].Handle);
            unfinished.Signal();
        }
    }

    // The library's own methods would wrap each frame's recording in a new object.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial nint EndRecording(nint recorder);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_playback")]
    private static partial void Playback(nint picture, nint canvas);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_unref")]
    private static partial void Release(nint picture);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_nvrefcnt_unique")]
    [return: MarshalAs(UnmanagedType.I1)]
    private static partial bool HasOneUser(nint data);

    private void Play()
    {
        if (!HasNews)
            return;
        recorded = null;
        recording = EndRecording(recorder.Handle);
        if (!HasOneUser(Shown.Memory.Handle))
            TurnSheet();
        unfinished.Reset(bandCount);
        Volatile.Write(ref bandsTaken, 0);
        if (bandCount > 1)
            DrawThreads.Help(this);
        DrawBands();
        unfinished.Wait();
        Release(recording);
    }

    private void TurnSheet()
    {
        var old = Shown;
        var next = sheets.Find(static sheet => HasOneUser(sheet.Memory.Handle)) ?? new(size, lent: 0);
        sheets.Remove(next);
        sheets.Add(next);
        old.Pixels.GetPixelSpan().CopyTo(next.Pixels.GetPixelSpan());
    }

    private sealed class Sheet : IDisposable
    {
        public readonly SKBitmap Pixels = new();
        public readonly SKData Memory;
        public readonly SKCanvas[] Bands;

        public Sheet(PixelSize size, nint lent)
        {
            var info = new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
            Memory = lent == 0 ? PixelMemory.NewData(info.BytesSize) : SKData.Create(lent, info.BytesSize);
            Pixels.InstallPixels(info, Memory.Data);
            Pixels.Erase(SKColors.Transparent);
            Bands = new SKCanvas[(size.Height - 1) / BandHeight + 1];
            for (var i = 0; i < Bands.Length; i++)
                (Bands[i] = new SKCanvas(Pixels)).ClipRect(SKRect.Create(0, i * BandHeight, size.Width, BandHeight));
        }

        public void Dispose()
        {
            Array.ForEach(Bands, band => band.Dispose());
            Pixels.Dispose();
            Memory.Dispose();
        }
    }
}
