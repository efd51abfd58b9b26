namespace Engine2D;

/// <summary>Sounds ignore the time scale, and are heard only while a listener is active.</summary>
public static class Audio
{
    private const float UnderTalk = 0.35f;

    // Seconds within which two sounds are one, and by which part of its length a loop is ahead of the one before.
    private const float AtOnce = 0.05f, Apart = 0.382f;

    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>From 0 to 1.</summary>
    public static float MasterVolume
    {
        get => state.Value.MasterVolume;
        set => state.Value.MasterVolume = Mathx.Clamp01(value);
    }

    /// <summary>What is being set up. Of that, what is short has happened long ago, and what lasts is heard once this is over, unless it has been hidden by then.</summary>
    public static SceneObject? Backstage
    {
        get => state.Value.Backstage;
        set => state.Value.Backstage = value;
    }

    /// <summary>Where she is. Nothing of it is heard below an <see cref="AudioAlone"/>.</summary>
    public static SceneObject? Place
    {
        get => state.Value.Place;
        set => state.Value.Place = value;
    }

    /// <summary>Since something short has begun, other than in <see cref="Place"/>.</summary>
    public static double SecondsOfQuiet => Clock.RealNow - state.Value.ShotAt;

    /// <summary>What is heard at this moment.</summary>
    internal static IEnumerable<Voice> Heard => state.Value.Voices.Where(static voice =>
        Listeners > 0 && MasterVolume > 0 && voice is { IsSounding: true, IsPaused: false, IsOver: false, Volume: > 0 } && !IsAway(voice));

    internal static List<AudioAlone> Alone => state.Value.Alone;

    internal static ref int Listeners => ref state.Value.Listeners;
    internal static ref int Talks => ref state.Value.Talks;

    public static bool IsPlaying(AudioClip clip) => state.Value.Voices.Exists(voice => voice.Clip == clip && !voice.IsOver && !voice.IsPaused);

    internal static bool HasBegun(Voice voice) => !state.Value.Due.Contains(voice);

    internal static void Start(Voice voice)
    {
        state.Value.Voices.Add(voice);
        state.Value.Due.Add(voice);
    }

    /// <summary>Once the frame is over: whatever is shown for a part of it only is not heard either.</summary>
    internal static void Begin()
    {
        var due = state.Value.Due;
        foreach (var voice in due)
            voice.IsStopped |= !voice.Loops && IsBackstage(voice);
        due.RemoveAll(static voice => voice.IsOver);
        foreach (var voice in due)
        {
            if (IsBackstage(voice))
                continue;

            // The same sound from several places at once would be no richer, only much louder. So a loop begins elsewhere in each.
            var same = state.Value.Voices.FindAll(other => other.Clip == voice.Clip && other.Loops == voice.Loops && other is { IsSounding: true, IsPaused: false, IsOver: false });
            if (voice.Loops)
                voice.Played = (voice.Played + same.Count * Apart * voice.Clip.Length) % voice.Clip.Length;
            else if (!voice.IsPaused && same.Exists(static other => other.Played < AtOnce))
                continue;
            (voice.IsSounding, voice.IsAway) = (true, IsAway(voice));
            if (!voice.Loops && !IsInPlace(voice))
                state.Value.ShotAt = Clock.RealNow;
            World.Current.Host.Sound(voice, isHeard: Listeners > 0 && !voice.IsAway);
        }
        due.RemoveAll(static voice => !IsBackstage(voice));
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
        {
            voice.Played += voice.IsPaused ? 0 : Clock.RealStep * voice.Pitch;
            voice.IsAway = IsAway(voice);
        }
        audio.Voices.RemoveAll(static voice => voice.IsOver);
    }

    private static bool IsBackstage(Voice voice) => Backstage is { Exists: true } place && voice.Place?.IsBelow(place) == true;

    private static bool IsAway(Voice voice) => Alone is [.., var alone] && voice.Place is { } place && place != alone.Object && !place.IsBelow(alone.Object)
        && (voice.IsBackground || IsInPlace(voice));

    private static bool IsInPlace(Voice voice) => Place is { Exists: true } here && voice.Place?.IsBelow(here) == true;

    private sealed class State
    {
        public SceneObject? Backstage, Place;
        public readonly List<AudioAlone> Alone = [];
        public readonly List<Voice> Voices = [], Due = [];
        public float MasterVolume = 1;
        public double ShotAt = double.MinValue;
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

/// <summary>It has a sound of its own, which is below its object: while it is active, no other music or ambience is heard, nor anything else of the place.</summary>
public sealed class AudioAlone : Component
{
    protected override void OnActivate() => Audio.Alone.Add(this);

    protected override void OnDeactivate() => Audio.Alone.Remove(this);
}
