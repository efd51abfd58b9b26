using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A volume that is there while an event is active.</summary>
public sealed class PowerSupplyEventInfo
{
    [RefersTo<EventExDefine>] public int EventID;
    public float PowerSupplyVolume;

    private bool isThere;

    /// <summary>What comes with this state, or goes with it. Told again, a state changes nothing.</summary>
    public float Change(EventState state)
    {
        var was = isThere;
        isThere = state == EventState.Activity;
        return was == isThere ? 0 : isThere ? PowerSupplyVolume : -PowerSupplyVolume;
    }
}

/// <summary>A piece that power comes from. It pushes its power into the wires, and shares it among the consumers that these reach.</summary>
public abstract class BasePowerSourceEquipment : BaseElectricalEquipment
{
    public List<CircuitEvent> CircuitEventList = [];

    // What a source does may come back to it: two sources may feed each other, and a water truck may stand in the network
    // that it feeds. Once is enough.
    private bool isSupplying, isCuttingOff;

    /// <summary>The wires that it reached when it last looked.</summary>
    public List<ElectricWire> CurWireList { get; private set; } = [];

    protected abstract bool CanSupply { get; }

    /// <summary>What the consumers get between them.</summary>
    protected abstract float SharedVolume { get; }

    /// <summary>Power never flows into a source.</summary>
    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) { }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        if (isCuttingOff)
            return;
        isCuttingOff = true;
        ForEachNext(next => next.OnElectricityDisconnect(this));
        isCuttingOff = false;
    }

    /// <summary>Pushes the event of the wiring that is live now. A later entry of the same length that does not fit takes back an earlier match.</summary>
    public virtual void CheckCircuitEvent()
    {
        if (CircuitEventList is [])
            return;
        var live = GetUnduplicatedChilds(GetAllCircuitWire(this, []));
        var chosen = 0;
        foreach (var entry in CircuitEventList.Where(entry => entry.CircuitList.Count == live.Count))
            chosen = entry.CircuitList.SequenceEqual(live) ? entry.EventID : 0;
        NewEventListener.PushIfAny(chosen);
    }

    public virtual List<T> GetUnduplicatedChilds<T>(List<T> list) => [.. list.Distinct()];

    public void LoadCircuitWireInfo() => CurWireList = GetUnduplicatedChilds(GetAllCircuitWire(this, []));

    public virtual void StartOrUpdateSupplyPower()
    {
        if (!CanSupply || isSupplying)
            return;
        isSupplying = true;
        ForEachNext(next => next.OnElectricityReceived(this, 0));
        AllotPowerToUtilzation();
        isSupplying = false;
    }

    /// <summary>A consumer that passes its share on may bring others within reach, and then all shares are worked out anew.</summary>
    public virtual void AllotPowerToUtilzation()
    {
        for (var (served, reached) = (0, Consumers()); reached.Count > served; reached = Consumers())
        {
            served = reached.Count;
            PowerSharing.Share(SharedVolume, reached);
        }
    }

    /// <summary>Without power it leaves the wires alone: they may have theirs from another source.</summary>
    public void OnElectricCircuitCaseChanged(BaseElectricalEquipment changedEquipment)
    {
        if (CanSupply && Reaches(changedEquipment))
            RenewCircuit();
    }

    public void ElectricPowerReassignment(BaseElectricalEquipment changedEquipment)
    {
        if (Reaches(changedEquipment))
            PowerNetwork.WorkOut(this);
    }

    /// <summary>Cuts off the wires that it no longer reaches, and clears the others for the power that is about to come.</summary>
    protected virtual void RenewCircuit()
    {
        var reached = GetUnduplicatedChilds(GetAllCircuitWire(this, []));
        CurWireList.Except(reached).ToList().ForEach(wire => wire.OnElectricityDisconnect(null));
        reached.ForEach(wire => wire.ResetFlag());
        GetAllWireSwithBrake(this, []).ForEach(brake => brake.ResetFlag());
    }

    protected override void OnListen()
    {
        Listen(UpdateCircuitWireInfo, WhileActive(LoadCircuitWireInfo));
        Listen(GameEvent.LittleGameSystem.OnElectricCircuitCaseChanged, WhileActive(OnElectricCircuitCaseChanged));
        Listen(GameEvent.LittleGameSystem.ElectricPowerReassignment, WhileActive(ElectricPowerReassignment));
    }

    private List<BasePowerUtilizationEquipment> Consumers()
    {
        var found = new List<BasePowerUtilizationEquipment>();
        LoadCircuitUtilizationList(this, found, []);
        return found;
    }

    private bool Reaches(BaseElectricalEquipment changed) => IsConnectTargetEquipment(changed, []);

    private Action WhileActive(Action handler) => () =>
    {
        if (ActiveAndEnabled)
            handler();
    };

    private Action<BaseElectricalEquipment> WhileActive(Action<BaseElectricalEquipment> handler) => changed =>
    {
        if (ActiveAndEnabled)
            handler(changed);
    };

    /// <summary>What the story hears when exactly these wires are joined, in this order.</summary>
    public sealed class CircuitEvent
    {
        [RefersTo<EventExDefine>] public int EventID;
        public List<ElectricWire> CircuitList = [];
    }
}
