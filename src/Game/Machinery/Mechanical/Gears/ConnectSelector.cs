namespace Duskwharf;

/// <summary>A lever among the gears, which joins the drive to the left chain or to the right one.</summary>
[NeedsStatesIn(nameof(IndicatorAnimator), "Turn_Left", "Turn_Right", "Turn_Ready")]
public sealed class ConnectSelector : GearSystemInteractiveObject
{
    public Animator? IndicatorAnimator;

    /// <summary><c>state0</c> for left, <c>state1</c> for right. The drive is joined to neither while it is inactive.</summary>
    [RefersTo<EventExDefine>] public required int ConnectDirectionStatusEventID;

    private string shown = "";

    [NotData]
    public TransmissionConsoleView HostConsole { get; set; } = null!;

    public bool IsConnectRightSide => Direction == EventState.state1;

    public bool IsValid => Direction != EventState.InActivity;

    private EventState Direction => EventModel.Instance.GetEventState(ConnectDirectionStatusEventID);

    public override void SendOperationType(OperationType type)
    {
        HostConsole.AudioGate?.Play();
        EventModel.Instance.SetEventState(ConnectDirectionStatusEventID, IsConnectRightSide ? EventState.state0 : EventState.state1);
        OnDirUpdate();
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        base.AcceptGameEventEx(evtId, evtState, subJectParams);
        if (evtId == ConnectDirectionStatusEventID)
            OnDirUpdate();
    }

    /// <summary>A lever stands where it was put, whether the gears run or not.</summary>
    public void ShowIndicator()
    {
        // Where it stands already it doesn't swing to again.
        var state = !IsValid ? "Turn_Ready" : IsConnectRightSide ? "Turn_Right" : "Turn_Left";
        if (shown != state)
            IndicatorAnimator?.Play(shown = state);
    }

    protected override void OnListen() => Observe(StatusChangeEventID, ConnectDirectionStatusEventID);

    /// <summary>The console shows it with the rest of the train.</summary>
    protected override void Initialize() { }

    private void OnDirUpdate() => HostConsole.OnSelectorDirUpdated(isPushEvent: true);
}
