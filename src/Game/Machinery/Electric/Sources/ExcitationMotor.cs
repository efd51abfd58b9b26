/*
 * Turns the state of one event into power for the network. A change of state goes through
 * AcceptGameEventEx to OnPowerSupplyVolumeChanged, which adds the difference and has PowerNetwork
 * work out the level. At startup the same path is taken once with the state that the event already
 * has.
 */
namespace Duskwharf;

/// <summary>A source with one event and no limit. After a change of the wiring it also puts out the lights that have lost their power.</summary>
public sealed class ExcitationMotor : BasePowerSourceEquipment
{
    public PowerSupplyEventInfo PowerSupplyEvent = new();
    public ElectricSourceIndicator? EpIndicator;

    public float CurPowerVolume { get; private set; }

    protected override bool CanSupply => CurPowerVolume > 0;

    protected override float SharedVolume => CurPowerVolume;

    public void OnPowerSupplyVolumeChanged(float volume)
    {
        CurPowerVolume += volume;
        EpIndicator?.CurVolume = CurPowerVolume;
        PowerNetwork.WorkOut(this);
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId != 0 && evtId == PowerSupplyEvent.EventID && PowerSupplyEvent.Change(evtState) is not 0 and var change)
            OnPowerSupplyVolumeChanged(change);
    }

    protected override void RenewCircuit()
    {
        base.RenewCircuit();
        // The neighbours have all heard of the change before UpdateLight is called on the first of
        // them; in a single round a light could be judged before the others had answered.
        ForEachNext(next => next.OnCaseUpdated(this, isSkipLight: false));
        ForEachNext(next => next.UpdateLight());
    }

    protected override void OnListen()
    {
        base.OnListen();
        Observe(PowerSupplyEvent.EventID);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        LoadCircuitWireInfo();
        if (PowerSupplyEvent.EventID is not 0 and var id)
            AcceptGameEventEx(id, EventModel.Instance.GetEventState(id), null);
    }
}
