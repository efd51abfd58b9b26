/*
 * Adds up the volumes of active events and offers the sum, up to a maximum, to the network. Events
 * arrive through AcceptGameEventEx, and at startup their present states are read; both ways lead
 * to Supply, which hands a change other than 0 to OnPowerChanged. ElectricGenerator adds it there
 * and starts PowerNetwork.WorkOut, which clears IsPowerPassed through ForgetPower and may set it
 * again through StartOrUpdateSupplyPower.
 */
namespace Duskwharf;

/// <summary>A source that events feed: it gains the volume of each while that event is active.</summary>
public abstract class VolumeSource : BasePowerSourceEquipment
{
    private const float UsualMaximum = 12;

    public ElectricSourceIndicator? VolumeIndicator;
    public List<PowerSupplyEventInfo> PowerSupplyEventList = [];

    [NotData]
    public float CurPowerVolume { get; protected set; }

    /// <summary>The most that it shares at once.</summary>
    [NotData]
    public float MaxPowerVolume { get; private set; } = UsualMaximum;

    /// <summary>Its wires carry its power.</summary>
    public bool IsPowerPassed { get; private set; }

    protected override bool CanSupply => CurPowerVolume > 0;

    protected override float SharedVolume => Math.Min(CurPowerVolume, MaxPowerVolume);

    public abstract void OnPowerChanged(float powerVolume);

    public override void StartOrUpdateSupplyPower()
    {
        base.StartOrUpdateSupplyPower();
        // Once true it stays so until ForgetPower or a disconnect, even if a later update finds
        // nothing to supply.
        IsPowerPassed |= CanSupply;
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        base.OnElectricityDisconnect(sourceEquipment);
        IsPowerPassed = false;
    }

    public void UpdateIndicator(bool isCanSupplyEp) => VolumeIndicator?.CurVolume = isCanSupplyEp ? CurPowerVolume : 0;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        foreach (var supply in PowerSupplyEventList.Where(supply => supply.EventID == evtId))
            Supply(supply, evtState);
    }

    protected internal override void ForgetPower() => IsPowerPassed = false;

    protected override void OnCreate()
    {
        // The largest single volume counts, not the sum, and never less than 12: two events of 8
        // give 16 in CurPowerVolume but 12 to share, while one of 15 raises the maximum to 15.
        // Appending the default also keeps Max from failing on an empty list.
        MaxPowerVolume = PowerSupplyEventList.Select(supply => supply.PowerSupplyVolume).Append(MaxPowerVolume).Max();
        LoadCircuitWireInfo();
    }

    protected override void OnListen()
    {
        base.OnListen();
        Observe(PowerSupplyEventList.Select(supply => supply.EventID));
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        foreach (var supply in PowerSupplyEventList.Where(static supply => supply is { EventID: not 0, PowerSupplyVolume: > 0 }))
            Supply(supply, EventModel.Instance.GetEventState(supply.EventID));
    }

    private void Supply(PowerSupplyEventInfo supply, EventState state)
    {
        if (supply.Change(state) is not 0 and var change)
            OnPowerChanged(change);
    }
}

public sealed class ElectricGenerator : VolumeSource
{
    public override void OnPowerChanged(float powerVolume)
    {
        CurPowerVolume += powerVolume;
        UpdateIndicator(isCanSupplyEp: true);
        // Comes last because the work-out reads CurPowerVolume through CanSupply.
        PowerNetwork.WorkOut(this);
    }
}
