using System.Collections.Concurrent;

namespace Engine2D;

/// <summary>Adds up all voices, on the audio device's thread. Neither thread ever waits for the other.</summary>
internal sealed class Mixer(Mailbox mainThread)
{
    public const int Rate = 48_000;

    // Where the loudest moment of all voices together ends up, and how fast the sound comes back after it.
    private const float Ceiling = 0.95f;
    private const float Recovery = 1 / (0.4f * Rate);

    private const float PauseFade = 1 / (0.1f * Rate);

    /// <summary>All falls silent, and later goes on from there.</summary>
    public volatile bool IsPaused;

    public volatile float MasterVolume;
    public volatile float BackgroundVolume = 1;

    private readonly ConcurrentQueue<Voice> arriving = new();
    private readonly List<Voice> sounding = [];
    private float headroom = 1;
    private float presence = 1;

    public void Add(Voice voice)
    {
        voice.Prepare();
        arriving.Enqueue(voice);
    }

    /// <param name="output">Left and right of each frame.</param>
    public void Mix(Span<Vector2> output)
    {
        output.Clear();
        if (IsPaused && presence == 0)
            return;
        while (arriving.TryDequeue(out var voice))
            sounding.Add(voice);
        for (var i = sounding.Count - 1; i >= 0; i--)
        {
            if (!TryMix(sounding[i], output))
                sounding.RemoveAt(i);
        }
        Limit(output);
    }

    // What is too loud is turned down as a whole: cutting off the tops of its waves would crackle.
    private void Limit(Span<Vector2> output)
    {
        foreach (ref var frame in output)
        {
            var peak = Math.Max(Math.Abs(frame.X), Math.Abs(frame.Y));
            headroom = Math.Min(headroom + Recovery, peak > Ceiling ? Ceiling / peak : 1);
            presence = Mathx.MoveTowards(presence, IsPaused ? 0 : 1, PauseFade);
            frame *= headroom * presence;
        }
    }

    private bool TryMix(Voice voice, Span<Vector2> output)
    {
        try
        {
            return !voice.IsReady || voice.MixInto(output, voice.IsBackground ? MasterVolume * BackgroundVolume : MasterVolume);
        }
        catch (Exception broken)
        {
            // An exception that reached the device's thread would end the process.
            Report(voice.Clip, broken);
            return false;
        }
    }

    private void Report(AudioClip clip, Exception broken) =>
        mainThread.Post(() => ContentProblems.Report(new($"audio/{clip.Path}.ogg", $"cannot be decoded: {broken.Message}")));
}
