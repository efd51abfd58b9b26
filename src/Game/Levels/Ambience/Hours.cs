namespace Duskwharf.LevelEdit;

/// <summary>What stands over the town. Each has its pictures in places/sky/.</summary>
public enum Sky
{
    Dusk,
    Overcast,
    Night,
    Morning,
}

/// <summary>The hours of the whole story, each with its sky: the one place from which clocks and windows take them.</summary>
public sealed class Hours
{
    public List<TimeOfDay> Times = [];

    public static Hours OfTheStory => Resources.Load<Hours>("story/hours")!;

    /// <summary>The last one that has come to pass.</summary>
    public TimeOfDay Now => Times.FindLast(static time => EventModel.Instance.GetEventState(time.EventID) == time.State) ?? Times[0];
}

public sealed class TimeOfDay
{
    [RefersTo<EventExDefine>] public required int EventID;
    public EventState State = EventState.Activity;
    public required int Hour, Minute;
    public required Sky Sky;
    public bool Rain;
}

/// <summary>Something that changes with the hour of the story, while one runs.</summary>
public abstract class HourObserver : EventObserver
{
    public abstract void Show(TimeOfDay now);

    public sealed override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => Show(Hours.OfTheStory.Now);

    protected override void OnListen()
    {
        var hours = Hours.OfTheStory;
        Observe(hours.Times.Select(time => time.EventID));
        if (Global.Init is not null)
            Show(hours.Now);
    }
}
