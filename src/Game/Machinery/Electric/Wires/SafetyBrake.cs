namespace Duskwharf;

/// <summary>
/// Hands on whatever reaches it. It keeps no marks between two messages, since the wires around it do; but relays may be
/// joined to each other, so within one message each of them hears each neighbour only once.
/// </summary>
public sealed class SafetyBrake : BaseElectricalEquipment
{
    private static readonly PerWorld<HashSet<(SafetyBrake Relay, BaseElectricalEquipment? Source)>> handedOn = new(() => []);

    [NotData]
    public bool IsConnecting { get; private set; }

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) => HandOn(sourceEquipment, next =>
    {
        if (next != sourceEquipment)
            next.OnElectricityReceived(this, powerVolume);
    });

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment) => HandOn(null, next => next.OnElectricityDisconnect(this));

    public void OnShorCircuit() => IsConnecting = false;

    public void TryReconnect() { }

    private void HandOn(BaseElectricalEquipment? source, Action<BaseElectricalEquipment> tell)
    {
        var done = handedOn.Value;
        if (!done.Add((this, source)))
            return;
        var isFirst = done.Count == 1;
        ForEachNext(tell);
        if (isFirst)
            done.Clear();
    }
}
