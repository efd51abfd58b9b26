namespace Duskwharf;

/// <summary>A generator that needs power before it runs: a consumer in one network, and by its export the source of another.</summary>
public sealed class WaterTruckGenerator : BasePowerUtilizationEquipment
{
    public ElectricPowerEntrance? EPEntrance;
    public ElectricPowerExport? EPExport;

    /// <summary>For whoever writes the level. The export's own list is the one that counts.</summary>
    public List<PowerSupplyEventInfo> PowerSupplyEventList = [];

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) { }

    public override void OnPowerChanged()
    {
        if (TotalPowerVolume > 0)
        {
            EPEntrance?.OnElectricityReceived(this, TotalPowerVolume);
            EPExport?.StartOrUpdateSupplyPower();
        }
        else
        {
            EPEntrance?.OnElectricityDisconnect(this);
            EPExport?.OnElectricityDisconnect(this);
        }
        EPExport?.UpdateIndicator(EPEntrance is { IsCanSupplyEP: true });
    }

    protected override void OnCreate()
    {
        EPExport?.BelongToWaterTruck = this;
        EPEntrance?.BelongToWaterTruck = this;
        base.OnCreate();
    }
}
