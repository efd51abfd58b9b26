using System.Buffers.Binary;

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
        this.file = file;
        samples = new(DecodeAll);
    }

    public float Length => (float)Frames / Rate;

    internal int Channels { get; }
    internal int Rate { get; }
    internal long Frames { get; }

    /// <summary>Starts reading at the beginning. Any thread may call this.</summary>
    internal ISampleReader Open() => Length > LongestKeptSeconds ? new Decoding(file) : new Kept(samples.Value);

    private float[] DecodeAll()
    {
        var all = new float[Frames * Channels];
        var decoder = new Decoding(file);
        for (int done = 0, read = 1; done < all.Length && read > 0; done += read)
            read = decoder.Read(all.AsSpan(done));
        return all;
    }

    private sealed class Decoding(byte[] file) : ISampleReader
    {
        private readonly NVorbis.VorbisReader reader = new(new MemoryStream(file));

        public int Read(Span<float> into) => reader.ReadSamples(into);
    }

    private sealed class Kept(float[] samples) : ISampleReader
    {
        private int position;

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
