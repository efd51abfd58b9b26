using System.Collections.Concurrent;

namespace Engine2D;

/// <summary>Adds up all voices, on the audio device's thread. Neither thread ever waits for the other.</summary>
internal sealed class Mixer(Mailbox mainThread)
{
    public const int Rate = 48_000;

    public volatile float MasterVolume;

    private readonly ConcurrentQueue<Voice> arriving = new();
    private readonly List<Voice> sounding = [];

    public void Add(Voice voice) => arriving.Enqueue(voice);

    /// <param name="output">Left and right of each frame.</param>
    public void Mix(Span<Vector2> output)
    {
        output.Clear();
        while (arriving.TryDequeue(out var voice))
            sounding.Add(voice);
        for (var i = sounding.Count - 1; i >= 0; i--)
        {
            if (!TryMix(sounding[i], output))
                sounding.RemoveAt(i);
        }
        foreach (ref var frame in output)
            frame = Vector2.Clamp(frame, -Vector2.One, Vector2.One);
    }

    private bool TryMix(Voice voice, Span<Vector2> output)
    {
        try
        {
            return voice.MixInto(output, MasterVolume);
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
