namespace Duskwharf.LevelEdit;

/// <summary>
/// Turns the hands of a clock to the hour that the story has come to. When that is, stands in one place for all clocks: in the
/// template "places/clock_hands".
/// </summary>
public sealed class ClockHands : EventObserver
{
    private const float DegreesAnHour = 30, DegreesAMinute = 6;

    public required SceneObject HourHand, MinuteHand;

    /// <summary>The last one that has come to pass counts.</summary>
    public List<TimeOfDay> Times = [];

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => Turn();

    protected override void OnListen()
    {
        Observe(Times.Select(time => time.EventID));
        if (PlayerSys.Instance.Archive is not null)
            Turn();
    }

    private void Turn()
    {
        if (Times.FindLast(static time => EventModel.Instance.GetEventState(time.EventID) == time.State) is not { } now)
            return;
        HourHand.LocalAngle = -DegreesAnHour * (now.Hour + now.Minute / 60f);
        MinuteHand.LocalAngle = -DegreesAMinute * now.Minute;
    }

    public sealed class TimeOfDay
    {
        [RefersTo<EventExDefine>] public int EventID;
        public EventState State = EventState.Activity;
        public int Hour, Minute;
    }
}
