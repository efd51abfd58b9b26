namespace Engine2D;

/// <summary>One clip that sounds. The main thread sets what it should do; the audio thread reads that and does the rest.</summary>
internal sealed class Voice(AudioClip clip, float from = 0, SceneObject? place = null)
{
    // Volume never jumps, which would click. These are the seconds that the whole way from 1 to 0 takes.
    private const float QuickFade = 0.03f;
    private const float SlowFade = 0.8f;

    public volatile float Volume = 1;
    public volatile float Pitch = 1;
    public volatile bool Loops;
    public volatile bool IsPaused;
    public volatile bool IsStopped;
    public volatile bool IsBackground;

    /// <summary>It goes on unheard.</summary>
    public volatile bool IsAway;

    private float[] buffer = [];
    private ISampleReader? reader;
    private Task<ISampleReader>? next;
    private int buffered, taken;
    private long framesLeft;
    private long firstFrame;
    private float? gain;
    private Vector2 before, after;
    private double between = 2;

    public AudioClip Clip { get; } = clip;

    /// <summary>What makes the sound.</summary>
    public SceneObject? Place => place;

    /// <summary>The main thread's own count of the clip's seconds that have passed. It runs without a device too.</summary>
    public double Played { get; set; } = from;

    /// <summary>It has been handed on to be heard.</summary>
    public bool IsSounding { get; set; }

    public bool IsOver => IsStopped || (!Loops && Played >= Clip.Length);

    /// <summary>False until its first samples are at hand.</summary>
    public bool IsReady => next is not { IsCompleted: false } || reader is not null;

    /// <summary>Called on the main thread, before the audio thread gets it.</summary>
    public void Prepare()
    {
        firstFrame = Math.Clamp((long)((Loops ? Played % Clip.Length : Played) * Clip.Rate), 0, Clip.Frames - 1);
        (buffer, next) = (new float[2048], Clip.Open(firstFrame));

        // It may have sounded on speakers that are gone.
        (reader, framesLeft, buffered, taken) = (null, 0, 0, 0);
    }

    /// <summary>Adds itself to the output. False when it has nothing more to give.</summary>
    public bool MixInto(Span<Vector2> output, float volume)
    {
        var fadesOut = IsStopped || IsPaused;
        var wanted = fadesOut || IsAway ? 0 : Volume * Clip.Gain * volume;
        // A one-shot keeps its attack; a loop may start anywhere in a wave.
        var now = gain ?? (Loops ? 0 : wanted);
        var gainStep = 1 / ((IsBackground ? SlowFade : QuickFade) * Mixer.Rate);
        var pace = (double)Pitch * Clip.Rate / Mixer.Rate;
        foreach (ref var frame in output)
        {
            if (fadesOut && now == 0)
                break;
            for (; between >= 1; between--)
            {
                before = after;
                if (!TryRead(out after))
                    return false;
            }
            now = Mathx.MoveTowards(now, wanted, gainStep);
            frame += Vector2.Lerp(before, after, (float)between) * now;
            between += pace;
        }
        gain = now;
        return !(IsStopped && now == 0);
    }

    // The end is found by counting, since a decoder may add samples that would tear the seam of a loop.
    private bool TryRead(out Vector2 frame)
    {
        frame = default;
        if (framesLeft == 0)
        {
            if (reader is not null && !Loops)
                return false;
            var opened = next ?? Clip.Open(firstFrame);
            next = Loops ? Clip.Open() : null;
            (reader, framesLeft, buffered, taken) = (opened.GetAwaiter().GetResult(), Clip.Frames - firstFrame, 0, 0);
            firstFrame = 0;
        }
        if (taken == buffered)
            (buffered, taken) = (reader!.Read(buffer), 0);
        framesLeft--;
        if (buffered == 0)
            return true;
        frame = new(buffer[taken], buffer[taken + Clip.Channels - 1]);
        taken += Clip.Channels;
        return true;
    }
}
