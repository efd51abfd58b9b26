namespace Engine2D;

/// <summary>
/// Plays one clip, and any number of one-shots over it. Disabled or inactive, it stays silent without an error; but what is short, or a
/// sting, and has begun is heard to its end.
/// </summary>
public sealed class AudioSource : Component
{
    private const float LongestRing = 1.5f;

    private readonly List<Voice> voices = [];
    private Voice? own;

    /// <summary>Another clip ends the one that plays; the same clip does not interrupt it.</summary>
    public AudioClip? Clip
    {
        get;
        set
        {
            if (field != value)
                own?.IsStopped = true;
            field = value;
        }
    }

    public float Volume
    {
        get;
        set
        {
            field = Mathx.Clamp01(value);
            foreach (var voice in voices)
                voice.Volume = field;
        }
    } = 1;

    /// <summary>The speed, and with it the pitch, of what is started from now on.</summary>
    public float Pitch
    {
        get;
        set => field = Math.Clamp(value, 0.1f, 4);
    } = 1;

    public bool Loop
    {
        get;
        set
        {
            field = value;
            if (own is not { IsOver: false })
                return;
            own.Played %= own.Clip.Length;
            own.Loops = value;
        }
    }

    /// <summary>The second of the clip at which it begins. A loop is whole from its first repetition on.</summary>
    public float From { get; set; }

    public bool PlayOnActivate { get; set; }

    /// <summary>Music or ambience: it comes and goes slowly, and falls back while somebody talks.</summary>
    public bool IsBackground
    {
        get;
        set
        {
            field = value;
            foreach (var voice in voices)
                voice.IsBackground = value;
        }
    }

    /// <summary>True while its clip or a one-shot sounds; false while paused.</summary>
    public bool IsPlaying => Exists && voices.Exists(static voice => !voice.IsOver && !voice.IsPaused);

    /// <summary>Starts the clip anew.</summary>
    public void Play()
    {
        own?.IsStopped = true;
        own = Start(Clip, Loop, From);
    }

    public void PlayOnce(AudioClip? clip) => Start(clip, loops: false);

    /// <summary>Ends the one-shots too.</summary>
    public void Stop()
    {
        voices.ForEach(static voice => voice.IsStopped = true);
        voices.Clear();
    }

    public void Pause() => voices.ForEach(static voice => voice.IsPaused = true);

    public void Resume() => voices.ForEach(static voice => voice.IsPaused = false);

    protected override void OnActivate()
    {
        if (PlayOnActivate)
            Play();
    }

    protected override void OnDeactivate()
    {
        foreach (var voice in voices)
            voice.IsStopped |= voice.Loops || (voice.Clip.Length > LongestRing && !voice.Clip.IsSting) || !Audio.HasBegun(voice);
        voices.Clear();
    }

    private Voice? Start(AudioClip? clip, bool loops, float from = 0)
    {
        // Not "activated" but "due to be": a neighbour's OnCreate may play before this component has had its hooks.
        if (clip is null || !Enabled || !Exists || !Object.ActiveInScene)
            return null;
        var voice = new Voice(clip, from, Object) { IsBackground = IsBackground, Volume = Volume, Pitch = Pitch, Loops = loops };
        voices.RemoveAll(static other => other.IsOver);
        voices.Add(voice);
        Audio.Start(voice);
        return voice;
    }
}
