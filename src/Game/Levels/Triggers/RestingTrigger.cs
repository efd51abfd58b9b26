namespace Duskwharf.LevelEdit;

public enum TriggerHideType
{
    NoHide,
    AnimationOver,
    Time,
}

/// <summary>A trigger that may rest after it has pushed. When the rest is over, a player who still stands in it enters anew.</summary>
public abstract class RestingTrigger : LevelEventTrigger
{
    public TriggerHideType HideType;

    /// <summary>For a rest until an animation is over.</summary>
    public Animator? TargetAnimator;

    /// <summary>For a rest of some seconds.</summary>
    public float WaitTime;

    protected Slot HideTriggerTask { get; } = new();

    public override void PushEvent()
    {
        base.PushEvent();
        HideTip();
    }

    public void HideTip()
    {
        if (HideType == TriggerHideType.NoHide)
            return;
        BeginRest();
        HideTriggerTask.Routine = Routines.Run(Rest(), this);
    }

    protected abstract void BeginRest();

    private IEnumerator Rest()
    {
        yield return HideType == TriggerHideType.Time ? Wait.Seconds(WaitTime) : Anim.WaitEnd(TargetAnimator);
        Routines.Run(RefreshTrigger(), this);
    }
}

/// <summary>Pushes when the player walks into its area, and out of it.</summary>
public sealed class TouchTrigger : RestingTrigger
{
    protected override void BeginRest() => MyTrigger?.Enabled = false;

    protected override void OnAreaEnter(Contact contact)
    {
        if (IsPlayerAtActive(contact) && EventIDList is not [])
            OnTriggerPush(PushEvent);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (IsPlayerAtActive(contact) && ExitEventIDList is not [])
            OnTriggerPush(PushExitEvent);
    }
}
