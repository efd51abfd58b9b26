namespace Duskwharf;

/// <summary>Where the panel of the gear train is opened. It also tells the train whether there is power.</summary>
public sealed class TransmissionConsole : GearSystemInteractiveObject
{
    public required TransmissionConsoleView ConsoleUI;

    /// <summary>Active while the train has power.</summary>
    [RefersTo<EventExDefine>] public int IsEpEnoughEventID;

    public override void SendOperationType(OperationType type) => ConsoleUI.Open();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        base.AcceptGameEventEx(evtId, evtState, subJectParams);
        if (evtId != IsEpEnoughEventID)
            return;
        if (evtState is EventState.Activity or EventState.InActivity)
            ConsoleUI.IsEpEnough = evtState == EventState.Activity;
        ConsoleUI.ShowTrain();
    }

    protected override void OnListen() => Observe(StatusChangeEventID, IsEpEnoughEventID);

    protected override void Initialize()
    {
        ConsoleUI.IsEpEnough = EventModel.IsIn(IsEpEnoughEventID, EventState.Activity);
        ConsoleUI.Initialize();
    }
}
