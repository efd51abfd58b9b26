namespace Engine2D;

/// <summary>Sounds ignore the time scale, and are heard only while a listener is active.</summary>
public static class Audio
{
    private const float UnderTalk = 0.35f;

    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>From 0 to 1.</summary>
    public static float MasterVolume
    {
        get => state.Value.MasterVolume;
        set => state.Value.MasterVolume = Mathx.Clamp01(value);
    }

    internal static ref int Listeners => ref state.Value.Listeners;
    internal static ref int Talks => ref state.Value.Talks;

    public static bool IsPlaying(AudioClip clip) => state.Value.Voices.Exists(voice => voice.Clip == clip && !voice.IsOver && !voice.IsPaused);

    internal static void Start(Voice voice)
    {
        state.Value.Voices.Add(voice);
        state.Value.Due.Add(voice);
    }

    /// <summary>Once the frame is over: whatever is shown for a part of it only, such as a thing that is hidden as its level begins, is not heard either.</summary>
    internal static void Begin()
    {
        var due = state.Value.Due;
        due.RemoveAll(static voice => voice.IsOver);
        foreach (var voice in due)
        {
            // The same sound from several places in one frame would be no richer, only much louder.
            if (voice.Loops || voice.IsPaused || due.Find(other => other.Clip == voice.Clip && other is { Loops: false, IsPaused: false }) == voice)
                World.Current.Host.Sound(voice, isHeard: Listeners > 0);
        }
        due.Clear();
    }

    /// <summary>What plays already is heard from there on.</summary>
    internal static void SoundOn(Mixer mixer) => state.Value.Voices.Except(state.Value.Due).ToList().ForEach(mixer.Add);

    internal static void Advance()
    {
        var audio = state.Value;
        if (World.Current.Host.Mixer is { } mixer)
        {
            mixer.MasterVolume = audio.Listeners > 0 ? audio.MasterVolume : 0;
            mixer.BackgroundVolume = audio.Talks > 0 ? UnderTalk : 1;
        }
        foreach (var voice in audio.Voices)
            voice.Played += voice.IsPaused ? 0 : Clock.RealStep * voice.Pitch;
        audio.Voices.RemoveAll(static voice => voice.IsOver);
    }

    private sealed class State
    {
        public readonly List<Voice> Voices = [], Due = [];
        public float MasterVolume = 1;
        public int Listeners, Talks;
    }
}

/// <summary>The ears. With none nothing is heard and nothing fails; two are as one.</summary>
public sealed class AudioListener : Component
{
    protected override void OnActivate() => Audio.Listeners++;

    protected override void OnDeactivate() => Audio.Listeners--;
}

/// <summary>Somebody talks while it is active: music and ambience fall back.</summary>
public sealed class AudioTalk : Component
{
    protected override void OnActivate() => Audio.Talks++;

    protected override void OnDeactivate() => Audio.Talks--;
}
