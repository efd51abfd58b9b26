namespace Duskwharf;

/// <summary>A generator that needs power before it runs: a consumer in one network, and by its export the source of another.</summary>
public sealed class WaterTruckGenerator : BasePowerUtilizationEquipment
{
    public ElectricPowerEntrance? EPEntrance;
    public ElectricPowerExport? EPExport;

    /// <summary>For whoever writes the level. The export's own list is the one that counts.</summary>
    public List<PowerSupplyEventInfo> PowerSupplyEventList = [];

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) { }

    public override void OnPowerChanged() => EPExport?.UpdateIndicator(EPEntrance is { IsCanSupplyEP: true });

    /// <summary>The entrance adds up what it is given, and has to have what the truck has now, whatever that was before.</summary>
    protected override void PassOn()
    {
        if (TotalPowerVolume <= 0)
            EPEntrance?.OnElectricityDisconnect(this);
        else if (EPEntrance is { } entrance && entrance.CurPowerVolume != TotalPowerVolume)
            entrance.OnElectricityReceived(this, TotalPowerVolume - entrance.CurPowerVolume);

        if (EPEntrance is { IsCanSupplyEP: true })
            EPExport?.StartOrUpdateSupplyPower();
        else if (EPExport is { IsPowerPassed: true })
            EPExport.OnElectricityDisconnect(this);
    }

    protected override void OnCreate()
    {
        EPExport?.BelongToWaterTruck = this;
        EPEntrance?.BelongToWaterTruck = this;
        base.OnCreate();
    }
}
