using static Duskwharf.GameEvent;

namespace Duskwharf;

/// <summary>A piece of action that stands in a level, and begins when its event turns Activity.</summary>
public abstract class LevelSequence : EventObserver
{
    /// <summary>What hangs on this switch of the level is off while somebody speaks.</summary>
    private const int DialogSwitch = 1;

    /// <summary>With 0, nothing starts it.</summary>
    protected abstract int StartEventID { get; }

    public abstract void StartGame();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == StartEventID && evtState == EventState.Activity)
            StartGame();
    }

    // Off first: a line that does not exist is over within the call that shows it.
    protected static void ShowDialog(int dialogId)
    {
        EventDispatcher.TriggerEvent(LevelItem.SetEnableTargetObject, DialogSwitch, false);
        EventDispatcher.TriggerEvent(LittleGameSystem.DisplayDialogView, dialogId);
    }

    protected static void OnDialogOver() => EventDispatcher.TriggerEvent(LevelItem.SetEnableTargetObject, DialogSwitch, true);

    protected override void OnListen() => Observe(StartEventID);
}
