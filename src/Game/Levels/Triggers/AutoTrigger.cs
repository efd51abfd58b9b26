namespace Duskwharf.LevelEdit;

public enum AutoTriggerType
{
    Time,
    AnimationOver,
    AudioOver,
}

/// <summary>
/// Pushes once in each load of its level, whatever its state: after a time, or when its object's animation or sound has ended.
/// Switched off before that, it pushes nothing.
/// </summary>
public sealed class AutoTrigger : LevelEventTrigger
{
    public float WaitTime = 1;
    public AutoTriggerType MyAutoTriggerType;

    private readonly Slot PushTask = new();

    protected override void OnStartup()
    {
        base.OnStartup();
        PushTask.Routine = RunNow(PushAfterWait());
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        PushTask.Stop();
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
