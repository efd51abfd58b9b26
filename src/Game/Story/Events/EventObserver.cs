namespace Duskwharf;

/// <summary>A component other than a level object that follows numbered events. Call <see cref="Observe"/> in <c>OnListen</c>.</summary>
public abstract class EventObserver : GameComponent, IObserver
{
    public abstract void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams);

    /// <summary>0 stands for no event, and is passed over.</summary>
    protected void Observe(params IEnumerable<int> evtIds)
    {
        var (subject, ids) = (EventSubject.Instance, evtIds.Where(id => id != 0).Distinct().ToList());
        subject.Attach(this, ids);
        UndoWithListening(() => subject.Detach(this, ids));
    }
}

public sealed class AnimationInfo
{
    [RefersTo<EventExDefine>] public int AcceptEventId;

    /// <summary>The name of a bool of the animator.</summary>
    public string AnimatorCtrlString = "";
}

/// <summary>Sets the animator's flag of the event that was reported last, whatever its state, and clears the others.</summary>
public sealed class AcceptEventViewHandle : EventObserver
{
    public List<AnimationInfo> AniInfoList = [];

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (AniInfoList.Find(info => info.AcceptEventId == evtId) is { } chosen)
            AniInfoList.ForEach(info => Object.Need<Animator>().SetBool(info.AnimatorCtrlString, info == chosen));
    }

    protected override void OnListen() => Observe(AniInfoList.Select(info => info.AcceptEventId));
}

/// <summary>Pushes events as it starts, if the player has a certain dossier by then.</summary>
public sealed class AccordingFileEventPusher : Component
{
    /// <summary>With 0 it does nothing.</summary>
    [RefersTo<NpcInfoDefine>] public int RequiredFileID;

    [RefersTo<EventExDefine>] public List<int> EventList = [];

    protected override void OnStartup()
    {
        if (RequiredFileID != 0 && HistoryModel.Instance.GetAllRequiredHistory().Exists(dossier => dossier.NpcId == RequiredFileID))
            EventList.ForEach(NewEventListener.PushIfAny);
    }
}
