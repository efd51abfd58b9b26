using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>
/// One piece of a level's power network. The pieces are joined by their next lists alone, and wires that touch list each
/// other: the network is full of rings, so each walk carries a list of the pieces that it has visited.
/// </summary>
public abstract class BaseElectricalEquipment : PromptedObject
{
    /// <summary>What this piece feeds. Boxes and brakes change it while the game runs.</summary>
    public List<BaseElectricalEquipment> NextEquipments = [];

    /// <summary>The neighbours that it has power from in the present supply, the latest last.</summary>
    public List<BaseElectricalEquipment> SourceEquipments { get; } = [];

    /// <summary>The neighbours that have handed it the present update of the lights, the latest last.</summary>
    public List<BaseElectricalEquipment> ResponsedEquipments { get; } = [];

    /// <summary>How many reasons there are for its light to go out, less those for it to stay on.</summary>
    [NotData]
    public int LightOffTime { get; set; }

    [NotData]
    public bool IsLightUpdated { get; private set; }

    [NotData]
    public bool IsBreakHandle { get; private set; }

    public virtual bool IsUtilizationEquipment => this is IPowerUtilizationEquipment;

    public bool IsNeedLightOff => LightOffTime > 0;

    /// <summary>Its power is being worked out, and may be another in a moment.</summary>
    protected bool IsUnsettled { get; private set; }

    protected override bool CanBeUsed => true;

    // A change that comes while its object is switched off must not be missed: volumes are added up.
    protected override bool ListensWhileInactive => true;

    /// <summary>Does nothing with what only lies there: most wires have no prompt.</summary>
    public override void SendOperationType(OperationType type) { }

    /// <summary>Adds the consumers that can be reached and take part.</summary>
    public virtual void LoadCircuitUtilizationList(
        BaseElectricalEquipment sourceEquipment, List<BasePowerUtilizationEquipment> found, HashSet<BaseElectricalEquipment> visited)
    {
        foreach (var next in NextEquipments)
        {
            if (next == sourceEquipment || !visited.Add(next))
                continue;
            if (next is BasePowerUtilizationEquipment { IsInvalid: false } consumer)
                found.Add(consumer);
            next.LoadCircuitUtilizationList(sourceEquipment, found, visited);
        }
    }

    /// <summary>Whether anything that can be reached from here, this piece included, feeds the target. Dark wires count too.</summary>
    public virtual bool IsConnectTargetEquipment(BaseElectricalEquipment target, HashSet<BaseElectricalEquipment> visited)
    {
        if (NextEquipments.Contains(target))
            return true;
        foreach (var next in NextEquipments)
        {
            if (visited.Add(next) && next.IsConnectTargetEquipment(target, visited))
                return true;
        }
        return false;
    }

    public virtual List<ElectricWire> GetAllCircuitWire(BaseElectricalEquipment target, HashSet<BaseElectricalEquipment> visited) =>
        Collect<ElectricWire>(target, visited, []);

    public virtual List<WireSwitchingBrake> GetAllWireSwithBrake(BaseElectricalEquipment target, HashSet<BaseElectricalEquipment> visited) =>
        Collect<WireSwitchingBrake>(target, visited, []);

    /// <summary>Whether a consumer that takes part can be reached, by a way that avoids some pieces.</summary>
    public virtual bool HaveUtilizaitonEquipment(HashSet<BaseElectricalEquipment> visited, List<BaseElectricalEquipment>? besideList)
    {
        foreach (var next in NextEquipments)
        {
            if (visited.Add(next) && besideList?.Contains(next) != true
                && (next is BasePowerUtilizationEquipment { IsInvalid: false } || next.HaveUtilizaitonEquipment(visited, besideList)))
                return true;
        }
        return false;
    }

    public abstract void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume);

    public abstract void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment);

    /// <summary>After a change of the wiring: finds out which lights may stay on.</summary>
    public virtual void OnCaseUpdated(BaseElectricalEquipment sourceEquipment, bool isSkipLight) { }

    /// <summary>Puts out the lights that have lost their reason.</summary>
    public virtual void UpdateLight() { }

    /// <summary>A brake has left: what had its power through here may have to go dark.</summary>
    public virtual void OnSourceBreak()
    {
        if (IsBreakHandle)
            return;
        IsBreakHandle = true;
        LightOffTime++;
        foreach (var next in NextEquipments)
        {
            if (next.SourceEquipments.Contains(this))
                next.OnSourceBreak();
        }
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) { }

    internal void HoldReports()
    {
        // A report may change the network once more. Whoever has not had its turn by then still goes by what it showed last.
        if (!IsUnsettled)
            RememberPower();
        IsUnsettled = true;
    }

    internal void Report()
    {
        if (!IsUnsettled)
            return;
        IsUnsettled = false;
        ShowPower();
    }

    /// <summary>As if the level began now. Nothing is seen of it yet.</summary>
    protected internal virtual void ForgetPower() { }

    protected virtual void RememberPower() { }

    /// <summary>Shows what it has now, and tells whoever needs to know if that is something else than it remembers.</summary>
    protected virtual void ShowPower() { }

    protected void UpdateLight(Action lightOff)
    {
        if (IsLightUpdated)
            return;
        IsLightUpdated = true;
        if (IsNeedLightOff)
            lightOff();
        LightOffTime = 0;
        ForEachNext(next => next.UpdateLight());
    }

    protected void ForgetMarks()
    {
        IsLightUpdated = IsBreakHandle = false;
        SourceEquipments.Clear();
        ResponsedEquipments.Clear();
    }

    /// <summary>Tells each next piece. Their answers may reorder the list, so this walks over a copy.</summary>
    protected void ForEachNext(Action<BaseElectricalEquipment> tell)
    {
        foreach (var next in NextEquipments.ToArray())
            tell(next);
    }

    private List<T> Collect<T>(BaseElectricalEquipment target, HashSet<BaseElectricalEquipment> visited, List<T> found)
        where T : BaseElectricalEquipment
    {
        foreach (var next in NextEquipments)
        {
            if (next == target || !visited.Add(next))
                continue;
            if (next is T wanted)
                found.Add(wanted);
            next.Collect(target, visited, found);
        }
        return found;
    }
}
