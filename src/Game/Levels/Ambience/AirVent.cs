namespace Duskwharf.LevelEdit;

/// <summary>A way for the air, open while each of its events is in the state at the same place.</summary>
public sealed class AirVentRoude
{
    [RefersTo<EventExDefine>] public List<int> EventIDs = [];
    public List<EventState> EventStates = [];

    public bool IsOpen => EventIDs.Zip(EventStates).All(pair => EventModel.Instance.GetEventState(pair.First) == pair.Second);
}

/// <summary>Blows the harder the more ways are open to it.</summary>
public sealed class AirVent : EventObserver
{
    public SceneObject? ReferenceObject;
    public List<AirVentRoude> AirVentRoudeList = [];

    /// <summary>One for each number of open ways, from none on.</summary>
    public List<ParticleSystem> AirVentLevel = [];

    [RefersTo<EventExDefine>] public int PushEventID_Air;
    [RefersTo<EventExDefine>] public int PushEventID_NoneAir;

    protected override bool ListensWhileInactive => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => Check();

    public void Check()
    {
        var open = AirVentRoudeList.Count(way => way.IsOpen);
        for (var i = 0; i < AirVentLevel.Count; i++)
        {
            if (i != open)
                AirVentLevel[i].Stop();
            else if (!AirVentLevel[i].IsPlaying)
                AirVentLevel[i].Play();
        }
        NewEventListener.PushIfAny(open == 0 && PushEventID_NoneAir != 0 ? PushEventID_NoneAir : PushEventID_Air);
    }

    protected override void OnListen() => Observe(AirVentRoudeList.SelectMany(way => way.EventIDs).Distinct());

    protected override void OnStartup() => Check();
}
