namespace Duskwharf;

/// <summary>
/// Carries power to all that it touches, and shows it by its lamps. Wires that touch list each other, so a wire takes power
/// from each neighbour only once, never hands it back, and leaves out those that its feeder serves itself.
/// </summary>
[NeedsStatesIn(nameof(WireObject), LampRow.On, LampRow.StaysOn, LampRow.Off)]
[NeedsStatesIn(nameof(SignalLightAnimators), "On", "Off")]
public sealed class ElectricWire : BaseElectricalEquipment
{
    /// <summary>Its lamps are the animators on this object and below it.</summary>
    public SceneObject? WireObject;

    public List<Animator> SignalLightAnimators = [];

    /// <summary>The next light-up replays the lamps in their steady state.</summary>
    public bool IsLightOffByOtherSource;

    public bool IsPowerReceived { get; private set; }
    public bool IsSignalLightUp { get; private set; }
    public bool IsLightUp => Lamps.IsLightUp;

    // A brake may call before this wire's own hooks have run.
    private LampRow Lamps => field ??= new(this, WireObject);

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        if (SourceEquipments.Contains(sourceEquipment))
            return;
        var bridged = TakeOutBridgedWires(sourceEquipment);
        NextEquipments.AddRange([.. TakeOutServedBy(sourceEquipment), .. bridged]);
        LightUp(sourceEquipment);
        SourceEquipments.Add(sourceEquipment);
        IsPowerReceived = true;

        foreach (var next in NextEquipments.ToArray())
        {
            if (bridged.Contains(next) || next == sourceEquipment)
                continue;
            if (sourceEquipment.SourceEquipments is [.., var feeder] && feeder == next)
                return;
            next.OnElectricityReceived(this, powerVolume);
        }
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        if (!IsPowerReceived)
        {
            ForEachNext(next => (next as BasePowerUtilizationEquipment)?.DistributivePowerVolume = 0);
            return;
        }
        if (!IsUnsettled)
            LightOff();
        IsPowerReceived = false;

        // All of them: a mark left by a neighbour that did not tell would refuse its power next time.
        SourceEquipments.Clear();
        ForEachNext(next => next.OnElectricityDisconnect(this));
    }

    public void RenewPower(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        if (!IsPowerReceived)
            OnElectricityReceived(sourceEquipment, powerVolume);
    }

    /// <summary>A dark wire leads to nobody.</summary>
    public override void LoadCircuitUtilizationList(
        BaseElectricalEquipment sourceEquipment, List<BasePowerUtilizationEquipment> found, HashSet<BaseElectricalEquipment> visited)
    {
        if (IsPowerReceived)
            base.LoadCircuitUtilizationList(sourceEquipment, found, visited);
    }

    /// <summary>For the next supply. The lamps stay as they are.</summary>
    public void ResetFlag()
    {
        IsPowerReceived = false;
        ForgetMarks();
    }

    public void OnBrakeBreakOut(WireSwitchingBrake breakBrake)
    {
        LightOff();
        if (NextEquipments.Contains(breakBrake))
        {
            OnConnectedEquipmentBreak(breakBrake);
            breakBrake.LightOff();
        }
        OnSourceBreak();
    }

    public void OnConnectedEquipmentBreak(BaseElectricalEquipment equipment)
    {
        SourceEquipments.Remove(equipment);
        NextEquipments.Remove(equipment);
    }

    public override void OnCaseUpdated(BaseElectricalEquipment sourceEquipment, bool isSkipLight)
    {
        // In a ring the same update comes round again, without end.
        if (ResponsedEquipments.Contains(sourceEquipment))
            return;
        ResponsedEquipments.Add(sourceEquipment);
        if (sourceEquipment.SourceEquipments.Contains(this))
            return;
        if (IsLightUp && !isSkipLight)
        {
            var served = TakeOutServedBy(sourceEquipment);
            if (HaveUtilizaitonEquipment([], null))
                LightOffTime--;
            NextEquipments.AddRange(served);
        }

        foreach (var next in NextEquipments.ToArray())
        {
            if (next == sourceEquipment)
                continue;
            if (sourceEquipment.ResponsedEquipments is [.., var feeder] && feeder == next)
                return;
            next.OnCaseUpdated(this, sourceEquipment.SourceEquipments.Contains(next));
        }
    }

    public override void UpdateLight() => UpdateLight(LightOff);

    protected internal override void ForgetPower() => ResetFlag();

    protected override void ShowPower()
    {
        if (!IsPowerReceived)
            LightOff();
    }

    // The power has come through a box: it is the feeder who serves the other wires there.
    private List<ElectricWire> TakeOutBridgedWires(BaseElectricalEquipment source)
    {
        var bridged = new List<ElectricWire>();
        foreach (var box in NextEquipments.OfType<WiringBox>())
        {
            var group = box.GetConnectWire(this);
            if (source is ElectricWire feeder && group.Contains(feeder) && group.Exists(wire => wire.IsPowerReceived))
                bridged = [.. bridged.Union(group)];
        }
        NextEquipments.RemoveAll(next => next is ElectricWire wire && bridged.Contains(wire));
        return bridged;
    }

    /// <summary>The source, and those that it feeds too. They belong at the list's end.</summary>
    private List<BaseElectricalEquipment> TakeOutServedBy(BaseElectricalEquipment source)
    {
        List<BaseElectricalEquipment> served =
            [.. NextEquipments.Where(next => next == source), .. NextEquipments.Where(next => next != source && source.NextEquipments.Contains(next))];
        NextEquipments.RemoveAll(served.Contains);
        return served;
    }

    private void LightUp(BaseElectricalEquipment feeder)
    {
        Lamps.Light(ref IsLightOffByOtherSource, (feeder as ElectricWire)?.Lamps);
        SwitchSignals(true);
    }

    private void LightOff()
    {
        Lamps.LightOff();
        SwitchSignals(false);
    }

    private void SwitchSignals(bool isOn)
    {
        if (IsSignalLightUp == isOn)
            return;
        IsSignalLightUp = isOn;
        SignalLightAnimators.ForEach(lamp => lamp.Play(isOn ? "On" : "Off"));
    }
}
