namespace Duskwharf.LevelEdit;

public enum AutoTriggerType
{
    Time,
    AnimationOver,
    AudioOver,
}

/// <summary>Pushes once in each load of its level, active or not: after a time, or when its object's animation or sound has ended.</summary>
public sealed class AutoTrigger : LevelEventTrigger
{
    public float WaitTime = 1;
    public AutoTriggerType MyAutoTriggerType;

    protected override void OnStartup()
    {
        base.OnStartup();
        Run(PushAfterWait());
    }

    // What has been going on since before the level was there needs no second start.
    public override void PushEvent() => EventIDList.ForEach(NewEventListener.PushUnlessRunning);

    private IEnumerator PushAfterWait()
    {
        yield return MyAutoTriggerType switch
        {
            AutoTriggerType.Time => Wait.Seconds(WaitTime),
            AutoTriggerType.AnimationOver => Anim.WaitEnd(Object.Get<Animator>()),
            _ => SoundHasPlayed(Object.Need<AudioSource>()),
        };
        PushEvent();
    }

    private static IEnumerator SoundHasPlayed(AudioSource source)
    {
        yield return Wait.Until(() => source.IsPlaying);
        yield return Wait.Until(() => !source.IsPlaying);
    }
}
