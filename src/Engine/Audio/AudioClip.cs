using System.Buffers.Binary;
using System.Buffers.Text;

namespace Engine2D;

/// <summary>An Ogg Vorbis file. A short one is decoded once and kept, a long one is decoded while it plays.</summary>
public sealed class AudioClip : Resource
{
    private const float LongestKeptSeconds = 10;

    private readonly byte[] file;
    private readonly Lazy<float[]> samples;

    // Length and format stand at fixed places of the first and the last page, so nothing is decoded for a clip that is never heard.
    internal AudioClip(string path, byte[] file)
        : base(path)
    {
        const int PageHead = 27;
        var head = file.AsSpan().IndexOf("\u0001vorbis"u8);
        var lastPage = file.AsSpan().LastIndexOf("OggS\0"u8);
        if (head < 0 || lastPage < 0 || Math.Max(head, lastPage) + PageHead > file.Length)
            throw new InvalidDataException("this is no Ogg Vorbis file");
        Channels = file[head + 11];
        Rate = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(head + 12));
        Frames = BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(lastPage + 6));
        if (Channels is not (1 or 2) || Rate is <= 0 or > 192_000 || Frames <= 0)
            throw new InvalidDataException("expected a sound of one or two channels");
        Gain = GainOf(file);
        this.file = file;
        samples = new(DecodeAll);
    }

    /// <summary>A sting is the end of something, and is heard to its own whatever closes meanwhile.</summary>
    public bool IsSting => Name.StartsWith("sting_", StringComparison.Ordinal);

    public float Length => (float)Frames / Rate;

    internal int Channels { get; }
    internal int Rate { get; }
    internal long Frames { get; }

    /// <summary>What its tag says about its loudness, so that files are balanced without being encoded anew.</summary>
    internal float Gain { get; }

    /// <summary>Reads from that frame on. To get that far takes longer than the audio device can wait, so another thread does it.</summary>
    internal Task<ISampleReader> Open(long frame = 0) => samples.IsValueCreated ? Task.FromResult<ISampleReader>(new Kept(samples.Value, frame * Channels))
        : Task.Run<ISampleReader>(() => Length > LongestKeptSeconds ? new Decoding(file, frame) : new Kept(samples.Value, frame * Channels));

    private static float GainOf(ReadOnlySpan<byte> file)
    {
        const int LongestHead = 8192;
        var tag = "REPLAYGAIN_TRACK_GAIN="u8;
        var at = file[..Math.Min(file.Length, LongestHead)].IndexOf(tag);
        return at >= 0 && Utf8Parser.TryParse(file[(at + tag.Length)..], out float decibels, out _) ? MathF.Pow(10, decibels / 20) : 1;
    }

    private float[] DecodeAll()
    {
        var all = new float[Frames * Channels];
        var decoder = new Decoding(file, frame: 0);
        for (int done = 0, read = 1; done < all.Length && read > 0; done += read)
            read = decoder.Read(all.AsSpan(done));
        return all;
    }

    private sealed class Decoding : ISampleReader
    {
        private const int SamplesAtOnce = 1 << 16;

        private readonly NVorbis.VorbisReader reader;

        public Decoding(byte[] file, long frame)
        {
            reader = new(new MemoryStream(file));

            // The decoder's own SeekTo loses count: near the end of some files it throws, in others the next read never returns.
            var passed = new float[SamplesAtOnce];
            for (long left = frame * reader.Channels, read = 1; left > 0 && read > 0; left -= read)
                read = Read(passed.AsSpan(0, (int)Math.Min(left, SamplesAtOnce)));
        }

        public int Read(Span<float> into) => reader.ReadSamples(into);
    }

    private sealed class Kept(float[] samples, long start) : ISampleReader
    {
        private int position = (int)start;

        public int Read(Span<float> into)
        {
            var count = Math.Min(into.Length, samples.Length - position);
            samples.AsSpan(position, count).CopyTo(into);
            position += count;
            return count;
        }
    }
}

internal interface ISampleReader
{
    /// <summary>Gives how many samples it has written, channels interleaved; 0 at the end.</summary>
    int Read(Span<float> into);
}
