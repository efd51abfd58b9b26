namespace Engine2D;

/// <summary>Sounds ignore the time scale, and are heard only while a listener is active.</summary>
public static class Audio
{
    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>From 0 to 1.</summary>
    public static float MasterVolume
    {
        get => state.Value.MasterVolume;
        set => state.Value.MasterVolume = Mathx.Clamp01(value);
    }

    internal static ref int Listeners => ref state.Value.Listeners;

    internal static void Start(Voice voice)
    {
        state.Value.Voices.Add(voice);
        World.Current.Host.Sound(voice, isHeard: Listeners > 0);
    }

    internal static void Advance()
    {
        var audio = state.Value;
        World.Current.Host.Mixer?.MasterVolume = audio.Listeners > 0 ? audio.MasterVolume : 0;
        foreach (var voice in audio.Voices)
            voice.Played += voice.IsPaused ? 0 : Clock.RealStep * voice.Pitch;
        audio.Voices.RemoveAll(static voice => voice.IsOver);
    }

    private sealed class State
    {
        public readonly List<Voice> Voices = [];
        public float MasterVolume = 1;
        public int Listeners;
    }
}

/// <summary>The ears. With none nothing is heard and nothing fails; two are as one.</summary>
public sealed class AudioListener : Component
{
    protected override void OnActivate() => Audio.Listeners++;

    protected override void OnDeactivate() => Audio.Listeners--;
}
