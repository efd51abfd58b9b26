namespace Duskwharf;

public sealed class SubjectParams
{
    public int UseItemId;
}

public interface IObserver
{
    void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams);

    /// <summary>0 means nothing to report.</summary>
    int CheckPlayer() => 0;
}

public interface ISubject
{
    void Attach(IObserver evtObserver, List<int> bind_Id);
    void Detach(IObserver evtObserver, List<int> bind_Id);
    void NotifyEx(int evtId, EventState eventState, SubjectParams? subJectParams = null);
}

/// <summary>Who wants to hear of which event's state. A reset forgets them all.</summary>
public sealed class EventSubject : ASingleTonClass<EventSubject>, ISubject
{
    private readonly Dictionary<int, List<IObserver>> _ObserverList = [];

    public void Attach(IObserver evtObserver, List<int> bind_Id)
    {
        foreach (var id in bind_Id)
        {
            if (!_ObserverList.TryGetValue(id, out var observers))
                _ObserverList[id] = observers = [];
            if (observers.Contains(evtObserver))
                Debugger.LogError("EventSubject : Attach => Repeated Attach bind Id : " + id);
            else
                observers.Add(evtObserver);
        }
    }

    public void Detach(IObserver evtObserver, List<int> bind_Id) => bind_Id.ForEach(id => _ObserverList.GetValueOrDefault(id)?.Remove(evtObserver));

    /// <summary>One that attaches meanwhile is told too. One that fails does not keep the story from going on.</summary>
    public void NotifyEx(int evtId, EventState eventState, SubjectParams? subJectParams = null)
    {
        var observers = _ObserverList.GetValueOrDefault(evtId) ?? [];
        for (var i = 0; i < observers.Count;)
        {
            var observer = observers[i];
            Guard.Run(() => observer.AcceptGameEventEx(evtId, eventState, subJectParams), observer);

            // If it has detached itself, the next one has moved up to its place.
            if (observers.ElementAtOrDefault(i) == observer)
                i++;
        }
    }

    public List<int> CheckPlayer(List<int> evtIdList) =>
        [.. evtIdList.SelectMany(id => _ObserverList.GetValueOrDefault(id) ?? []).Select(observer => observer.CheckPlayer()).Where(answer => answer != 0)];
}
