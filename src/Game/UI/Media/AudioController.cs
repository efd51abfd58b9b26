namespace Duskwharf;

/// <summary>Makes a sound the ambience of its level, and turns it down while a puzzle or board covers the level.</summary>
public sealed class AudioController : GameComponent
{
    private const float Ducked = 0.1f;

    /// <summary>Volume per frame.</summary>
    public float ChangeSpeed = 0.01f;

    private readonly Slot changing = new();
    private float _OriginVolume = 1;

    // What falls silent under a puzzle may sound again after it, and then at its full volume.
    protected override bool ListensWhileInactive => true;

    private AudioSource Source => field ??= Object.Need<AudioSource>();

    public void ReduceListenAudioVolume() => ChangeVolume(_OriginVolume * Ducked);

    public void RestoreListenAudioVolume() => ChangeVolume(_OriginVolume);

    public void ChangeVolume(float volume) => changing.Routine = RunNow(MoveTo(Mathx.Clamp01(volume)));

    protected override void OnCreate()
    {
        _OriginVolume = Source.Volume;
        Source.IsBackground = true;
    }

    protected override void OnListen()
    {
        Listen(GameEvent.Audio.ReduceListenAudioVolume, ReduceListenAudioVolume);
        Listen(GameEvent.Audio.RestoreListenAudioVolume, RestoreListenAudioVolume);
    }

    private IEnumerator MoveTo(float volume)
    {
        while (!Mathx.Approximately(Source.Volume, volume))
        {
            Source.Volume = Mathx.MoveTowards(Source.Volume, volume, ChangeSpeed * Clock.RealSixtieths);
            yield return null;
        }
    }
}
